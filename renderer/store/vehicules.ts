import type { ActiviteCarte, ActivitesParJour, UsageVehicule } from '../../shared/activiteCarte'
import { instant, JOUR, locale, MINUTE } from '../../shared/fuseaux'
import { estCoherente } from '../../shared/reconstructionHistorique'
import { CARTE_INSEREE_EN_FRANCAIS, MARQUE_QUELCONQUE_SANS_DEUX_POINTS } from '../../shared/renseignements'

/** The vehicle filter's value for records without a vehicle. */
export const FILTRE_SANS_VEHICULE = '__sans_vehicule__'

/** A registration without blanks and hyphens of any kind, to compare what cards and drivers write differently. */
export function normaliserImmatriculation(texte: string | null | undefined): string {
  return (texte ?? '').toUpperCase().replace(/[\s\-\u2010\u2011\u2013\u2014]/g, '')
}

export function vehiculeCorrespondAuFiltre(activite: ActiviteCarte, filtre: string | null | undefined): boolean {
  if (!filtre) return true
  const immatriculation = normaliserImmatriculation(activite.Vehicule?.Immatriculation)
  return filtre === FILTRE_SANS_VEHICULE ? !immatriculation : immatriculation === normaliserImmatriculation(filtre)
}

/**
 * The minutes of a use that the card tells exactly; older histories also hold uses that are only dates.
 *
 * The card tells uses to the second, but activities by the minute: those in which it goes in and comes out count whole.
 */
export function usagePrecis(usage: UsageVehicule): { premier: number; debut: number; fin: number } | null {
  const { Immatriculation, PremierUsage, DernierUsage } = usage
  if (!DATE_ET_T.test(PremierUsage) || !DATE_ET_T.test(DernierUsage)) return null
  const premier = Date.parse(PremierUsage)
  const dernier = Date.parse(DernierUsage)
  // A card that stays in over midnight UTC ends the use in the last minute of the day, and begins the next one at 00:00.
  const pas = JOUR - (dernier % JOUR) <= MINUTE ? JOUR : MINUTE
  const [debut, fin] = [Math.floor(premier / MINUTE) * MINUTE, Math.ceil(dernier / pas) * pas]
  return fin > debut && normaliserImmatriculation(Immatriculation) ? { premier, debut, fin } : null
}

const DATE_ET_T = /^\d{4}-\d{2}-\d{2}T/

/** In which vehicle the card was, from each bound of a use until the next one; null without one or with several. */
interface SuiteVehicules {
  bornes: readonly number[]
  vehicules: readonly (UsageVehicule | null)[]
}

const suites = new WeakMap<readonly UsageVehicule[], SuiteVehicules>()

/** Computed once for all records: a damaged card can name thousands of uses that last for years. */
function suivreVehicules(usages: readonly UsageVehicule[]): SuiteVehicules {
  let suite = suites.get(usages)
  if (!suite) {
    suite = calculerSuite(usages)
    suites.set(usages, suite)
  }
  return suite
}

function calculerSuite(usages: readonly UsageVehicule[]): SuiteVehicules {
  const precis = usages
    .flatMap((usage) => {
      const bornes = usagePrecis(usage)
      return bornes ? { usage, ...bornes, immatriculation: normaliserImmatriculation(usage.Immatriculation) } : []
    })
    .sort((a, b) => a.premier - b.premier)
  for (const [i, usage] of precis.entries()) {
    // Out of one vehicle and into the next within a minute: that minute belongs to the second one.
    const suivant = precis[i + 1]
    if (suivant && usage.fin - suivant.debut <= MINUTE) usage.fin = Math.min(usage.fin, suivant.debut)
  }
  const bornes = [...new Set(precis.flatMap(({ debut, fin }) => [debut, fin]))].sort((a, b) => a - b)
  let enCours: typeof precis = []
  let rang = 0
  const vehicules = bornes.map((borne) => {
    while (precis[rang] && precis[rang]!.debut <= borne) enCours.push(precis[rang++]!)
    enCours = enCours.filter(({ fin }) => fin > borne)
    const dernier = enCours.at(-1)
    if (!dernier || enCours.some(({ immatriculation }) => immatriculation !== dernier.immatriculation)) return null
    return enCours.find(({ premier }) => premier === dernier.premier)!.usage
  })
  return { bornes, vehicules }
}

/** The place of the first bound after an instant. */
function rangApres({ bornes }: SuiteVehicules, ms: number): number {
  let [rang, fin] = [0, bornes.length]
  while (rang < fin) {
    const milieu = (rang + fin) >> 1
    if (bornes[milieu]! <= ms) rang = milieu + 1
    else fin = milieu
  }
  return rang
}

/** The vehicle in use at an instant; null when there is none or when the card names several. */
export function vehiculeCertain(usages: readonly UsageVehicule[], ms: number): UsageVehicule | null {
  const suite = suivreVehicules(usages)
  return suite.vehicules[rangApres(suite, ms) - 1] ?? null
}

export function memeAttributionVehicule(a: UsageVehicule | null, b: UsageVehicule | null): boolean {
  return (
    normaliserImmatriculation(a?.Immatriculation) === normaliserImmatriculation(b?.Immatriculation) &&
    (a?.PremierUsage ?? '') === (b?.PremierUsage ?? '') &&
    (a?.DernierUsage ?? '') === (b?.DernierUsage ?? '')
  )
}

/** Whether the card was in a vehicle during the record: what was entered by hand never gets one. */
export function carteDansVehicule({ StatutCarte, IsOverride, Activite }: ActiviteCarte): boolean {
  return (
    CARTE_INSEREE_EN_FRANCAIS.test(StatutCarte) && !IsOverride && !MARQUE_QUELCONQUE_SANS_DEUX_POINTS.test(Activite)
  )
}

/** Cuts a record where a vehicle use begins or ends, and names the vehicle of each piece. */
export function decouperActiviteSelonVehicules(
  activite: ActiviteCarte,
  usages: readonly UsageVehicule[],
  fuseau = 'UTC',
  garderHistorique = false,
): ActiviteCarte[] {
  const debut = instant(activite, fuseau)
  if (Number.isNaN(debut)) return [{ ...activite }]
  if (!carteDansVehicule(activite)) return [{ ...activite, Vehicule: null }]
  if (garderHistorique && activite.Vehicule && !usagePrecis(activite.Vehicule)) return [{ ...activite }]
  // Cutting writes both stamps from this start: a record that a repair can still put right would be lost on a wrong day.
  if (!estCoherente(activite, debut, fuseau)) return [{ ...activite }]
  const vehicule = vehiculeCertain(usages, debut)
  const duree = activite.DureeMinutes
  if (!duree || !Number.isFinite(duree) || duree < 0) return [{ ...activite, Vehicule: vehicule }]

  const fin = debut + duree * MINUTE
  const suite = suivreVehicules(usages)
  const coupures = [{ ms: debut, vehicule }]
  for (let rang = rangApres(suite, debut); suite.bornes[rang]! < fin; rang++) {
    coupures.push({ ms: suite.bornes[rang]!, vehicule: suite.vehicules[rang]! })
  }
  return coupures.map(({ ms, vehicule }, i) => ({
    ...activite,
    ...horaires(activite, ms, coupures[i + 1]?.ms ?? fin, fuseau),
    Vehicule: vehicule,
  }))
}

function horaires(activite: ActiviteCarte, debut: number, fin: number, fuseau: string): Partial<ActiviteCarte> {
  const local = locale(debut, fuseau)
  const [heures = 0, minutes = 0, secondes = 0] = local.slice(11).split(':').map(Number)
  return {
    Date: activite.DateTimeLocal ? local.slice(0, 10) : activite.Date,
    DateTimeUTC: `${new Date(debut).toISOString().slice(0, 19).replace('T', ' ')} UTC`,
    ...(activite.DateTimeLocal && { DateTimeLocal: local.replace('T', ' ') }),
    Heure: local.slice(11, 16),
    MinutesDepuisMinuit: heures * 60 + minutes + secondes / 60,
    DureeMinutes: (fin - debut) / MINUTE,
    HeureFin: locale(fin, fuseau).slice(11, 16),
  }
}

/** Cuts every record by its own vehicle's use: the part outside it loses the vehicle. */
export function decouperActivitesSelonVehicules(activites: readonly ActiviteCarte[], fuseau: string): ActiviteCarte[] {
  return activites.flatMap((activite) =>
    activite.Vehicule
      ? decouperActiviteSelonVehicules(activite, [activite.Vehicule], fuseau, true)
      : [{ ...activite, Vehicule: null }],
  )
}

/**
 * Gives records without a vehicle the one that any of these histories names for their time, and answers the days that
 * gained one. A card remembers fewer vehicles than days, so the uses of a new reading leave out older days.
 */
export function attribuerVehicules(
  parJour: ActivitesParJour,
  historiques: readonly ActivitesParJour[],
  fuseau: string,
): string[] {
  const usages = rassemblerUsages(historiques)
  const completes: string[] = []
  for (const [jour, activites] of Object.entries(parJour)) {
    if (!Array.isArray(activites)) continue
    let gagne = false
    const attribuees = activites.flatMap((activite) => {
      if (activite.Vehicule || !carteDansVehicule(activite)) return activite
      const morceaux = decouperActiviteSelonVehicules(activite, usages, fuseau)
      if (!morceaux.some(({ Vehicule }) => Vehicule)) return activite
      gagne = true
      return morceaux
    })
    if (!gagne) continue
    parJour[jour] = attribuees
    completes.push(jour)
  }
  return completes
}

/** Every use that the records of these histories name, once. */
function rassemblerUsages(historiques: readonly ActivitesParJour[]): UsageVehicule[] {
  const parCle = new Map<string, UsageVehicule>()
  for (const historique of historiques) {
    for (const { Vehicule: usage } of Object.values(historique).flat()) {
      if (usage) parCle.set(`${usage.Immatriculation} ${usage.PremierUsage} ${usage.DernierUsage}`, usage)
    }
  }
  return [...parCle.values()]
}
