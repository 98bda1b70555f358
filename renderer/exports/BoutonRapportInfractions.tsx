import { useTranslation } from 'react-i18next'
import type { FicheConducteur } from '../../shared/conducteurs'
import { deuxChiffres } from '../../shared/deuxChiffres'
import type { AnalyseReglementaire } from '../analysis/service'
import { useDialog } from '../dialogs/DialogProvider'
import { BoutonExport } from './BoutonExport'
import { exporterSeul, useExportEnCours } from './useExports'

interface BoutonRapportInfractionsProps {
  conducteur: FicheConducteur | null
  /** Null while there is nothing to rely on. */
  analyse: AnalyseReglementaire | null
  /** Any day of the month shown. */
  mois: Date
  /** Whether the month has a record: of one that was never read, nobody can say that it is free of infractions. */
  moisLu: boolean
}

const BOUTON = 'infractions:rapport'

/** Prints the infractions of the month shown. */
export function BoutonRapportInfractions({ conducteur, analyse, mois, moisLu }: BoutonRapportInfractionsProps) {
  const { t, i18n } = useTranslation()
  const { showSaveDialog, showNotification } = useDialog()
  const enCours = useExportEnCours() === BOUTON
  const title = t('monthlyInfractionReport.title')
  const utilisable =
    moisLu && analyse && analyse.etat !== 'sans_donnees' && analyse.conducteur === conducteur?.NumeroCarteConduite

  async function exporterRapport() {
    if (!conducteur || !analyse) return
    const [annee, numeroMois, langue] = [mois.getFullYear(), mois.getMonth(), i18n.language]
    try {
      const { filePath } = await showSaveDialog({
        title,
        defaultPath: `Velmora_Infractions_${conducteur.NumeroCarteConduite}_${annee}-${deuxChiffres(numeroMois + 1)}.pdf`,
        filters: [{ name: 'PDF', extensions: ['pdf'] }],
      })
      if (!filePath) return
      const { exporterRapportInfractionsPDF } = await import('./rapports')
      const octets = await exporterRapportInfractionsPDF(conducteur, analyse, annee, numeroMois, langue)
      if (!(await hostBridge.writeBinaryFile(filePath, octets))) throw new Error('PDF non enregistré')
      showNotification({ type: 'success', title, message: t('monthlyInfractionReport.saved') })
    } catch (erreur) {
      console.error('Export du rapport mensuel :', erreur)
      showNotification({ type: 'error', title, message: t('monthlyInfractionReport.error') })
    }
  }

  return (
    <BoutonExport
      bouton={BOUTON}
      format="pdf"
      texte={enCours ? t('monthlyInfractionReport.exporting') : title}
      disabled={!utilisable}
      onClick={() => void exporterSeul(BOUTON, exporterRapport)}
    />
  )
}
