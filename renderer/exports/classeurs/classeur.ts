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
  impression?: Partial<PageSetup>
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
