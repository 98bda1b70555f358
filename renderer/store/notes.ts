import type { NumeroCarte } from '../../shared/numeroCarte'
import { annoncer } from './evenements'
import { FICHIER_NOTES, lireNotes } from './extras/fichiersLocaux'
import { loadLocalExtras } from './extras/stockage'
import { write } from './fichiersConducteur'
import { dateKey } from './jourCivil'
import { withDriverDataLock } from './verrou'

/** The driver's note of each calendar day, trimmed; a day without a note has no key. */
export type NotesParJour = Record<string, string>

export async function chargerNotes(numeroCarte: NumeroCarte | null | undefined): Promise<NotesParJour> {
  if (!numeroCarte) return {}
  try {
    return await lireNotes(numeroCarte)
  } catch (erreur) {
    console.error('Erreur lors du chargement des notes:', erreur)
    return {}
  }
}

/** Sets the note of a day; an empty text deletes it. */
export async function sauvegarderNote(
  numeroCarte: NumeroCarte | null | undefined,
  jour: string | null | undefined,
  texte: string | null | undefined,
): Promise<void> {
  if (!numeroCarte || !jour) return
  try {
    // Before the change, so that what changed earlier keeps a stamp of its own; after it, to stamp this note at once.
    await loadLocalExtras(numeroCarte)
    await withDriverDataLock(numeroCarte, async () => {
      const notes = Object.fromEntries(Object.entries(await lireNotes(numeroCarte)).filter(([cle]) => dateKey(cle)))
      const note = texte?.trim()
      if (note) notes[jour] = note
      else delete notes[jour]
      await write(numeroCarte, FICHIER_NOTES, notes)
    })
    await loadLocalExtras(numeroCarte)
    annoncer('velmora:extras-changed', { numeroCarte })
  } catch (erreur) {
    console.error('Erreur lors de la sauvegarde de la note:', erreur)
    throw erreur
  }
}
