/*
 * Sums up in a single event what the rest checks had to leave out. Diagnostics and ferry crossings
 * are counted by reason, and those with a usable date are sorted to give the event its date and
 * its text the span concerned. The result is empty when there is nothing to report.
 */
import { locale } from '../../../shared/fuseaux'
import type { Diagnostic } from './blocs'
import { creerEvenement, type EvenementReglementaire } from './evenement'
import type { HistoriqueAnalyse } from './historique'
import type { BilanReposJournaliers } from './reposJournaliers'

/**
 * Tells the driver which periods were left out of the rest checks.
 *
 * `ferries` are the crossings that cut the weekly rests.
 */
export function avertissementQualiteRepos(
  { diagnostics, periodesExaminees }: BilanReposJournaliers,
  ferries: readonly Diagnostic[],
  { activites, cartes, fuseau }: HistoriqueAnalyse,
): EvenementReglementaire[] {
  const anomalies = [...diagnostics, ...ferries]
  // Serves as the date when no anomaly has one; if no start can be read at all, no event is made.
  const premierDebut = plusPetit(activites.map(({ debut }) => debut))
  if (anomalies.length === 0 || premierDebut === null) return []

  const nombre = (motif: Diagnostic['motif']) => diagnostics.filter((diagnostic) => diagnostic.motif === motif).length
  // The larger count and not the sum, so a crossing present in both lists isn't told twice: 2 and
  // 3 give 3.
  const ferryTrain = Math.max(nombre('ferryTrain'), ferries.length)
  const reconstruits = cartes.reduce((total, { horodatagesReconstruits }) => total + horodatagesReconstruits, 0)
  // The order matters twice: the event takes the start of the last one, and situer takes the first
  // as the beginning of the span.
  const situees = anomalies.filter(({ debut }) => Number.isFinite(debut)).sort((a, b) => a.debut - b.debut)
  const nonSituees = anomalies.length - situees.length
  // Anomalies without a card are ignored here; the event names a card only when exactly one
  // remains.
  const numeros = new Set(anomalies.map(({ carte }) => carte).filter(Boolean))
  return [
    creerEvenement({
      titre: 'Analyse des repos incomplète',
      debut: situees.at(-1)?.debut ?? premierDebut,
      fuseau,
      carte: numeros.size === 1 ? [...numeros][0] : undefined,
      texte: [
        `Contrôle partiel : ${periodesExaminees} périodes examinées ; ${reconstruits} horodatages reconstruits en mémoire ; `,
        `${nombre('horodatagesIncoherents')} horodatages UTC/local incohérents, `,
        `${nombre('chevauchements')} chevauchements, ${nombre('ruptures')} ruptures de continuité, `,
        `${nombre('datesInvalides')} dates invalides, ${nombre('dureesInvalides')} durées inconnues/invalides, `,
        `${nombre('equipagesMixtes')} périodes d'équipage mixte et ${ferryTrain} périodes ferry/train non conclues. `,
        situer(situees, fuseau),
        nonSituees ? `${nonSituees} anomalie(s) sans date exploitable ne peuvent pas être situées précisément. ` : '',
        'Ce signalement ne constitue pas une infraction. Une absence d’alerte ne valide pas les périodes écartées.',
      ].join(''),
    }),
  ]
}

/**
 * Expects the list in order of start.
 */
function situer(situees: readonly Diagnostic[], fuseau: string): string {
  const [premiere] = situees
  if (!premiere) {
    return 'Anomalie non localisable : la date affichée est un repère au début de l’historique exploitable, pas la date de la dernière lecture. '
  }
  // The anomaly that starts last need not end last: 08:00 to 12:00 and 09:00 to 10:00 give an end
  // of 12:00.
  const fin = situees.reduce((derniere, anomalie) => Math.max(derniere, anomalie.fin), premiere.fin)
  const heure = (ms: number) => locale(ms, fuseau).replace('T', ' ')
  return `Périodes concernées : du ${heure(premiere.debut)} au ${heure(fin)} (${fuseau}). `
}

function plusPetit(nombres: readonly number[]): number | null {
  // A single NaN would make Math.min return NaN. The length is tested below because reduce without
  // an initial value throws on an empty list.
  const lisibles = nombres.filter((nombre) => !Number.isNaN(nombre))
  return lisibles.length > 0 ? lisibles.reduce((a, b) => Math.min(a, b)) : null
}
