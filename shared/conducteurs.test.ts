import { expect, it } from 'vitest'
import { dossierCloud } from './conducteurs'

it.each([
  ['de la Peña', 'DE LA PEA'],
  ['É. Weiß', '. WEI'],
  ['Š Novák', 'NOVK'],
  ["O'Łęcki-Ó", "O'CKI-"],
  ['ИВАНОВ', ''],
])('finds the folder of %s where other computers and the phone have it', (nom, dossier) => {
  expect(dossierCloud('TEST0000000012', nom)).toBe(`TEST0000000012_${dossier}`)
})
