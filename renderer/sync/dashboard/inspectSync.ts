import { dossierCloud, type FicheConducteur } from '../../../shared/conducteurs'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import { chargerConducteurs } from '../../store/conducteurs'
import { calculer } from '../exchange/calculer'
import { avecHistorique } from '../exchange/historiqueLocal'
import { syncService } from '../SyncService'
import { syncDownloadService } from '../syncDownloadService'
import { texte } from '../textes'

/** What a check or a synchronisation found out about one driver. */
export interface SyncDriverRow {
  card: NumeroCarte
  name: string
  /** The last day with an activity, here and in the account. */
  localDay: string | null
  cloudDay: string | null
  /** A message, or the name of one of the dashboard's texts. */
  error?: string
}

export type InspectSync = (
  synchroniser: boolean,
  progresser: (done: number, total: number) => void,
) => Promise<SyncDriverRow[]>

/** Checks every driver of this computer, or synchronises them; one driver's failure doesn't stop the others. */
export const inspectSync: InspectSync = async (synchroniser, progresser) => {
  if (synchroniser) await syncService.exigerTransfert()
  else if (!(await syncService.getCurrentUser())) throw new Error(texte('errors.signInRequired'))
  const conducteurs = await chargerConducteurs()
  progresser(0, conducteurs.length)
  const lignes: SyncDriverRow[] = []
  for (const conducteur of conducteurs) {
    lignes.push(await traiter(conducteur, synchroniser))
    progresser(lignes.length, conducteurs.length)
  }
  return lignes
}

async function traiter(conducteur: FicheConducteur, synchroniser: boolean): Promise<SyncDriverRow> {
  const { NumeroCarteConduite: card, Prenom, Nom } = conducteur
  const ligne: SyncDriverRow = {
    card,
    name: [Prenom, Nom].filter(Boolean).join(' '),
    localDay: null,
    cloudDay: null,
  }
  try {
    const dossier = dossierCloud(card, Nom)
    ligne.localDay = await localDay(card)
    if (synchroniser) await syncService.syncExtrasForDriver(card, Nom, true)
    if (await syncService.getFileInfo(dossier)) {
      if (synchroniser) await syncDownloadService.telechargerEtRemplacerActivites(card)
      ligne.cloudDay = await syncService.inspectActivities(dossier)
      ligne.localDay = await localDay(card)
    }
    const estEnAvance = ligne.localDay !== null && (ligne.cloudDay ?? '') < ligne.localDay
    if (synchroniser && estEnAvance) ligne.error = 'localAhead'
  } catch (erreur) {
    ligne.error = (erreur instanceof Error && erreur.message) || 'connectionError'
  }
  return ligne
}

const localDay = (carte: NumeroCarte): Promise<string | null> =>
  avecHistorique(carte, async (historique) => historique && calculer('dernierJourLocal', historique, carte))
