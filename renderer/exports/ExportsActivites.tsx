import { useTranslation } from 'react-i18next'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { useNavigation } from '../period/NavigationContext'
import { useParametres } from '../settings/ParametresContext'
import { useConducteur } from '../store/ConducteurContext'
import { traduireEchecEcriture } from '../texts/traduireEchec'
import { BoutonExport } from './BoutonExport'
import { nommerPeriode } from './nomsFichiers'
import { RienAExporter, useExporter } from './useExports'

interface ExportsActivitesProps {
  /** All records of the period, whatever the page's filters hide. */
  activites: readonly ActiviteCarte[]
  /** Their history could not be read: that is no reason to tell the driver that he did nothing. */
  enErreur: boolean
  disabled: boolean
}

/** The period's activities as a workbook and as a printed report. */
export function ExportsActivites({ activites, enErreur, disabled }: ExportsActivitesProps) {
  const { t, i18n } = useTranslation()
  const langue = i18n.language
  const navigation = useNavigation()
  const { dateDebut, dateFin } = navigation
  const { conducteurActuel, numeroCarteActuel: carte } = useConducteur()
  const { parametres, couleurs, heureDebutNuit, heureFinNuit, isLoading } = useParametres()
  const exporter = useExporter()

  function exporterActivites(format: 'excel' | 'pdf') {
    const titre = t(`pages.activites.export.${format}`)
    const conducteurNom = conducteurActuel ? `${conducteurActuel.Prenom} ${conducteurActuel.Nom}` : ''
    return exporter({
      bouton: `activites:${format}`,
      format,
      categorie: 'activities',
      verifier() {
        if (enErreur) throw new RienAExporter(titre, t('desktop.loadingActivitiesError'), 'error')
        if (activites.length === 0) throw new RienAExporter(titre, t('pages.activites.export.no_data_msg'))
      },
      boite: {
        title: t(format === 'excel' ? 'pages.home.export.save_excel_title' : 'pages.home.export.save_pdf_title'),
        defaultPath: `Velmora_Activites${nommerPeriode(navigation, langue, 'bornes')}.${format === 'excel' ? 'xlsx' : 'pdf'}`,
      },
      async produire() {
        const [{ formaterPeriode }, { chargerOptionsReleve, chargerOptionsReleveExcel }] = await Promise.all([
          import('./formats'),
          import('./options'),
        ])
        const chargerOptions = format === 'excel' ? chargerOptionsReleveExcel : chargerOptionsReleve
        const options = await chargerOptions(parametres, carte, dateDebut, dateFin, langue)
        const produire =
          format === 'excel'
            ? (await import('./classeurs/activites')).exporterActivitesExcel
            : (await import('./rapports')).exporterActivitesPDF
        const periode = formaterPeriode(dateDebut, dateFin, langue)
        return produire(activites, conducteurNom, periode, couleurs, heureDebutNuit, heureFinNuit, options)
      },
      decrireEchec: (erreur) => ({
        title: t('desktop.error'),
        message: t('desktop.exportError', {
          format: format === 'excel' ? 'Excel' : 'PDF',
          error: traduireEchecEcriture(erreur),
        }),
      }),
    })
  }

  return (
    <div className="flex flex-wrap items-center gap-2">
      {(['excel', 'pdf'] as const).map((format) => (
        <BoutonExport
          key={format}
          bouton={`activites:${format}`}
          format={format}
          texte={t(`pages.activites.export.${format}`)}
          disabled={disabled || isLoading}
          onClick={() => void exporterActivites(format)}
        />
      ))}
    </div>
  )
}
