import { HEURE, instant, locale, MINUTE } from '../../../shared/fuseaux'
import { jourSuivant } from '../../store/jourCivil'
import { estRepos, estTravail } from './blocs'
import { dureeDe, dureeTotale, type Segment, texteHorloge } from './durees'
import { creerEvenement, type EvenementReglementaire } from './evenement'
import { PAUSE_MINIMALE } from './pauses'
import type { PeriodeTravail } from './periodesTravail'
import { minuit } from './semaines'

const LIMITE_TRAVAIL_NUIT = 10 * HEURE
const LIMITE_TRAVAIL_VOYAGEURS = 12 * HEURE

/** More than 10 hours of work when a part of it lies at night. */
export function detecterInfractionsTravailNuit(
  { debut, fin, blocs }: PeriodeTravail,
  fuseau: string,
): EvenementReglementaire[] {
  const travaux = blocs.filter(estTravail)
  const travail = dureeTotale(travaux)
  if (travail <= LIMITE_TRAVAIL_NUIT || !travaux.some((bloc) => chevaucheMinuitCinqHeures(bloc, fuseau))) return []
  const depassement = texteHorloge(travail - LIMITE_TRAVAIL_NUIT)
  const texte = `Durée: ${texteHorloge(travail)} (dépassement: ${depassement})`
  return [creerEvenement({ titre: 'Travail de nuit > 10h', debut, fin, fuseau, texte })]
}

/** Whether an activity touches the time from 00:00 to 05:00 of any local day. */
export function chevaucheMinuitCinqHeures({ debut, fin }: Segment, fuseau: string): boolean {
  const dernierJour = locale(fin, fuseau).slice(0, 10)
  for (let jour = locale(debut, fuseau).slice(0, 10); jour <= dernierJour; jour = jourSuivant(jour)) {
    const cinqHeures = instant({ DateTimeLocal: `${jour} 05:00:00` }, fuseau)
    if (debut < cinqHeures && fin > minuit(jour, fuseau)) return true
  }
  return false
}

/** More than 12 hours of effective work of a passenger driver. */
export function detecterTravailVoyageurs({ blocs }: PeriodeTravail, fuseau: string): EvenementReglementaire[] {
  const travaux = blocs.filter(estTravail)
  const travail = dureeTotale(travaux)
  if (travail <= LIMITE_TRAVAIL_VOYAGEURS) return []
  return [
    creerEvenement({
      titre: 'Travail voyageurs > 12h',
      debut: travaux[0]?.debut ?? NaN,
      fin: travaux.at(-1)?.fin,
      fuseau,
      texte: `Travail effectif: ${travail / MINUTE} min ; plafond contrôlé: 720 min (D3312-6)`,
    }),
  ]
}

/** In a crew, availability may be a break or service time: the records can't tell which. */
export function avertirDisponibiliteEquipage(
  { carte, debut, fin, blocs }: PeriodeTravail,
  fuseau: string,
): EvenementReglementaire[] {
  const disponibilites = blocs.filter(({ type, equipage }) => type === 1 && equipage)
  if (disponibilites.length === 0) return []
  const travail = dureeTotale(blocs.filter(estTravail)) / MINUTE
  const disponibilite = dureeTotale(disponibilites) / MINUTE
  const pauses = dureeTotale(blocs.filter((bloc) => estRepos(bloc) && dureeDe(bloc) >= PAUSE_MINIMALE)) / MINUTE
  return [
    creerEvenement({
      titre: 'Disponibilité en équipage — qualification à vérifier',
      debut,
      fin,
      fuseau,
      carte,
      texte: [
        `Minimum enregistré conduite + autre travail : ${travail} min ; disponibilité en équipage : ${disponibilite} min ; pauses enregistrées retenues : ${pauses} min. `,
        'La disponibilité reste distincte du travail et du repos. Sa qualification en temps de service ou en pause demande de vérifier les conditions réelles (marche du véhicule, absence d’assistance au conducteur). ',
        'Les interruptions seulement possibles ne sont pas validées comme pauses. Ce signalement ne constitue pas une infraction établie.',
      ].join(''),
    }),
  ]
}
