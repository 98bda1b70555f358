import * as fs from 'node:fs'
import { join } from 'node:path'
import type { ActivitesParJour } from '../../shared/activiteCarte'
import type { HistoryRepairRequest, HistoryRepairSnapshot, RepairAnswer } from '../../shared/bridge/reparation'
import { fuseauParDefaut, fuseauValide } from '../../shared/fuseaux'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { reconstruireHistorique } from '../../shared/reparationHistorique'
import { libelleNatif } from '../texts'
import { type Disque, empreinte, lire } from './disque'
import { inspecterHistorique, lireEtat, trouverAnnulation, verifierSnapshot } from './inspection'
import { IDENTIFIANT } from './manifestes'
import { publier } from './publication'

/** Publishes the repair that the pages propose, once it is computed here from the files with the same result. */
export function reparerHistorique(base: string, demande: HistoryRepairRequest, disque: Disque = fs): RepairAnswer {
  const { snapshot: vu, infractions, report } = demande
  const snapshot = verifierSnapshot(inspecterHistorique(base, vu.card, disque), vu)
  const { card, activities: actuelles, preuves } = snapshot
  verifierFuseau(snapshot, report.zone)

  const { activities, details } = reconstruireHistorique(actuelles, card, report.zone, preuves)
  if (JSON.stringify(activities) !== JSON.stringify(demande.activities) || details.length !== report.corrections) {
    throw new Error('La proposition ne correspond pas aux corrections vérifiées.')
  }
  verifierJournees(actuelles, activities)
  if (details.length === 0 || !Array.isArray(infractions)) throw new Error('Aucune réparation validée.')
  const publication = {
    activites: versFichier(activities),
    infractions: versFichier(infractions),
    operation: 'repair',
    report,
  } as const
  return publier(base, card, snapshot, publication, disque)
}

const versFichier = (contenu: unknown) => Buffer.from(JSON.stringify(contenu, null, 2))

function verifierFuseau({ parameters }: HistoryRepairSnapshot, propose: string): void {
  const choisi = parameters?.fuseauHoraire as string | undefined
  const fuseau = choisi || fuseauParDefaut()
  // After a journey each half of the program may remember the zone of its own start.
  if (fuseauValide(fuseau) && (fuseau === propose || (!choisi && relireFuseauSysteme() === propose))) return
  throw new Error(libelleNatif('zoneChanged'))
}

/** Node.js asks the system again when TZ changes. */
function relireFuseauSysteme(): string {
  const { TZ } = process.env
  delete process.env.TZ
  if (TZ !== undefined) process.env.TZ = TZ
  return fuseauParDefaut()
}

/** Whatever the reconstruction does, no day and no record may go. */
function verifierJournees(avant: ActivitesParJour, apres: ActivitesParJour): void {
  const jours = Object.keys(avant)
  if (jours.join() !== Object.keys(apres).join()) throw new Error('Les journées doivent être conservées.')
  if (jours.some((jour) => avant[jour]?.length !== apres[jour]?.length)) {
    throw new Error('Les activités doivent être conservées.')
  }
}

/** Publishes anew what the last repair has replaced, byte for byte. */
export function restaurerHistorique(base: string, carte: NumeroCarte, id: string, disque: Disque = fs): RepairAnswer {
  if (!IDENTIFIANT.test(id)) throw new Error('Identifiant de sauvegarde invalide.')
  const etat = lireEtat(base, carte, true, disque)
  const journal = etat && trouverAnnulation(etat, disque)
  if (!etat || journal?.manifeste.id !== id) {
    throw new Error(libelleNatif('undoRefused'))
  }
  const { originalActivityHash, originalInfractionHash } = journal.manifeste
  const lireOriginal = (nom: string, hash: string) => {
    const octets = lire(join(journal.dossier, nom), disque)
    if (!octets || empreinte(octets) !== hash) throw new Error(libelleNatif('backupDamaged'))
    return octets
  }
  const publication = {
    activites: lireOriginal('activites-originales.json', originalActivityHash),
    infractions: lireOriginal('infractions-originales.json', originalInfractionHash),
    operation: 'restore',
  } as const
  return publier(base, carte, etat, publication, disque)
}
