import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { creerFilesAttente } from '../../shared/filesAttente'
import { compareVersions } from '../../shared/versions'
import { Button } from '../controls/Button'
import { Dialog } from '../dialogs/Dialog'
import { APP_VERSION } from '../server/version'
import { ecrireJson, estObjet, obtenirCheminFichier } from '../store/fichiers'
import type { ParametresEnregistres } from '../store/parametres'
import { type Langue, notesDansLaLangue } from '../texts'

export interface SectionNotes {
  /** Empty for a section without a heading. */
  title: string
  items: string[]
}
export type NotesPubliees = { version: string } & Record<Langue, SectionNotes[]>

/** What the build found in build/notes/ for its version. */
declare const VELMORA_PUBLIC_RELEASE_NOTES: NotesPubliees | undefined

/** What is new in this version, in each language. */
export const publicReleaseNotes: NotesPubliees =
  typeof VELMORA_PUBLIC_RELEASE_NOTES === 'undefined'
    ? { version: APP_VERSION, fr: [], en: [], de: [], pl: [], pt: [], es: [] }
    : VELMORA_PUBLIC_RELEASE_NOTES

export interface ReleaseNotesState {
  /** The highest version that this installation has run. */
  version: string
  /** Its notes are still to be shown. */
  enAttente: boolean
}

export const estVersion = (valeur: unknown): valeur is string =>
  typeof valeur === 'string' && /^(0|[1-9]\d*)(\.(0|[1-9]\d*)){2}$/.test(valeur)

/** Whether the driver has still to see the notes of this version; records it as the highest that ran here. */
export function preparerNoteDeMiseAJour(
  version: string,
  { lastRegisteredVersion, questionnaireRempli }: ParametresEnregistres,
  aDesNotes: boolean,
): Promise<boolean> {
  return avecEtat(async (etat, chemin) => {
    if (!estVersion(version)) throw new Error('Version de Velmora illisible')
    const precedente = etat?.version ?? (estVersion(lastRegisteredVersion) ? lastRegisteredVersion : null)
    const ordre = precedente === null ? 0 : compareVersions(version, precedente)
    if (etat && ordre <= 0) return ordre === 0 && aDesNotes && etat.enAttente
    // Whoever has answered the first questions knew an earlier version; a new driver has nothing to compare with.
    const enAttente = aDesNotes && (ordre > 0 || (precedente === null && questionnaireRempli === true))
    await ecrireJson(chemin, { version: precedente !== null && ordre < 0 ? precedente : version, enAttente })
    return enAttente
  })
}

export function marquerNoteDeMiseAJourVue(version: string): Promise<void> {
  return avecEtat(async (etat, chemin) => {
    if (etat?.version === version && etat.enAttente) await ecrireJson(chemin, { version, enAttente: false })
  })
}

const enFile = creerFilesAttente()

/** Runs one action after another on what this installation remembers; null when it remembers nothing yet. */
export function avecEtat<T>(action: (etat: ReleaseNotesState | null, chemin: string) => Promise<T>): Promise<T> {
  return enFile('', async () => {
    const chemin = await obtenirCheminFichier('notes-de-version.json')
    const etat = await hostBridge.readJsonFile(chemin)
    if (etat !== null && !estEtat(etat)) throw new Error('État des notes de version illisible')
    return action(etat, chemin)
  })
}

const estEtat = (valeur: unknown): valeur is ReleaseNotesState =>
  estObjet(valeur) && estVersion(valeur.version) && typeof valeur.enAttente === 'boolean'

/** What is new, once after each update. */
export function ReleaseNotesDialog({ onClose }: { onClose: () => void }) {
  const { t, i18n } = useTranslation()
  const { version, ...notes } = publicReleaseNotes
  const titre = t('releaseNotes.title', { version })
  useLecture(version)
  return (
    <Dialog open onOpenChange={onClose} title={titre} bodyClassName="flex min-h-0 flex-col gap-4 overflow-hidden">
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: long notes are scrolled with the keyboard too */}
      <section aria-label={titre} tabIndex={0} className="min-h-0 space-y-4 overflow-y-auto outline-none">
        {notesDansLaLangue(i18n.language, notes).map(({ title, items }, i) => (
          <div key={i} className="space-y-2">
            {title && <h3 className="font-semibold">{title}</h3>}
            <ul className="list-disc space-y-1.5 pl-5 text-muted-foreground">
              {items.map((item, j) => (
                <li key={j}>{item}</li>
              ))}
            </ul>
          </div>
        ))}
      </section>
      <Button variant="gradient" className="self-end" data-autofocus onClick={onClose}>
        {t('releaseNotes.continue')}
      </Button>
    </Dialog>
  )
}

/** The notes count as read once they stood on a window that the driver had before him, not in the tray. */
function useLecture(version: string): void {
  useEffect(() => {
    const ecoute = new AbortController()
    const verifier = () => {
      if (document.visibilityState !== 'visible' || !document.hasFocus()) return
      ecoute.abort()
      marquerNoteDeMiseAJourVue(version).catch((erreur) =>
        console.warn('[App] Lecture de la note de version non enregistrée', erreur),
      )
    }
    document.addEventListener('visibilitychange', verifier, { signal: ecoute.signal })
    window.addEventListener('focus', verifier, { signal: ecoute.signal })
    verifier()
    return () => ecoute.abort()
  }, [version])
}
