import type { ActiviteCarte } from './activiteCarte'
import { decalageMinutes, HEURE, instant, MINUTE } from './fuseaux'
import { estCoherente, heuresLocalesConcordent, type MotifReparation, statutConnu } from './reconstructionHistorique'

/** A record with what its stamps say. */
interface Repere {
  index: number
  activite: ActiviteCarte
  coherent: boolean
  /** Instants of the UTC stamp and of the local stamp. */
  utc: number
  local: number
}

/** Incoherent records that follow each other, and the records around them. */
interface Groupe {
  membres: [Repere, ...Repere[]]
  precedente: Repere | undefined
  suivante: Repere
  apresSuivante: Repere | undefined
}

interface Reparation {
  motif: MotifReparation
  /** What changes in each member besides its stamp. */
  champs: Partial<ActiviteCarte>[]
}

/**
 * Gives records whose stamps disagree their local start, where the records that follow or the newest saved reading prove
 * it; sometimes they also prove another length or activity.
 */
export function reparerBornes(
  activites: readonly ActiviteCarte[],
  numeroCarte: string,
  fuseau: string,
  lecture: readonly ActiviteCarte[] = [],
): { activites: ActiviteCarte[]; corrections: { index: number; motif: MotifReparation }[] } {
  const deLaCarte = ({ NumeroCarteConduite }: ActiviteCarte) => (NumeroCarteConduite || numeroCarte) === numeroCarte
  const reperes = situer(activites, fuseau).filter(({ activite }) => deLaCarte(activite))
  const reparees = [...activites]
  const corrections: { index: number; motif: MotifReparation }[] = []
  if (reperes.every(({ coherent }) => coherent)) return { activites: reparees, corrections }

  const lue = preparerLecture(lecture.filter(deLaCarte), fuseau)
  for (const groupe of grouper(reperes.sort((a, b) => rang(a) - rang(b)))) {
    const reparation = trouverReparation(groupe, fuseau, lue)
    if (!reparation) continue
    const { motif, champs } = reparation
    for (const [rangMembre, { index, activite, local }] of groupe.membres.entries()) {
      reparees[index] = { ...activite, DateTimeUTC: new Date(local).toISOString(), ...champs[rangMembre] }
      corrections.push({ index, motif })
    }
  }
  return { activites: reparees, corrections }
}

function situer(activites: readonly ActiviteCarte[], fuseau: string): Repere[] {
  return activites.map((activite, index) => {
    const { DateTimeUTC, DateTimeLocal } = activite
    const utc = instant(activite, fuseau)
    const coherent = !!DateTimeUTC && !!DateTimeLocal && estCoherente(activite, utc, fuseau)
    return { index, activite, coherent, utc, local: instant({ DateTimeLocal }, fuseau) }
  })
}

/** In the repeated hour of autumn only the UTC stamp tells a record's place: missing there, it would hide a gap. */
function rang({ local, utc }: Repere): number {
  if (!Number.isNaN(local)) return local
  return Number.isNaN(utc) ? Number.POSITIVE_INFINITY : utc
}

function grouper(reperes: readonly Repere[]): Groupe[] {
  const groupes: Groupe[] = []
  let position = 0
  while (position < reperes.length) {
    const debut = position
    while (reperes[position]?.coherent === false) position++
    const [premier, ...autres] = reperes.slice(debut, position)
    const suivante = reperes[position]
    if (premier && suivante) {
      const [precedente, apresSuivante] = [reperes[debut - 1], reperes[position + 1]]
      groupes.push({ membres: [premier, ...autres], precedente, suivante, apresSuivante })
    }
    position++
  }
  return groupes
}

function trouverReparation(groupe: Groupe, fuseau: string, lecture: readonly Repere[]): Reparation | null {
  if (!estLisible(groupe)) return null
  const { membres, precedente, suivante } = groupe
  const [premier] = membres
  const minuit = membres.every(({ activite }) => activite.Heure === '00:00')
  const signature = membres.every((membre, i) => porteSignature(membre, membres[i - 1] ?? precedente))
  const mesures = membres.map(({ local }, i) => ((membres[i + 1] ?? suivante).local - local) / MINUTE)
  const exact = membres.every(({ activite }, i) => activite.DureeMinutes === mesures[i])
  if (minuit && signature && exact && suiteConfirmee(groupe) && sansChevauchement(groupe)) {
    return { motif: 'borne_suivante', champs: [] }
  }

  if (!precedente?.coherent || fin(precedente) !== premier.local) return null
  const { Type, Conducteur } = precedente.activite
  const apresRepos = Type === 0 && Conducteur === premier.activite.Conducteur
  const repos = membres.every(({ activite }) => activite.Type === 0)
  const changementHeure = membres.every((membre, i) => compteChangementHeure(membre, mesures[i] as number, fuseau))
  if (minuit && signature && apresRepos && repos && changementHeure && !exact) {
    return { motif: 'changement_heure', champs: mesures.map((DureeMinutes) => ({ DureeMinutes })) }
  }

  const lue = minuit && exact && membres.length === 1 && trouverDansLecture(lecture, premier, precedente, suivante)
  if (!lue) return null
  const { Activite, StatutCarte } = lue
  return { motif: 'lecture_conservee', champs: [{ Type: lue.Type, Activite, StatutCarte }] }
}

const fin = ({ local, activite }: Repere) => local + (activite.DureeMinutes ?? NaN) * MINUTE

const estConnue = (activite: ActiviteCarte) => [0, 1, 2, 3].includes(activite.Type) && statutConnu(activite)

/** Whether the local stamps of the group can be relied on at all. */
function estLisible({ membres, precedente, suivante }: Groupe): boolean {
  if (!estConnue(suivante.activite) || Number.isNaN(suivante.local)) return false
  return membres.every(({ activite, local }, i) => {
    const avant = membres[i - 1] ?? precedente
    return (
      !Number.isNaN(local) &&
      (!avant || local > avant.local) &&
      heuresLocalesConcordent(activite) &&
      estConnue(activite) &&
      activite.Conducteur === suivante.activite.Conducteur &&
      (activite.DureeMinutes ?? 0) > 0
    )
  })
}

/** The marks that earlier versions left on a wrong midnight stamp. */
function porteSignature({ activite, utc, local }: Repere, avant: Repere | undefined): boolean {
  const ecart = Math.abs(utc - local)
  return (
    !!activite.DateTimeUTC &&
    ecart <= 26 * HEURE &&
    (activite.DateTimeUTC.slice(11, 19) === '00:00:00' ||
      (!!avant && avant.local <= utc && utc < local) ||
      ecart === 24 * HEURE)
  )
}

/** The record after the group ends exactly where a further sound one begins. */
const suiteConfirmee = ({ suivante, apresSuivante }: Groupe) =>
  !!apresSuivante?.coherent && estConnue(apresSuivante.activite) && fin(suivante) === apresSuivante.local

function sansChevauchement({ membres: [premier], precedente }: Groupe): boolean {
  if (!precedente) return true
  return precedente.coherent && (precedente.activite.DureeMinutes == null || fin(precedente) <= premier.local)
}

/** Whether the stored length is the one that clocks show, which jump by an hour in spring and autumn. */
function compteChangementHeure({ activite, local }: Repere, mesure: number, fuseau: string): boolean {
  const saut = decalageMinutes(local + mesure * MINUTE, fuseau) - decalageMinutes(local, fuseau)
  return [0, 60, -60].includes(saut) && activite.DureeMinutes === mesure + saut
}

/** The saved reading in time order; empty when it contradicts itself. */
function preparerLecture(lecture: readonly ActiviteCarte[], fuseau: string): Repere[] {
  const reperes = situer(lecture, fuseau)
    .filter(({ utc }) => !Number.isNaN(utc))
    .sort((a, b) => a.utc - b.utc)
  const contredite = reperes.some(({ utc, activite }, i) => {
    const avant = reperes[i - 1]
    return avant?.utc === utc && JSON.stringify(avant.activite) !== JSON.stringify(activite)
  })
  return contredite ? [] : reperes
}

/** What the card said at that moment, provided that it also confirms the records on both sides. */
function trouverDansLecture(
  lecture: readonly Repere[],
  { local }: Repere,
  precedente: Repere,
  suivante: Repere,
): ActiviteCarte | null {
  const gauche = lecture.findLast(({ utc }) => utc <= local)
  const droite = lecture.find(({ utc }) => utc > local)
  const confirme = (lue: Repere | undefined, stockee: Repere) =>
    lue?.utc === stockee.local &&
    lue.activite.Type === stockee.activite.Type &&
    lue.activite.Conducteur === stockee.activite.Conducteur &&
    estConnue(lue.activite)
  return gauche && confirme(gauche, precedente) && confirme(droite, suivante) ? gauche.activite : null
}
