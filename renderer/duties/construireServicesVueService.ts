import type { ActiviteCarte } from '../../shared/activiteCarte'
import { cleDateCivile } from '../period/periode'
import { type Historique, parHistorique } from '../store/parHistorique'
import { obtenirSourceActiviteVueService } from '../store/sources'
import { CollecteurServices, estService } from './CollecteurServices'
import { jourLocal } from './jours'
import { indexer, type Ligne } from './lignes'
import type { Segment } from './segments'
import { fuseauUtilisable, type ServiceSitue } from './service'

/**
 * The duties of a whole history, on the clock of the driver's zone.
 *
 * They count true time: a duty across midnight or a change of the clocks keeps its length. Their records are pieces of
 * the stored ones, one for each stretch between two bounds of the history.
 */
export const construireServicesVueService = (activites: Historique, fuseau: string): readonly ServiceSitue[] =>
  decouper(activites, fuseauUtilisable(fuseau))

const decouper = parHistorique((activites, fuseau: string): readonly ServiceSitue[] => {
  const collecteur = new CollecteurServices(fuseau)
  const bornes = indexer(activites, fuseau)
  let enCours: Ligne[] = []
  for (const [i, { instant, debuts }] of bornes.entries()) {
    const avant = lirePresence(enCours)
    const precedente = bornes[i - 1]
    if (precedente) collecteur.ajouter(creerSegment(precedente.instant, instant, enCours), avant === true)

    for (const ligne of debuts) if (ligne.continuation && ligne.inseree !== avant) ligne.inseree = undefined
    enCours = [...enCours, ...debuts].filter(({ fin }) => fin > instant)
    const apres = lirePresence(enCours.length > 0 ? enCours : debuts)
    // What a day repeats at its midnight is no change of the card.
    const constate = debuts.some(({ continuation, inseree }) => !continuation && inseree === apres)
    if (constate && avant !== undefined && apres !== undefined && avant !== apres) {
      collecteur.changementCarte(instant, apres)
    }
    // The history ends in an activity of which only the start is known.
    const derniere = i === bornes.length - 1
    if (derniere && enCours.length === 0 && estService(accord(debuts, lireType))) collecteur.terminer(instant)
  }
  collecteur.terminer()
  return collecteur.services
})

/** Whether the card is in, as its own records tell. */
const lirePresence = (lignes: readonly Ligne[]) =>
  accord(
    lignes.filter(({ manuelle }) => !manuelle),
    ({ inseree }) => inseree,
  )
const lireType = ({ type }: Ligne) => type

/** The one value on which all agree. */
function accord<T>(lignes: readonly Ligne[], lire: (ligne: Ligne) => T): T | undefined {
  const [premiere] = lignes
  if (!premiere) return undefined
  const valeur = lire(premiere)
  return lignes.every((ligne) => lire(ligne) === valeur) ? valeur : undefined
}

function creerSegment(debut: number, fin: number, enCours: readonly Ligne[]): Segment {
  const lignes = ecouterConducteur(enCours)
  const type = accord(lignes, lireType)
  const plaque = accord(lignes, ({ vehicule }) => vehicule?.Immatriculation.trim())
  return {
    debut,
    fin,
    type: type ?? 4,
    source: type === undefined ? null : accordSource(lignes),
    vehicule: plaque ? lignes[0]!.vehicule : null,
  }
}

/** What the driver adds interrupts what the card recorded; of two additions the one that began last counts. */
function ecouterConducteur(lignes: readonly Ligne[]): readonly Ligne[] {
  const ajoutee = lignes.findLast(({ manuelle }) => manuelle)
  return ajoutee ? [ajoutee] : lignes
}

function accordSource(lignes: readonly Ligne[]): ActiviteCarte | null {
  return lignes.length === 1
    ? lignes[0]!.source
    : (accord(lignes, ({ source }) => obtenirSourceActiviteVueService(source)) ?? null)
}

/** The duties that end on a day of the period: a night duty belongs to the day on which it ends. */
export function servicesFinissantDansPeriode(
  services: readonly ServiceSitue[],
  dateDebut: Date,
  dateFin: Date,
  fuseau: string,
): ServiceSitue[] {
  const zone = fuseauUtilisable(fuseau)
  const [premier, limite] = [cleDateCivile(dateDebut), cleDateCivile(dateFin)]
  return services.filter(({ fin }) => {
    const jour = jourLocal(fin.getTime(), zone)
    return premier <= jour && jour < limite
  })
}
