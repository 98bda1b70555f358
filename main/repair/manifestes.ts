import { randomUUID } from 'node:crypto'
import * as fs from 'node:fs'
import { join } from 'node:path'
import type { HistoryRepairReport } from '../../shared/bridge/reparation'
import { libelleNatif } from '../texts'
import {
  type Disque,
  DossierAilleurs,
  dossier,
  durable,
  empreinte,
  estCarteReparable,
  fixerDossier,
  lire,
  sousDossier,
} from './disque'

/**
 * The journal of a driver's repairs: one folder for each, named by its identifier. The manifest in it tells how far the
 * repair came; beside it lie the files that were newest before. Nothing in it is ever deleted.
 */
export interface HistoryRepairManifest {
  id: string
  date: string
  state: 'prepared' | 'committed' | 'cancelled'
  contextHash: string
  /** The pair that the repair publishes. */
  activityFile: string
  activityHash: string
  infractionFile: string
  infractionHash: string
  operation: 'repair' | 'restore'
  /** The pair that was newest before. */
  sourceActivityFile: string
  sourceInfractionFile: string | null
  originalActivityHash: string
  originalInfractionHash: string
  report?: HistoryRepairReport
}

export const HISTORIQUE = /^activites_traitees_\d{8}_\d{6}\.json$/
export const INFRACTIONS = /^infractions_\d{8}_\d{6}\.json$/
export const IDENTIFIANT = /^[0-9a-f-]{36}$/

export const dossierJournaux = (conducteur: string) => join(conducteur, 'reparations-horaires')

/** What a journal says can't be relied on. Set aside, its folder costs the driver nothing but the undo. */
class JournalEndommage extends Error {
  constructor(message: string, dossier: string) {
    super([message, dossier, libelleNatif('repairJournalAside')].join('\n\n'))
  }
}

export interface Journal {
  dossier: string
  manifeste: HistoryRepairManifest
}

export function manifests(conducteur: string, disque: Disque): Journal[] {
  const journaux = dossierJournaux(conducteur)
  if (!disque.existsSync(journaux)) return []
  sousDossier(conducteur, journaux, disque)
  return disque
    .readdirSync(journaux, { withFileTypes: true })
    .filter((entree) => entree.isDirectory() && IDENTIFIANT.test(entree.name))
    .flatMap(({ name: id }) => {
      const dossier = join(journaux, id)
      sousDossier(journaux, dossier, disque)
      const octets = lire(join(dossier, 'manifest.json'), disque)
      return octets ? [{ dossier, manifeste: lireManifeste(octets, id, dossier) }] : []
    })
}

function lireManifeste(octets: Buffer, id: string, dossier: string): HistoryRepairManifest {
  let manifeste: HistoryRepairManifest | null = null
  try {
    manifeste = JSON.parse(octets.toString())
  } catch (erreur) {
    console.error('[HistoryRepair] Journal illisible:', erreur)
  }
  // The names become paths of files to delete.
  if (manifeste?.id === id && HISTORIQUE.test(manifeste.activityFile) && INFRACTIONS.test(manifeste.infractionFile)) {
    return manifeste
  }
  throw new JournalEndommage(libelleNatif('repairJournal'), dossier)
}

/** Writes a manifest: after any interruption there is the old one or the new one. */
export function journal(dossier: string, manifeste: HistoryRepairManifest, disque: Disque): void {
  const chemin = join(dossier, 'manifest.json')
  const temporaire = `${chemin}.${randomUUID()}.tmp`
  durable(temporaire, JSON.stringify(manifeste, null, 2), disque)
  disque.renameSync(temporaire, chemin)
  fixerDossier(dossier, disque)
}

/** Takes interrupted repairs back; the files that were newest before them are then the newest again. */
export function recoverDirectory(conducteur: string, disque: Disque): void {
  for (const { dossier, manifeste } of manifests(conducteur, disque)) {
    if (manifeste.state !== 'prepared') continue
    const { activityFile, activityHash, infractionFile, infractionHash } = manifeste
    const publies = [
      { chemin: join(conducteur, activityFile), hash: activityHash },
      { chemin: join(conducteur, infractionFile), hash: infractionHash },
    ]
    for (const { chemin, hash } of publies) {
      const octets = lire(chemin, disque)
      if (octets && empreinte(octets) !== hash) {
        throw new JournalEndommage(libelleNatif('repairInterrupted'), dossier)
      }
    }
    for (const { chemin } of publies) disque.rmSync(chemin, { force: true })
    fixerDossier(conducteur, disque)
    journal(dossier, { ...manifeste, state: 'cancelled' }, disque)
  }
}

/** Takes back what the last run of the program could not finish, for every driver; before any page reads a history. */
export function recupererReparations(base: string, disque: Disque = fs): void {
  const exports = join(base, 'exports')
  if (!disque.existsSync(exports)) return
  for (const carte of disque.readdirSync(exports).filter(estCarteReparable)) {
    try {
      const conducteur = dossier(base, carte, disque)
      if (conducteur) recoverDirectory(conducteur, disque)
    } catch (erreur) {
      if (!(erreur instanceof DossierAilleurs)) throw erreur
      // Some drivers keep their years on another disk. No repair ever began there, so none can be unfinished.
      console.warn('[HistoryRepair] Dossier situé ailleurs, laissé tel quel:', erreur.dossier)
    }
  }
}
