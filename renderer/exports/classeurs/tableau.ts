import type { Alignment } from 'exceljs'
import { cadre, fond, police, type Style } from './classeur'

/** The look that the tables of activities and days share. Both align by nine columns: left, centred, right. */

export const aligner = (colonne: number): Partial<Alignment> => ({
  horizontal: colonne === 0 ? 'left' : colonne === 8 ? 'right' : 'center',
})

export const enTeteColonne = (colonne: number, couleur: string): Style => ({
  font: police({ bold: true, couleur: 'FFFFFFFF' }),
  fill: fond(couleur),
  alignment: { ...aligner(colonne), vertical: 'middle', wrapText: true },
  border: cadre('thin', 'FF000000'),
})
