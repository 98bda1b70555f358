/*
 * Finds stretches of driving that exceed four and a half hours without a sufficient break. Each
 * continuous run of blocks is cut into sequences, closed by a full break, a valid split break or a
 * ferry; the driving in each is summed and compared with the limit. Breaks in the records also end
 * a sequence, since runs are read separately.
 */
import { HEURE, locale, MINUTE } from '../../../shared/fuseaux'
import type { Composant } from './blocs'
import { dureeDe, dureeTexte, type Segment } from './durees'
import { creerEvenement, type EvenementReglementaire, trierEvenements } from './evenement'
import type { HistoriqueAnalyse } from './historique'
import { lireGroupePauseEquipage, PAUSE_MINIMALE } from './pauses'

/**
 * Exactly 4h30 is still allowed: only a longer total is reported.
 */
const LIMITE = 4.5 * HEURE
const PAUSE_COMPLETE = 45 * MINUTE
const SECONDE_PARTIE = 30 * MINUTE

/** Since this day occasional services may split the break into any two parts of 15 minutes or more. */
const DEBUT_PAUSE_LIBRE = '2024-05-22'

/** Driving between two sufficient breaks. */
interface Sequence extends Segment {
  conduite: number
  /**
   * Longest partial break so far, kept because it may serve as the first part of a split break.
   */
  premierePause: number
}

export function detecterConduiteContinue(
  { cartes, fuseau }: HistoriqueAnalyse,
  occasionnel: boolean,
): EvenementReglementaire[] {
  // The local date on which the sequence began decides, even if its breaks fall on a later day.
  const pauseLibre = ({ debut }: Sequence) => occasionnel && locale(debut, fuseau) >= DEBUT_PAUSE_LIBRE
  const evenements = cartes.flatMap(({ carte, composants }) =>
    composants
      .flatMap((composant) => trouverSequences(composant, pauseLibre))
      .filter(({ conduite }) => conduite > LIMITE)
      .map(({ debut, fin, conduite }) =>
        creerEvenement({
          titre: 'Conduite continue',
          debut,
          fin,
          fuseau,
          carte,
          texte: `Durée: ${dureeTexte(conduite)} — limite 4h30 ; cumul observé hors pauses et autres activités ; éventuelle dérogation article 12 à justifier séparément`,
          mesure: { DureeConduiteMinutes: conduite / MINUTE },
        }),
      ),
  )
  return trierEvenements(evenements)
}

function trouverSequences(composant: Composant, pauseLibre: (sequence: Sequence) => boolean): Sequence[] {
  const sequences: Sequence[] = []
  let sequence: Sequence | null = null
  for (let i = 0; i < composant.length; i++) {
    const bloc = composant[i] as Composant[number]
    if (dureeDe(bloc) === 0) continue
    if (bloc.ferry) {
      sequence = null
    } else if (bloc.type === 3) {
      if (!sequence) {
        // Stored as soon as it opens and then updated in place, so driving still unfinished at the
        // end of the records is judged too.
        sequence = { debut: bloc.debut, fin: bloc.fin, conduite: 0, premierePause: 0 }
        sequences.push(sequence)
      }
      sequence.fin = bloc.fin
      sequence.conduite += dureeDe(bloc)
    } else {
      // Other work and a lone driver's availability neither count as driving nor interrupt it.
      const groupe = lireGroupePauseEquipage(composant, i)
      if (!groupe) continue
      // Skips to the end of the group, so that its blocks aren't read again as further breaks.
      i = groupe.dernierIndex
      if (!sequence) continue
      if (termine(sequence, groupe.maximumPause, pauseLibre)) sequence = null
      else sequence.premierePause = Math.max(sequence.premierePause, groupe.maximumPause)
    }
  }
  return sequences
}

/**
 * With the ordinary split, 15 then 30 minutes ends the sequence, but 30 then 15 doesn't. Where the
 * free split applies, 30 then 15 or 20 then 25 also does, as the two parts reach 45.
 */
function termine(sequence: Sequence, pause: number, pauseLibre: (sequence: Sequence) => boolean): boolean {
  const { premierePause } = sequence
  if (pause >= PAUSE_COMPLETE) return true
  if (premierePause < PAUSE_MINIMALE) return false
  return (
    pause >= SECONDE_PARTIE ||
    (pause >= PAUSE_MINIMALE && premierePause + pause >= PAUSE_COMPLETE && pauseLibre(sequence))
  )
}
