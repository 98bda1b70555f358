import { randomUUID } from 'node:crypto'
import { join } from 'node:path'
import type { HistoryRepairReport, RepairAnswer } from '../../shared/bridge/reparation'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { type Disque, dernier, durable, empreinte, fixerDossier, lire, sousDossier } from './disque'
import { type Empreintes, type Etat, lireEtat, verifierSnapshot } from './inspection'
import {
  dossierJournaux,
  HISTORIQUE,
  type HistoryRepairManifest,
  INFRACTIONS,
  journal,
  recoverDirectory,
} from './manifestes'

export interface Publication {
  activites: Buffer
  infractions: Buffer
  operation: HistoryRepairManifest['operation']
  report?: HistoryRepairReport
}

/**
 * Makes a history and its events the driver's newest files. Those that were newest stay as they are, with a copy in the
 * journal; whatever interrupts the steps, `recoverDirectory` finds in the journal how to go back.
 */
export function publier(
  base: string,
  carte: NumeroCarte,
  vu: Empreintes,
  { activites, infractions, operation, report }: Publication,
  disque: Disque,
): RepairAnswer {
  const etat = verifierSnapshot(lireEtat(base, carte, true, disque), vu)
  const { conducteur } = etat
  const journaux = dossierJournaux(conducteur)
  if (disque.existsSync(journaux)) sousDossier(conducteur, journaux, disque)
  const id = randomUUID()
  const backupDirectory = join(journaux, id)
  disque.mkdirSync(backupDirectory, { recursive: true })

  try {
    sousDossier(conducteur, backupDirectory, disque)
    const originaux = sauvegarder(etat, backupDirectory, disque)

    const horodatage = prochainHorodatage(conducteur, disque)
    const activityFile = `activites_traitees_${horodatage}.json`
    const infractionFile = `infractions_${horodatage}.json`
    const paire = [
      {
        attente: join(backupDirectory, 'activites.pending'),
        nom: activityFile,
        octets: activites,
        famille: HISTORIQUE,
      },
      {
        attente: join(backupDirectory, 'infractions.pending'),
        nom: infractionFile,
        octets: infractions,
        famille: INFRACTIONS,
      },
    ]
    for (const { attente, octets } of paire) durable(attente, octets, disque)

    const manifeste: HistoryRepairManifest = {
      id,
      date: new Date().toISOString(),
      state: 'prepared',
      contextHash: etat.contextHash,
      activityFile,
      activityHash: empreinte(activites),
      infractionFile,
      infractionHash: empreinte(infractions),
      operation,
      sourceActivityFile: etat.activityFile,
      sourceInfractionFile: etat.infractionFile,
      ...originaux,
      report,
    }
    journal(backupDirectory, manifeste, disque)
    for (const dossier of [journaux, conducteur]) fixerDossier(dossier, disque)

    // Not with a recovery: it would take back what was just prepared.
    verifierSnapshot(lireEtat(base, carte, false, disque), vu)
    if (paire.some(({ nom }) => disque.existsSync(join(conducteur, nom)))) {
      throw new Error('Nom de fichier déjà utilisé.')
    }
    for (const { attente, nom } of paire) disque.renameSync(attente, join(conducteur, nom))
    fixerDossier(conducteur, disque)
    for (const { nom, octets, famille } of paire) {
      const ecrit = lire(join(conducteur, nom), disque)
      if (!ecrit?.equals(octets) || dernier(conducteur, famille, disque) !== nom) {
        throw new Error('Écriture non vérifiée.')
      }
    }
    journal(backupDirectory, { ...manifeste, state: 'committed' }, disque)
    return { id, activityFile, infractionFile, backupDirectory }
  } catch (erreur) {
    if (disque.existsSync(join(backupDirectory, 'manifest.json'))) recoverDirectory(conducteur, disque)
    else abandonner(backupDirectory, disque)
    throw erreur
  }
}

/** Copies the newest files into the journal, and reads the copies back. */
function sauvegarder({ activites, activityHash, infractions }: Etat, dossier: string, disque: Disque) {
  const evenements = infractions ?? Buffer.from('[]')
  const copies = [
    { chemin: join(dossier, 'activites-originales.json'), octets: activites },
    { chemin: join(dossier, 'infractions-originales.json'), octets: evenements },
  ]
  for (const { chemin, octets } of copies) durable(chemin, octets, disque)
  if (copies.some(({ chemin, octets }) => !disque.readFileSync(chemin).equals(octets))) {
    throw new Error('Sauvegarde non vérifiée.')
  }
  return { originalActivityHash: activityHash, originalInfractionHash: empreinte(evenements) }
}

/** Nothing was published yet. On a full disk each further try would leave tens of megabytes more. */
function abandonner(dossier: string, disque: Disque): void {
  try {
    disque.rmSync(dossier, { recursive: true, force: true })
  } catch (erreur) {
    console.error('[HistoryRepair] Journal abandonné, non supprimé:', erreur)
  }
}

/** The stamp of the next pair: now in UTC, or one second after the newest one when that lies ahead. */
function prochainHorodatage(conducteur: string, disque: Disque): string {
  const horodatages = [HISTORIQUE, INFRACTIONS].map((famille) => {
    const nom = dernier(conducteur, famille, disque) ?? ''
    return Date.parse(nom.replace(/^.*(\d{4})(\d{2})(\d{2})_(\d{2})(\d{2})(\d{2})\.json$/, '$1-$2-$3T$4:$5:$6Z'))
  })
  const suivant = Math.max(Date.now(), ...horodatages.filter(Number.isFinite).map((ms) => ms + 1000))
  return new Date(suivant).toISOString().slice(0, 19).replace(/[-:]/g, '').replace('T', '_')
}
