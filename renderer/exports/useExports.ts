import { useSyncExternalStore } from 'react'
import { useTranslation } from 'react-i18next'
import { useDialog } from '../dialogs/DialogProvider'
import type { SaveDialogOptions } from '../dialogs/SaveFileDialog'
import { trackingService } from '../server/usage/trackingService'
import { traduireEchecEcriture } from '../texts/traduireEchec'

/** A report that the driver asks for. */
export interface DemandeExport {
  /** The button that shows the turning wheel. */
  bouton: string
  format: 'excel' | 'pdf'
  categorie: 'timeline' | 'activities'
  /** Looks whether there is anything to export; it raises `RienAExporter` before any question is asked. */
  verifier?: () => void | Promise<void>
  /** Offers the format and any other type of file, unless it names its own. */
  boite: SaveDialogOptions
  produire: () => Promise<Uint8Array>
  /** How a failure reads; by default as that of any request. */
  decrireEchec?: (erreur: unknown) => { title: string; message: string }
}

/** Says to the driver, under the name of the button, why there is no report. */
export class RienAExporter extends Error {
  constructor(
    readonly titre: string,
    message: string,
    readonly type: 'info' | 'error' = 'info',
  ) {
    super(message)
  }
}

/**
 * One export at a time, whichever page it was asked on: the names that the box offers count as free until the file is
 * there, and a second report would take the place of the first.
 */
let enCours: string | null = null
const ecouteurs = new Set<() => void>()

function changerExportEnCours(bouton: string | null): void {
  enCours = bouton
  for (const ecouter of ecouteurs) ecouter()
}

function ecouterExports(ecouter: () => void): () => void {
  ecouteurs.add(ecouter)
  return () => ecouteurs.delete(ecouter)
}

/** The button of the running export, or null. */
export const useExportEnCours = () => useSyncExternalStore(ecouterExports, () => enCours)

/** Runs an action unless another export runs, and holds up all others until it ends. */
export async function exporterSeul(bouton: string, action: () => Promise<void>): Promise<void> {
  if (enCours !== null) return
  changerExportEnCours(bouton)
  try {
    await action()
  } finally {
    changerExportEnCours(null)
  }
}

/** Asks where, has the report made, writes it, and offers to open it. */
export function useExporter() {
  const { t } = useTranslation()
  const { showSaveDialog, showNotification } = useDialog()

  async function exporter({ format, categorie, verifier, boite, produire }: DemandeExport): Promise<void> {
    await verifier?.()
    const filters = [
      { name: t(`desktop.file.${format}`), extensions: [format === 'excel' ? 'xlsx' : 'pdf'] },
      { name: t('desktop.file.all'), extensions: ['*'] },
    ]
    const { filePath } = await showSaveDialog({ filters, ...boite })
    if (!filePath) return
    await hostBridge.writeBinaryFile(filePath, await produire())
    void trackingService.trackExport(format, categorie)
    showNotification({
      type: 'question',
      title: t('pages.home.export.success_title'),
      message: t(format === 'excel' ? 'pages.home.export.success_msg_excel' : 'pages.home.export.success_msg_pdf'),
      buttons: [t('pages.home.export.open'), t('pages.home.export.close')],
      onButtonClick: (rang) => {
        if (rang === 0) hostBridge.openPath(filePath).catch(() => {})
      },
    })
  }

  return (demande: DemandeExport) =>
    exporterSeul(demande.bouton, async () => {
      try {
        await exporter(demande)
      } catch (erreur) {
        if (erreur instanceof RienAExporter) {
          showNotification({ type: erreur.type, title: erreur.titre, message: erreur.message })
          return
        }
        console.error('Export impossible:', erreur)
        const title = t('common.error')
        const echec = demande.decrireEchec?.(erreur)
        showNotification({ type: 'error', title, message: `${title} : ${traduireEchecEcriture(erreur)}`, ...echec })
      }
    })
}
