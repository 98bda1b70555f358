import { useTranslation } from 'react-i18next'
import type { SaveDialogOptions } from '../dialogs/SaveFileDialog'
import { construireServicesVueService } from '../duties/construireServicesVueService'
import { lireJoursLus } from '../exports/joursLus'
import { nommerPeriode, nommerVehicule } from '../exports/nomsFichiers'
import { type DemandeExport, RienAExporter, useExporter } from '../exports/useExports'
import { useNavigation } from '../period/NavigationContext'
import { cleDateCivile, libellePeriode } from '../period/periode'
import { useParametres } from '../settings/ParametresContext'
import { useConducteur } from '../store/ConducteurContext'
import { vehiculeCorrespondAuFiltre } from '../store/vehicules'
import { localeAffichage } from '../texts'
import type { DonneesAccueil } from './useDonneesAccueil'
import type { VueAccueil } from './useVueAccueil'

/** The page's exports: they say what the page shows. The code of the reports is loaded with the first of them. */
export function useExportsAccueil(donnees: DonneesAccueil, vue: VueAccueil, filtreVehicule: string) {
  const { t, i18n } = useTranslation()
  const langue = i18n.language
  const navigation = useNavigation()
  const { dateDebut, dateFin } = navigation
  const { conducteurActuel, numeroCarteActuel: carte } = useConducteur()
  const { parametres, couleurs, heureDebutNuit, heureFinNuit } = useParametres()
  const exporter = useExporter()
  const { historique, activitesEnErreur } = donnees
  const { activites, enVueService, servicesSelectionnes, releveAffiche, libelleVehicule, obtenirRecapExportService } =
    vue

  const conducteurNom = conducteurActuel ? `${conducteurActuel.Prenom} ${conducteurActuel.Nom}` : ''
  const heuresDecimales = parametres?.exportHeuresDecimales ?? false
  const libelleExportTimeline = t(
    enVueService ? 'pages.home.export.timeline_pdf_service' : 'pages.home.export.timeline_pdf_day',
  )
  const sansDonnees =
    activites.length === 0 && vue.distanceCartePeriode === 0 && !(enVueService && servicesSelectionnes.length > 0)

  /** A history that could not be read is no reason to tell the driver that he did nothing. */
  function exigerHistorique(titre: string): void {
    if (activitesEnErreur) throw new RienAExporter(titre, t('desktop.loadingActivitiesError'), 'error')
  }

  /** Workbook and printed summary count the same, and what the page counts. */
  const donneesResume = () => {
    const services = construireServicesVueService(historique, vue.fuseau)
    return [activites, heureDebutNuit, heureFinNuit, historique, dateDebut, dateFin, services] as const
  }

  const lancer = (demande: Omit<DemandeExport, 'categorie'>) => exporter({ ...demande, categorie: 'timeline' })

  function handleExporterExcel() {
    if (filtreVehicule) return handleExporterVehicule('excel')
    const titre = t('pages.home.export.excel')
    const chargerOptions = async () => {
      const { chargerOptionsReleveExcel } = await import('../exports/options')
      const options = await chargerOptionsReleveExcel(parametres, carte, dateDebut, dateFin, langue)
      // A month without a single activity may still have its expenses.
      if (sansDonnees && !(options.moisComplet && options.frais?.length)) {
        throw new RienAExporter(titre, t('pages.home.export.no_activity_msg'))
      }
      return options
    }
    return lancer({
      bouton: 'accueil:excel',
      format: 'excel',
      async verifier() {
        exigerHistorique(titre)
        if (sansDonnees) await chargerOptions()
      },
      boite: {
        title: t('pages.home.export.save_excel_title'),
        defaultPath: `Velmora_Resume${nommerPeriode(navigation, langue, 'bornes')}.xlsx`,
      },
      async produire() {
        const [{ exporterResumeExcel }, { calculerResumeParJour }, { formaterPeriode }] = await Promise.all([
          import('../exports/classeurs/resume'),
          import('../exports/resumeParJour'),
          import('../exports/formats'),
        ])
        const options = { ...(await chargerOptions()), joursLus: lireJoursLus(historique) }
        const recap = obtenirRecapExportService()
        const jours = recap ? [] : calculerResumeParJour(...donneesResume())
        const periode = formaterPeriode(dateDebut, dateFin, langue)
        return exporterResumeExcel(jours, conducteurNom, periode, dateDebut, dateFin, couleurs, options, recap)
      },
    })
  }

  function handleExporterPDF() {
    if (filtreVehicule) return handleExporterVehicule('pdf')
    const titre = t('pages.home.export.pdf')
    return lancer({
      bouton: 'accueil:pdf',
      format: 'pdf',
      verifier() {
        exigerHistorique(titre)
        if (sansDonnees) throw new RienAExporter(titre, t('pages.home.export.no_activity_msg'))
      },
      boite: {
        title: t('pages.home.export.save_pdf_title'),
        defaultPath: `Velmora_Resume${nommerPeriode(navigation, langue, 'rien')}.pdf`,
      },
      async produire() {
        const [{ exporterResumePDF }, { chargerOptionsReleve }, { calculerResumeParJour }, { formaterPeriode }] =
          await Promise.all([
            import('../exports/rapports'),
            import('../exports/options'),
            import('../exports/resumeParJour'),
            import('../exports/formats'),
          ])
        const options = {
          ...(await chargerOptionsReleve(parametres, carte, dateDebut, dateFin, langue)),
          joursLus: lireJoursLus(historique),
        }
        const recap = obtenirRecapExportService()
        const jours = recap ? [] : calculerResumeParJour(...donneesResume())
        const periode = formaterPeriode(dateDebut, dateFin, langue)
        return exporterResumePDF(jours, conducteurNom, periode, dateDebut, dateFin, couleurs, options, recap)
      },
    })
  }

  function handleExporterTimelinePDF() {
    const dessinees = filtreVehicule ? vue.activitesAffichees : activites
    const nom = `Velmora_Timeline_${enVueService ? 'Service' : 'Jour'}${nommerPeriode(navigation, langue, 'debut')}`
    const immatriculation = filtreVehicule ? libelleVehicule : undefined
    return lancer({
      bouton: 'accueil:timeline',
      format: 'pdf',
      verifier() {
        exigerHistorique(libelleExportTimeline)
        if ((enVueService ? servicesSelectionnes : dessinees).length > 0) return
        const message = t(enVueService ? 'pages.timeline.no_service' : 'pages.home.export.no_activity_msg')
        throw new RienAExporter(libelleExportTimeline, message)
      },
      boite: {
        title: t(
          enVueService
            ? 'pages.home.export.save_timeline_pdf_service_title'
            : 'pages.home.export.save_timeline_pdf_day_title',
        ),
        defaultPath: `${nom}${filtreVehicule && `_${nommerVehicule(filtreVehicule, libelleVehicule)}`}.pdf`,
      },
      async produire() {
        const [{ exporterTimelinePDF }, { chargerOptionsReleve }] = await Promise.all([
          import('../exports/rapports'),
          import('../exports/options'),
        ])
        const options = {
          ...(immatriculation
            ? { heuresDecimales, immatriculation }
            : await chargerOptionsReleve(parametres, carte, dateDebut, dateFin, langue)),
          joursLus: lireJoursLus(historique),
        }
        const numero = conducteurActuel?.NumeroCarteConduite ?? carte
        return exporterTimelinePDF(dessinees, conducteurNom, numero, dateDebut, dateFin, langue, couleurs, options, {
          modeAffichage: enVueService ? 'service' : 'jour',
          servicesSelectionnes: enVueService ? servicesSelectionnes : undefined,
          recapService: obtenirRecapExportService(),
          fuseau: vue.fuseau,
          toutesActivites: historique,
          vueJour: navigation.modeVue === 'Jour',
          filtreActivite: filtreVehicule
            ? (activite) => vehiculeCorrespondAuFiltre(activite, filtreVehicule)
            : undefined,
          immatriculation,
        })
      },
    })
  }

  function handleExporterVehicule(format: 'excel' | 'pdf') {
    const titre = t(`pages.home.export.${format}`)
    const extension = format === 'excel' ? 'xlsx' : 'pdf'
    const type = extension.toUpperCase()
    const jours = [dateDebut, new Date(dateFin.getTime() - 1)].map(cleDateCivile).join('_')
    const boite: SaveDialogOptions = {
      title: `${t('pages.home.vehicle_filter.summary', { vehicle: libelleVehicule })} — ${type}`,
      defaultPath: `Velmora_Heures_${nommerVehicule(filtreVehicule, libelleVehicule)}_${jours}.${extension}`,
      filters: [{ name: type, extensions: [extension] }],
    }
    return lancer({
      bouton: `accueil:${format}`,
      format,
      verifier() {
        exigerHistorique(titre)
        const vide = releveAffiche?.activites.length === 0 && !(enVueService && servicesSelectionnes.length > 0)
        if (!releveAffiche || vide) throw new RienAExporter(titre, t('pages.home.vehicle_filter.no_activity'))
      },
      boite,
      async produire() {
        const contexte = {
          conducteurNom,
          immatriculation: libelleVehicule,
          periode: libellePeriode(navigation, localeAffichage(langue), t('common.date.from'), t('common.date.to')),
          lang: langue,
          heuresDecimales,
          couleurs,
        }
        if (format === 'pdf') {
          return (await import('../exports/rapports')).exporterReleveVehiculePDF(releveAffiche!, contexte)
        }
        const { exporterReleveVehiculeExcel } = await import('../exports/classeurs/releveVehicule')
        return exporterReleveVehiculeExcel(releveAffiche!, contexte)
      },
    })
  }

  return { libelleExportTimeline, handleExporterExcel, handleExporterPDF, handleExporterTimelinePDF }
}
