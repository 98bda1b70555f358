import { mkdir, writeFile } from 'node:fs/promises'
import { expect, it } from 'vitest'
import { CARTE } from '../../test/cartes'
import { installerHostBridge } from '../../test/hostBridge'
import type { ParametresEnregistres } from '../store/parametres'
import { lireEntrees } from './entrees'

/** Drivers keep these digests in their folders: another one for the same settings makes every stored analysis look old. */
it.each<{ cas: string; parametres: ParametresEnregistres; attendue: string }>([
  {
    cas: 'only a zone',
    parametres: { fuseauHoraire: 'Europe/Paris', theme: 'Light' },
    attendue: 'cddcdb401bec5dbbf24d1732eff633667894c915970cd9129989a52066bcb540',
  },
  {
    cas: 'all that steers the analysis',
    parametres: {
      fuseauHoraire: 'Europe/Lisbon',
      regimeTransport: 'voyageurs',
      serviceVoyageurs: 'regulier',
      categorieMarchandises: 'grand_routier',
      exemptRSE: true,
      interpretationPause6h: 'avant6h',
    },
    attendue: '1fe2a5eb82e9aa21dd99cf01bce29f87a97470ae30f01f3a1b29036c0a8e677a',
  },
])('the digest of settings stays the same: $cas', async ({ parametres, attendue }) => {
  const { dossier } = await installerHostBridge()
  await mkdir(`${dossier}/exports/${CARTE}`, { recursive: true })
  await writeFile(`${dossier}/exports/${CARTE}/parametres.json`, JSON.stringify(parametres))
  expect((await lireEntrees(CARTE)).empreinteProfil).toBe(attendue)
})
