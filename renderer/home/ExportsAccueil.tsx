import { useTranslation } from 'react-i18next'
import { BoutonExport } from '../exports/BoutonExport'
import type { DonneesAccueil } from './useDonneesAccueil'
import { useExportsAccueil } from './useExportsAccueil'
import type { VueAccueil } from './useVueAccueil'

interface ExportsAccueilProps {
  donnees: DonneesAccueil
  vue: VueAccueil
  filtreVehicule: string
  disabled: boolean
}

/** The page's three reports; with a vehicle filter, the first two are the hours on that vehicle. */
export function ExportsAccueil({ donnees, vue, filtreVehicule, disabled }: ExportsAccueilProps) {
  const { t } = useTranslation()
  const actions = useExportsAccueil(donnees, vue, filtreVehicule)
  return (
    <div className="flex flex-wrap items-center gap-2">
      <BoutonExport
        bouton="accueil:excel"
        format="excel"
        texte={t('pages.home.export.excel')}
        disabled={disabled}
        onClick={actions.handleExporterExcel}
      />
      <BoutonExport
        bouton="accueil:pdf"
        format="pdf"
        texte={t('pages.home.export.pdf')}
        disabled={disabled}
        onClick={actions.handleExporterPDF}
      />
      <BoutonExport
        bouton="accueil:timeline"
        format="pdf"
        texte={actions.libelleExportTimeline}
        disabled={disabled}
        onClick={actions.handleExporterTimelinePDF}
      />
    </div>
  )
}
