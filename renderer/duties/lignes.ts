import type { ActiviteCarte, TypeActivite, UsageVehicule } from '../../shared/activiteCarte'
import { typeSelonMotContenu } from '../../shared/categorie'
import { locale, MINUTE } from '../../shared/fuseaux'
import { estPeriodeInconnueHorsCarte } from '../../shared/periodeInconnue'
import {
  CARTE_INSEREE_OU_INSERE,
  CARTE_RETIREE,
  NON_RENSEIGNE_TOUS_MOTS,
  SAISIE_MANUELLE,
} from '../../shared/renseignements'
import { estActiviteManuelle } from '../store/activiteManuelle'
import { debutEtContinuation } from '../store/debuts'
import type { Historique } from '../store/parHistorique'
import { lireFin } from './fins'
import { COUPURE_SERVICE } from './service'

/** A record placed in time, with what the cut into duties asks of it. */
export interface Ligne {
  source: ActiviteCarte
  type: TypeActivite
  /** The start itself for a record without a usable end. */
  fin: number
  /** Whether the card was in the vehicle; undefined when nothing tells. */
  inseree: boolean | undefined
  /** Begins at midnight only because the day does. */
  continuation: boolean
  vehicule: UsageVehicule | null
  /** Added by the driver over what the card recorded. */
  manuelle: boolean
}

/** An instant at which records begin or end. */
export interface Borne {
  instant: number
  debuts: Ligne[]
}

const DERNIER_INSTANT = Date.UTC(9999, 11, 31, 23, 59, 59)

/** Every bound of a history, in order; records that have no place in time are left out. */
export function indexer(activites: Historique, fuseau: string): Borne[] {
  const bornes = new Map<number, Borne>()
  const obtenirBorne = (instant: number) => {
    const borne = bornes.get(instant) ?? { instant, debuts: [] }
    bornes.set(instant, borne)
    return borne
  }
  for (const activite of activites) {
    if (!estLisible(activite)) continue
    const { debut, continuation } = debutEtContinuation(activite, fuseau)
    const fin = lireFin(activite, debut, fuseau)
    if (!(debut <= fin && fin <= DERNIER_INSTANT)) continue
    obtenirBorne(debut).debuts.push(creerLigne(activite, fin, continuation))
    obtenirBorne(fin)
  }
  const triees = [...bornes.values()].sort((a, b) => a.instant - b.instant)
  prolongerSansFin(triees, fuseau)
  return triees
}

const estLisible = (activite: ActiviteCarte | null) =>
  activite !== null &&
  [activite.DateTimeUTC, activite.DateTimeLocal].every((texte) => typeof (texte ?? '') === 'string')

function creerLigne(activite: ActiviteCarte, fin: number, continuation: boolean): Ligne {
  const { StatutCarte, Activite, IsOverride, Vehicule } = activite
  const saisie = IsOverride === true || SAISIE_MANUELLE.test(Activite) || SAISIE_MANUELLE.test(StatutCarte)
  const absente = CARTE_RETIREE.test(StatutCarte)
  const presenceConnue = !saisie && (absente || CARTE_INSEREE_OU_INSERE.test(StatutCarte))
  return {
    source: activite,
    type: lireType(activite, saisie, absente),
    fin,
    inseree: presenceConnue ? !absente : undefined,
    continuation: continuation || ('Provenance' in activite && activite.Provenance === 'continuation_minuit'),
    vehicule: !absente && Vehicule?.Immatriculation?.trim() ? Vehicule : null,
    manuelle: estActiviteManuelle(activite),
  }
}

/** The label decides, since that is what the driver corrects; with the card out, only what was entered by hand counts. */
function lireType(activite: ActiviteCarte, saisie: boolean, absente: boolean): TypeActivite {
  const { Type, Activite, StatutCarte } = activite
  if (Type === 4 || NON_RENSEIGNE_TOUS_MOTS.test(Activite)) return 4
  if (!saisie && (absente || NON_RENSEIGNE_TOUS_MOTS.test(StatutCarte) || estPeriodeInconnueHorsCarte(activite)))
    return 4
  return typeSelonMotContenu(activite) ?? ([0, 1, 2, 3].includes(Type) ? Type : 4)
}

/** Old histories hold records that tell no end at all: they last until the next one, when that comes soon. */
function prolongerSansFin(bornes: readonly Borne[], fuseau: string): void {
  let suivante: number | undefined
  for (const { instant, debuts } of bornes.toReversed()) {
    if (debuts.length === 0) continue
    if (suivante !== undefined && atteint(instant, suivante, fuseau)) {
      for (const ligne of debuts) if (ligne.fin === instant && estSansFin(ligne.source)) ligne.fin = suivante
    }
    suivante = instant
  }
}

const estSansFin = ({ DureeMinutes, HeureFin, DateTimeUTC, DateUTC }: ActiviteCarte) =>
  (DureeMinutes ?? null) === null && !HeureFin && !DateTimeUTC && !DateUTC

function atteint(debut: number, suivante: number, fuseau: string): boolean {
  const ecart = (suivante - debut) / MINUTE
  if (ecart !== COUPURE_SERVICE) return ecart < COUPURE_SERVICE
  // Three hours that end a duty, unless the record only went on into the next day.
  return suivante % 1000 === 0 && locale(suivante, fuseau).endsWith('T00:00:00')
}
