import { deuxChiffres } from '../../shared/deuxChiffres'
import { JOUR, MINUTE } from '../../shared/fuseaux'
import { catalogues, type Langue, langueSupportee } from '../texts'
import { obtenirInfoInfraction } from './catalogue'
import { enHeures } from './engine/durees'
import type { EvenementReglementaire } from './engine/evenement'

/** An event's title in a language, or its own French one where that language's catalogue has none. */
export function libelleEvenementRapport(evenement: EvenementReglementaire, langue: unknown): string {
  const { key } = obtenirInfoInfraction(evenement)
  if (key === 'default') return evenement.TypeEvenement
  return lireTexte(key, 'titre', langue) ?? evenement.TypeEvenement
}

/** The rule that an event broke, in a language. */
export const regleEvenement = (evenement: EvenementReglementaire, langue: unknown): string | undefined =>
  lireTexte(obtenirInfoInfraction(evenement).key, 'regle', langue)

function lireTexte(key: string, champ: 'titre' | 'regle', langue: unknown): string | undefined {
  let texte: unknown = catalogues[langueSupportee(langue)]
  for (const cle of ['pages', 'infractions', 'content', key, champ]) texte = (texte as Record<string, unknown>)?.[cle]
  return typeof texte === 'string' ? texte : undefined
}

/** The rest that was missing, as 1:05; null when none was, or when the rest only began too late. */
export function deficitReposJournalier({ TypeEvenement, ReposJournalier }: EvenementReglementaire): string | null {
  if (TypeEvenement !== 'Repos journalier insuffisant' || !ReposJournalier || ReposJournalier.debutTardif) return null
  const manque = ReposJournalier.minimumMinutes - ReposJournalier.reposMinutes
  if (!(manque > 0)) return null
  const { heures, minutes } = enHeures(manque * MINUTE)
  return `${heures}:${deuxChiffres(minutes)}`
}

interface Unites {
  heure: string
  minute: string
  seconde: string
  jour: (nombre: number) => string
}

const ACCOLEES = { heure: 'h', minute: 'm', seconde: 's' }
const SEPAREES = { heure: ' h', minute: ' min', seconde: ' s' }

const UNITES: Record<Langue, Unites> = {
  fr: { ...ACCOLEES, jour: () => 'j' },
  en: { ...ACCOLEES, jour: () => 'd' },
  de: { ...ACCOLEES, jour: () => 'T' },
  pl: { ...ACCOLEES, jour: () => 'd' },
  pt: { ...SEPAREES, jour: (nombre) => (nombre === 1 ? 'dia' : 'dias') },
  es: { ...SEPAREES, jour: (nombre) => (nombre === 1 ? 'día' : 'días') },
}

/** What was measured, or how long the event lasted, in a few characters. */
export function formaterDureeInfraction(evenement: EvenementReglementaire, langue: unknown): string {
  const unites = UNITES[langueSupportee(langue)]
  const duree = (minutes: number) => {
    const entieres = enHeures(minutes * MINUTE)
    return `${entieres.heures}${unites.heure} ${deuxChiffres(entieres.minutes)}${unites.minute}`
  }
  const { TravailHebdomadaire, CompensationRepos, ReposDeuxSemaines, ReposHebdomadaire, ReposJournalier } = evenement
  if (evenement.CodeEvenement === 98) return '—'
  if (TravailHebdomadaire) {
    return `${duree(TravailHebdomadaire.minutes)} / ${TravailHebdomadaire.limiteMinutes / 60}${unites.heure}`
  }
  if (evenement.TypeEvenement === 'Conduite continue' && typeof evenement.DureeConduiteMinutes === 'number') {
    const total = Math.round(evenement.DureeConduiteMinutes * 60)
    const secondes = total % 60
    return duree((total - secondes) / 60) + (secondes ? ` ${secondes}${unites.seconde}` : '')
  }
  if (CompensationRepos) return duree(CompensationRepos.minutes)
  if (ReposDeuxSemaines)
    return ReposDeuxSemaines.reposMaxMinutes === null ? '—' : duree(ReposDeuxSemaines.reposMaxMinutes)
  if (ReposHebdomadaire) return (ReposHebdomadaire.retardMinimum ? '≥ ' : '') + duree(ReposHebdomadaire.retardMinutes)
  if (ReposJournalier) return duree(ReposJournalier.debutTardif?.retardMinutes ?? ReposJournalier.reposMinutes)
  const explication = evenement.DonneesComplementaires
  if (explication.includes('Durée:')) {
    if (langueSupportee(langue) === 'fr') return explication.slice(explication.indexOf(':') + 1).trim()
    // The analysis explains itself in French: elsewhere only its figures can be read.
    const lire = (motif: RegExp) => {
      const [, heures, minutes = 0] = motif.exec(explication) ?? []
      return heures === undefined ? undefined : Number(heures) * 60 + Number(minutes)
    }
    const [mesure, limite] = [lire(/Durée:\s*(\d+)[h:](\d+)/), lire(/limite (\d+)h(\d+)?/)]
    if (mesure !== undefined) {
      if (limite === undefined) return duree(mesure)
      return `${duree(mesure)} / ${limite % 60 ? duree(limite) : `${limite / 60}${unites.heure}`}`
    }
  }
  // The event lasts as long as the working day, breaks included.
  const [, travail] = /^Travail effectif: ([\d.]+) min/.exec(explication) ?? []
  if (travail) return duree(Number(travail))

  const minutes = mesurerMinutes(evenement)
  if (minutes < 60) return `${minutes} min`
  const jours = Math.floor((minutes * MINUTE) / JOUR)
  if (jours === 0) return duree(minutes)
  return `${jours} ${unites.jour(jours)} ${duree(minutes - (jours * JOUR) / MINUTE)}`
}

function mesurerMinutes(evenement: EvenementReglementaire): number {
  return Math.round((Date.parse(evenement.DateHeureFinUtc) - Date.parse(evenement.DateHeureDebutUtc)) / MINUTE)
}
