/*
 * Exercises saveArchive against real temporary folders: each case builds a test card, passes its
 * identification record and a fixed time, then compares the answered path. The table covers how
 * nation, number and holder's name shape the folder, file name and extension. The last test saves
 * twice to see what a name collision does.
 */
import { readdir, readFile, stat } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'
import { expect, it } from 'vitest'
import { carteDeTest } from '../../test/card/carteDeTest'
import type { Titulaire } from '../../test/card/description'
import { creerDossierTest } from '../../test/dossier'
import { saveArchive } from './saveArchive'

const MAINTENANT = new Date('2024-05-22T14:30:05')

async function enregistrer(titulaire: Partial<Titulaire>, pays?: string) {
  const donnees = await creerDossierTest()
  // The record is read from the card's first-generation files; an empty one would make saveArchive
  // throw, as it holds no number for the folder.
  const identification = carteDeTest({ titulaire }).gen1.get(0x0520) ?? new Uint8Array()
  // The fixed time makes a second call compute the same base name, so it has to collide.
  const enregistrerUneFois = () => saveArchive(donnees, Uint8Array.of(1, 2, 3), identification, pays, MAINTENANT)
  return { donnees, chemin: await enregistrerUneFois(), enregistrerUneFois }
}

it.each<{ cas: string; titulaire: Partial<Titulaire>; pays?: string; attendu: string }>([
  { cas: 'a French card', titulaire: {}, attendu: 'TEST0000000012/C__DUPONT__JEAN_20240522_143005.c1b' },
  {
    cas: 'a foreign card, whatever the page says',
    titulaire: { nation: 13, nom: 'DUPRÉ', prenoms: 'JEAN PIERRE' },
    pays: 'FR',
    attendu: 'TEST0000000012/C__DUPR__JEAN_PIERRE_20240522_143005.ddd',
  },
  {
    cas: 'a card that names no nation',
    titulaire: { nation: 0, nom: '', prenoms: '' },
    pays: 'fr',
    attendu: 'TEST0000000012/C_CONDUCTEUR_INCONNU_20240522_143005.c1b',
  },
  {
    cas: 'a shorter number, in the folder of its driver',
    titulaire: { nation: 45, numero: 'SK1234567890' },
    attendu: 'SK1234567890/C__DUPONT__JEAN_20240522_143005.ddd',
  },
])('names the file of $cas', async ({ titulaire, pays, attendu }) => {
  const { donnees, chemin } = await enregistrer(titulaire, pays)
  expect(chemin).toBe(join(donnees, 'exports', attendu))
})

it('replaces no file, and leaves no other behind', async () => {
  const { chemin, enregistrerUneFois } = await enregistrer({})
  const suivant = await enregistrerUneFois()
  expect(basename(suivant)).toBe('C__DUPONT__JEAN_20240522_143005_2.c1b')
  // Two archives and nothing else: a leftover temporary file would make three.
  expect(await readdir(dirname(chemin))).toHaveLength(2)
  expect([...(await readFile(suivant))]).toEqual([1, 2, 3])
  expect((await stat(suivant)).mode & 0o777).toBe(0o600)
})
