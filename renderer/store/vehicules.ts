import type { ActiviteCarte, ActivitesParJour, UsageVehicule } from '../../shared/activiteCarte'
import { instant, locale, MINUTE } from '../../shared/fuseaux'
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

/** The bounds of a use that the card tells exactly; older histories also hold uses that are only dates. */
export function usagePrecis(usage: UsageVehicule): { debut: number; fin: number } | null {
  const { Immatriculation, PremierUsage, DernierUsage } = usage
  if (!DATE_ET_T.test(PremierUsage) || !DATE_ET_T.test(DernierUsage)) return null
  const debut = Date.parse(PremierUsage)
  const fin = Date.parse(DernierUsage)
  return fin > debut && normaliserImmatriculation(Immatriculation) ? { debut, fin } : null
}

const DATE_ET_T = /^\d{4}-\d{2}-\d{2}T/

/** The vehicle in use at an instant; null when there is none or when the card names several. */
export function vehiculeCertain(usages: readonly UsageVehicule[], ms: number): UsageVehicule | null {
  let retenu: UsageVehicule | null = null
  let debutRetenu = Number.NEGATIVE_INFINITY
  for (const usage of usages) {
    const bornes = usagePrecis(usage)
    if (!bornes || ms < bornes.debut || ms >= bornes.fin) continue
    if (
      retenu &&
      normaliserImmatriculation(retenu.Immatriculation) !== normaliserImmatriculation(usage.Immatriculation)
    ) {
      return null
    }
    if (bornes.debut > debutRetenu) {
      retenu = usage
      debutRetenu = bornes.debut
    }
  }
  return retenu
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
  const duree = activite.DureeMinutes
  if (!duree || !Number.isFinite(duree) || duree < 0) {
    return [{ ...activite, Vehicule: vehiculeCertain(usages, debut) }]
  }

  const fin = debut + duree * MINUTE
  const coupures = new Set([debut, fin])
  for (const usage of usages) {
    const bornes = usagePrecis(usage)
    for (const borne of bornes ? [bornes.debut, bornes.fin] : []) if (debut < borne && borne < fin) coupures.add(borne)
  }
  const instants = [...coupures].sort((a, b) => a - b)
  return instants.slice(1).map((finMorceau, i) => {
    const debutMorceau = instants[i] as number
    return {
      ...activite,
      ...horaires(activite, debutMorceau, finMorceau, fuseau),
      Vehicule: vehiculeCertain(usages, debutMorceau),
    }
  })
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
  const { usagesEntre } = rassemblerUsages(historiques)
  const completes: string[] = []
  for (const [jour, activites] of Object.entries(parJour)) {
    if (!Array.isArray(activites)) continue
    let gagne = false
    const attribuees = activites.flatMap((activite) => {
      if (activite.Vehicule || !carteDansVehicule(activite)) return activite
      const debut = instant(activite, fuseau)
      const usages = usagesEntre(debut, debut + (activite.DureeMinutes ?? 0) * MINUTE)
      if (usages.length === 0) return activite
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

/** Every use that the records of these histories name, found by time. */
function rassemblerUsages(historiques: readonly ActivitesParJour[]) {
  const parCle = new Map<string, { usage: UsageVehicule; debut: number; fin: number }>()
  for (const historique of historiques) {
    for (const { Vehicule: usage } of Object.values(historique).flat()) {
      if (!usage) continue
      const cle = `${usage.Immatriculation} ${usage.PremierUsage} ${usage.DernierUsage}`
      const bornes = parCle.has(cle) ? null : usagePrecis(usage)
      if (bornes) parCle.set(cle, { usage, ...bornes })
    }
  }
  const usages = [...parCle.values()].sort((a, b) => a.debut - b.debut)
  // A damaged card can name uses of thirty years: where the latest end so far is over, nothing earlier counts.
  let derniereFin = Number.NEGATIVE_INFINITY
  const dernieresFins = usages.map(({ fin }) => {
    derniereFin = Math.max(derniereFin, fin)
    return derniereFin
  })

  function usagesEntre(debut: number, fin: number): UsageVehicule[] {
    let [rang, apres] = [0, usages.length]
    while (rang < apres) {
      const milieu = (rang + apres) >> 1
      if (usages[milieu]!.debut <= fin) rang = milieu + 1
      else apres = milieu
    }
    const trouves: UsageVehicule[] = []
    while (rang-- > 0 && dernieresFins[rang]! > debut) {
      if (usages[rang]!.fin > debut) trouves.push(usages[rang]!.usage)
    }
    return trouves.reverse()
  }
  return { usagesEntre }
}
