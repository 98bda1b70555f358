import type { Alignment, Borders, Fill, Font, PageSetup } from 'exceljs'

/** A workbook as plain data: the pages describe it, and a worker writes it. */
export interface Classeur {
  feuilles: readonly Feuille[]
  /** A PNG as a data address; empty for none. */
  logo: string
}

export interface Feuille {
  nom: string
  colonnes: readonly { largeur: number; format?: string }[]
  rangs: readonly Rang[]
  /** Where the logo's corner lies, in columns and rows, and its size in pixels. */
  logo: { place: number; taille: number }
  /** The cells that go onto paper; all of them by default. */
  zoneImpression?: string
  piedDePage?: string
  /** Rows that stay in view. */
  rangsFiges?: number
  filtre?: string
}

export interface Rang {
  valeurs?: readonly (string | number | null)[]
  /** One for each cell, or one for all. Rows that look alike share theirs: thousands of rows are written four times as fast. */
  styles?: Style | readonly Style[]
  hauteur?: number
  /** The first cell reaches over so many columns. */
  fusion?: number
  /** Notes that hang on cells, by their column from 0. */
  notes?: Readonly<Record<number, string>>
}

export interface Style {
  font?: Partial<Font>
  alignment?: Partial<Alignment>
  fill?: Fill
  border?: Partial<Borders>
}

/** The row of the column titles, the same on every sheet. */
export const RANG_TITRES = 8

/** On paper, all columns stand side by side, under their titles on every page. */
export const IMPRESSION: Partial<PageSetup> = {
  paperSize: 9,
  orientation: 'landscape',
  fitToPage: true,
  fitToWidth: 1,
  fitToHeight: 0,
  printTitlesRow: `${RANG_TITRES}:${RANG_TITRES}`,
  margins: { left: 0.3, right: 0.3, top: 0.4, bottom: 0.4, header: 0.2, footer: 0.2 },
}

/** Colours as ARGB. */
export const XL = { brand: 'FF2E5FA3', total: 'FFEAF0FA', zebra: 'FFF7F8FB', muted: 'FF666666' } as const

export const HEURES_DECIMALES = '0.00" h"'
export const HEURES_MINUTES = '[h]:mm'
export const EUROS = '#,##0.00" €"'

export const police = (champs: Partial<Font> & { couleur?: string }): Partial<Font> => {
  const { couleur, ...font } = champs
  return { name: 'Calibri', size: 11, ...font, ...(couleur && { color: { argb: couleur } }) }
}

export const fond = (argb: string): Fill => ({ type: 'pattern', pattern: 'solid', fgColor: { argb } })

export function cadre(style: 'thin' | 'medium', argb: string): Partial<Borders> {
  const trait = { style, color: { argb } }
  return { top: trait, left: trait, bottom: trait, right: trait }
}

/** #0ea5e9 as FF0EA5E9; shorter colours are not spread. */
export const hexEnArgb = (couleur: string) => `FF${couleur.replace('#', '').toUpperCase().padStart(6, '0').slice(-6)}`
