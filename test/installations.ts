import { mkdir, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { version } from '../package.json'
import type { FicheConducteur } from '../shared/conducteurs'
import { CARTE, numeroCarte } from './cartes'

/** Files of a user-data folder by path; a text is written as it stands, anything else as JSON. */
export type Fichiers = Record<string, unknown>

export async function ecrireFichiers(dossier: string, fichiers: Fichiers): Promise<void> {
  for (const [chemin, contenu] of Object.entries(fichiers)) {
    await mkdir(dirname(join(dossier, chemin)), { recursive: true })
    await writeFile(join(dossier, chemin), typeof contenu === 'string' ? contenu : JSON.stringify(contenu))
  }
}

export const JEAN: FicheConducteur = {
  Id: 1,
  NumeroCarteConduite: CARTE,
  Nom: 'Dupont',
  Prenom: 'Jean',
  DateNaissance: '1980-05-12',
  PaysEmission: 'FR',
  DateDelivranceCarte: '2023-03-01',
  DateExpirationCarte: '2028-02-29',
  DateCreation: '2024-01-01T00:00:00.000Z',
  DateModification: '2024-01-01T00:00:00.000Z',
  DateDernierTelechargement: '2024-05-27T16:00:00.000Z',
}

export const ANNA: FicheConducteur = {
  ...JEAN,
  Id: 2,
  NumeroCarteConduite: numeroCarte('TEST0000000034'),
  Nom: 'Schneider-Wiśniewska',
  Prenom: 'Anna',
  PaysEmission: 'DE',
}

/** The folder of an installation that these drivers use; they know what is new in this version. */
export function installation(...conducteurs: FicheConducteur[]): Fichiers {
  return {
    'parametres.json': { questionnaireRempli: true },
    'notes-de-version.json': { version, enAttente: false },
    'exports/conducteurs.json': conducteurs,
    ...Object.fromEntries(conducteurs.map((fiche) => [`exports/${fiche.NumeroCarteConduite}/conducteur.json`, fiche])),
  }
}

/** How the program may find its user-data folder when it starts; the service of `captures` has banned Anna's card. */
export const INSTALLATIONS = {
  vide: {},
  unConducteur: installation(JEAN),
  deuxConducteurs: installation(JEAN, ANNA),
  carteBannie: installation(ANNA),
  reglagesGlobauxAbimes: { ...installation(JEAN), 'parametres.json': '{' },
  reglagesConducteurAbimes: { ...installation(JEAN), [`exports/${JEAN.NumeroCarteConduite}/parametres.json`]: '{' },
}

/** The folder that the earlier Windows application left, with twelve files to take over. */
export const ANCIENNE_APPLICATION: Fichiers = {
  'Ostrevane/parametres.json': { theme: 'Light', accepteStatistiques: true, dernierPingMensuel: '2024-05' },
  'Ostrevane/exports/conducteurs.json': [JEAN],
  ...Object.fromEntries(
    [
      'conducteur',
      'parametres',
      'salaire',
      ...Array.from({ length: 6 }, (_, i) => `activites_traitees_2024010${i + 1}`),
    ].map((nom) => [
      `Ostrevane/exports/${JEAN.NumeroCarteConduite}/${nom}.json`,
      nom === 'conducteur' ? JEAN : { nom },
    ]),
  ),
  [`Ostrevane/exports/${JEAN.NumeroCarteConduite}/carte.c1b`]: 'C1B',
  [`Ostrevane/exports/${JEAN.NumeroCarteConduite}/backups/ancienne.json`]: {},
}
