import * as fs from 'node:fs'
import { basename, join } from 'node:path'
import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import type { HistoryRepairSnapshot } from '../../shared/bridge/reparation'
import { trouverFicheConducteur } from '../../shared/conducteurs'
import { estObjet } from '../../shared/estObjet'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { appliquerReglesFrancaisesPourPays, normaliserPaysEmission } from '../../shared/pays'
import { disponible } from '../files/order'
import { libelleNatif } from '../texts'
import { type Disque, dernier, dossier, empreinte, lire } from './disque'
import { HISTORIQUE, INFRACTIONS, type Journal, manifests, recoverDirectory } from './manifestes'

const EMPREINTES = ['activityFile', 'activityHash', 'infractionFile', 'infractionHash', 'contextHash'] as const

/** What must not change between the preview and the repair. */
export type Empreintes = Pick<HistoryRepairSnapshot, (typeof EMPREINTES)[number]>

/** A driver's files as they are now, not yet parsed: four years take a third of a second. */
export interface Etat extends Empreintes {
  conducteur: string
  activites: Buffer
  infractions: Buffer | null
  lecture: Buffer | null
  preuveFichier: string | null
  parametres: string | null
  corrections: string | null
  appliquerReglesFrancaises: boolean
}

const LECTURE = /^activites_parsees_\d{8}_\d{6}\.json$/

/** Null for a driver without a history. With `recuperer` his interrupted repairs are taken back first. */
export function lireEtat(base: string, carte: NumeroCarte, recuperer: boolean, disque: Disque): Etat | null {
  disponible()
  const conducteur = dossier(base, carte, disque)
  if (!conducteur) return null
  if (recuperer) recoverDirectory(conducteur, disque)

  const lireFichier = (nom: string | null) => (nom ? lire(join(conducteur, nom), disque) : null)
  const activityFile = dernier(conducteur, HISTORIQUE, disque)
  const activites = lireFichier(activityFile)
  if (!activityFile || !activites) return null
  const infractionFile = dernier(conducteur, INFRACTIONS, disque)
  const infractions = lireFichier(infractionFile)
  const preuveFichier = dernier(conducteur, LECTURE, disque)
  const lecture = lireFichier(preuveFichier)
  const parametres = lireFichier('parametres.json')?.toString() ?? null
  const corrections = lireFichier('activites_modifiees.json')?.toString() ?? null
  const appliquerReglesFrancaises = appliquerReglesFrancaisesPourPays(
    lirePays(join(base, 'exports', 'conducteurs.json'), carte, disque) ??
      lirePays(join(conducteur, 'conducteur.json'), carte, disque),
  )
  const contexte = [preuveFichier, lecture && empreinte(lecture), parametres, corrections, appliquerReglesFrancaises]
  return {
    conducteur,
    activityFile,
    activityHash: empreinte(activites),
    activites,
    infractionFile,
    infractionHash: infractions && empreinte(infractions),
    infractions,
    preuveFichier,
    lecture,
    parametres,
    corrections,
    appliquerReglesFrancaises,
    contextHash: empreinte(JSON.stringify(contexte)),
  }
}

function lirePays(registre: string, carte: NumeroCarte, disque: Disque): string | undefined {
  const octets = lire(registre, disque)
  return octets
    ? normaliserPaysEmission(trouverFicheConducteur(analyser(octets, basename(registre)), carte)?.PaysEmission)
    : undefined
}

function analyser(contenu: Buffer | string, fichier: string): unknown {
  try {
    return JSON.parse(contenu.toString())
  } catch (cause) {
    throw new Error(libelleNatif('fileDamaged', { file: fichier }), { cause })
  }
}

/** What the pages need to propose a repair; null for a driver without a history. */
export function inspecterHistorique(
  base: string,
  carte: NumeroCarte,
  disque: Disque = fs,
): HistoryRepairSnapshot | null {
  const etat = lireEtat(base, carte, true, disque)
  if (!etat) return null
  const { activityFile, activityHash, infractionFile, infractionHash, contextHash, preuveFichier } = etat
  const annulable = trouverAnnulation(etat, disque)?.manifeste
  return {
    card: carte,
    activityFile,
    activityHash,
    activities: lireHistorique(etat.activites, activityFile),
    preuves: etat.lecture && preuveFichier ? lirePreuves(etat.lecture, preuveFichier) : [],
    preuveFichier,
    infractionFile,
    infractionHash,
    infractions: etat.infractions && infractionFile ? lireInfractions(etat.infractions, infractionFile) : [],
    contextHash,
    appliquerReglesFrancaises: etat.appliquerReglesFrancaises,
    parameters:
      etat.parametres === null
        ? null
        : (analyser(etat.parametres, 'parametres.json') as HistoryRepairSnapshot['parameters']),
    overrides: etat.corrections === null ? [] : analyser(etat.corrections, 'activites_modifiees.json'),
    undo: annulable ? { id: annulable.id, date: annulable.date } : null,
  }
}

function lireHistorique(octets: Buffer, fichier: string): ActivitesParJour {
  const contenu = analyser(octets, fichier)
  const reconnu =
    estObjet(contenu) &&
    Object.entries(contenu).every(
      ([jour, actes]) => /^\d{4}-\d{2}-\d{2}$/.test(jour) && Array.isArray(actes) && actes.every(estObjet),
    )
  if (!reconnu) throw new Error(libelleNatif('historyFormat'))
  return contenu as ActivitesParJour
}

function lirePreuves(octets: Buffer, fichier: string): ActiviteCarte[] {
  const contenu = analyser(octets, fichier)
  const actes = estObjet(contenu) ? Object.values(contenu).flat() : contenu
  if (!Array.isArray(actes) || !actes.every((acte) => estObjet(acte) && typeof acte.Type === 'number')) {
    throw new Error(libelleNatif('fileDamaged', { file: fichier }))
  }
  return actes
}

function lireInfractions(octets: Buffer, fichier: string): unknown[] {
  const contenu = analyser(octets, fichier)
  if (!Array.isArray(contenu)) throw new Error(libelleNatif('fileDamaged', { file: fichier }))
  return contenu
}

/** The last repair, as long as nothing that it depends on has changed since. */
export function trouverAnnulation(etat: Etat, disque: Disque): Journal | undefined {
  const { activityFile, activityHash, infractionFile, infractionHash, contextHash, parametres, corrections } = etat
  // Earlier versions put less into the digest; their repairs can be undone too.
  const sansRegles = empreinte(
    JSON.stringify([etat.preuveFichier, etat.lecture && empreinte(etat.lecture), parametres, corrections]),
  )
  const sansLecture = empreinte(JSON.stringify([parametres, corrections]))
  return manifests(etat.conducteur, disque).find(
    ({ manifeste }) =>
      manifeste.state === 'committed' &&
      manifeste.operation === 'repair' &&
      manifeste.activityFile === activityFile &&
      manifeste.activityHash === activityHash &&
      manifeste.infractionFile === infractionFile &&
      manifeste.infractionHash === infractionHash &&
      (manifeste.contextHash === contextHash ||
        manifeste.contextHash === sansRegles ||
        (manifeste.contextHash === sansLecture && !((manifeste.report?.version ?? 0) >= 3))),
  )
}

/** The driver's files as they are now, provided that they are still those that the pages saw. */
export function verifierSnapshot<T extends Empreintes>(actuel: T | null, vu: Empreintes): T {
  if (!actuel || EMPREINTES.some((champ) => actuel[champ] !== vu[champ])) {
    throw new Error(libelleNatif('historyChanged'))
  }
  return actuel
}
