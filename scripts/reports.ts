/**
 * Writes every kind of report of a driver into a folder, without the window, to look at them:
 * npm run reports -- DATA REPORTS [DAY] [LANGUAGE …]; DAY is one of the month and the week shown.
 */
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { Printer } from '../main/desktop/chromium/print'
import { readFacts } from '../main/desktop/linux/facts'
import { chargerAnalyseReglementaire } from '../renderer/analysis/service'
import {
  construireServicesVueService,
  servicesFinissantDansPeriode,
} from '../renderer/duties/construireServicesVueService'
import { preparerActivitesPourFiltreVehicule } from '../renderer/duties/fragments'
import { bornesPeriode } from '../renderer/duties/jours'
import { preparerRecapVueService } from '../renderer/duties/recapVueService'
import { calculerReleveVehicule, preparerReleveVehiculeService } from '../renderer/duties/releveVehicule'
import { exporterActivitesExcel } from '../renderer/exports/classeurs/activites'
import { exporterReleveVehiculeExcel } from '../renderer/exports/classeurs/releveVehicule'
import { exporterResumeExcel } from '../renderer/exports/classeurs/resume'
import { formaterPeriode } from '../renderer/exports/formats'
import { lireJoursLus } from '../renderer/exports/joursLus'
import { chargerOptionsReleve, chargerOptionsReleveExcel } from '../renderer/exports/options'
import {
  exporterActivitesPDF,
  exporterRapportInfractionsPDF,
  exporterReleveVehiculePDF,
  exporterResumePDF,
  exporterTimelinePDF,
} from '../renderer/exports/rapports'
import { calculerResumeParJour } from '../renderer/exports/resumeParJour'
import { chargerConducteurs } from '../renderer/store/conducteurs'
import { filtrerActivitesParPeriode } from '../renderer/store/dateHeure'
import { chargerHistoriqueCorrige } from '../renderer/store/historiqueCorrige'
import { COULEURS_PAR_DEFAUT } from '../renderer/store/parametres'
import { minuitDuJour } from '../renderer/texts/dates'
import { creerHostBridgeDirect } from '../test/hostBridgeDirect'

const [, , donnees = '', rapports = 'out/reports', jour = '2026-05-20', ...langues] = process.argv
const FUSEAU = 'Europe/Paris'

const temporaire = await mkdtemp(join(tmpdir(), 'velmora-reports-'))
const imprimante = new Printer({ ...readFacts(process.env), temporary: temporaire })
globalThis.hostBridge = {
  ...creerHostBridgeDirect(resolve(donnees)).hostBridge,
  generatePdfFromHtml: (html: string, options?: { landscape?: boolean }) =>
    imprimante.print(html, { landscape: options?.landscape === true }),
}
Object.assign(globalThis, { window: new EventTarget() })

const [fiche] = await chargerConducteurs()
if (!fiche) throw new Error(`No driver in ${donnees}`)
const carte = fiche.NumeroCarteConduite
const historique = await chargerHistoriqueCorrige(carte)
const joursLus = lireJoursLus(historique)
const services = construireServicesVueService(historique, FUSEAU)
const nom = `${fiche.Prenom} ${fiche.Nom}`
const couleurs = COULEURS_PAR_DEFAUT
await mkdir(rapports, { recursive: true })

const date = minuitDuJour(jour)
const [annee, mois, quantieme] = [date.getFullYear(), date.getMonth(), date.getDate()]
const lundi = quantieme - ((date.getDay() + 6) % 7)
const PERIODES = {
  day: [new Date(annee, mois, quantieme), new Date(annee, mois, quantieme + 1)],
  week: [new Date(annee, mois, lundi), new Date(annee, mois, lundi + 7)],
  month: [new Date(annee, mois, 1), new Date(annee, mois + 1, 1)],
  year: [new Date(annee, 0, 1), new Date(annee + 1, 0, 1)],
} as const

for (const lang of langues.length > 0 ? langues : ['fr']) {
  for (const [periode, [debut, fin]] of Object.entries(PERIODES)) {
    const ecrire = async (rapport: string, octets: Promise<Uint8Array>) => {
      const depart = performance.now()
      const contenu = await octets
      await writeFile(join(rapports, `${lang}-${periode}-${rapport}`), contenu)
      console.log(
        `${lang} ${periode} ${rapport}`.padEnd(36),
        `${Math.round(performance.now() - depart)} ms`,
        `${Math.round(contenu.length / 1000)} kB`,
      )
    }
    const frais = { exportInclureFrais: periode === 'month' }
    const options = { ...(await chargerOptionsReleve(frais, carte, debut, fin, lang)), joursLus }
    const optionsExcel = { ...(await chargerOptionsReleveExcel(frais, carte, debut, fin, lang)), joursLus }
    const texte = formaterPeriode(debut, fin, lang)
    const activites = filtrerActivitesParPeriode(historique, debut, fin)
    const jours = calculerResumeParJour(activites, 21, 6, historique, debut, fin, services)
    await ecrire('activities.xlsx', exporterActivitesExcel(activites, nom, texte, couleurs, 21, 6, optionsExcel))
    await ecrire('activities.pdf', exporterActivitesPDF(activites, nom, texte, couleurs, 21, 6, options))
    await ecrire('summary.xlsx', exporterResumeExcel(jours, nom, texte, debut, fin, couleurs, optionsExcel))
    await ecrire('summary.pdf', exporterResumePDF(jours, nom, texte, debut, fin, couleurs, options))
    await ecrire(
      'timeline.pdf',
      exporterTimelinePDF(activites, nom, carte, debut, fin, lang, couleurs, options, { toutesActivites: historique }),
    )
    if (periode === 'year') continue

    const recap = preparerRecapVueService(services, historique, debut, fin, FUSEAU, 21, 6)
    const bornes = bornesPeriode(debut, fin, FUSEAU)
    const affichage = {
      modeAffichage: 'service',
      servicesSelectionnes: services.filter((service) => service.debut < bornes.fin && service.fin >= bornes.debut),
      recapService: recap,
      fuseau: FUSEAU,
    } as const
    await ecrire('duties.xlsx', exporterResumeExcel([], nom, texte, debut, fin, couleurs, optionsExcel, recap))
    await ecrire('duties.pdf', exporterResumePDF([], nom, texte, debut, fin, couleurs, options, recap))
    await ecrire(
      'duties-timeline.pdf',
      exporterTimelinePDF(activites, nom, carte, debut, fin, lang, couleurs, options, affichage),
    )

    const immatriculation = activites.find(({ Vehicule }) => Vehicule?.Immatriculation)?.Vehicule?.Immatriculation ?? ''
    const contexte = { conducteurNom: nom, immatriculation, periode: texte, lang, heuresDecimales: false, couleurs }
    const fragments = preparerActivitesPourFiltreVehicule(historique, bornes.debut, bornes.fin, FUSEAU)
    const duJour = calculerReleveVehicule(fragments, immatriculation)
    const finissant = servicesFinissantDansPeriode(services, debut, fin, FUSEAU)
    const parService = preparerReleveVehiculeService(finissant, immatriculation, FUSEAU)
    if (periode === 'month') {
      const analyse = await chargerAnalyseReglementaire(carte)
      await ecrire('infractions.pdf', exporterRapportInfractionsPDF(fiche, analyse, annee, mois, lang))
    }
    await ecrire('vehicle.xlsx', exporterReleveVehiculeExcel(parService, contexte))
    await ecrire('vehicle.pdf', exporterReleveVehiculePDF(parService, contexte))
    await ecrire('vehicle-days.pdf', exporterReleveVehiculePDF(duJour, contexte))
    await ecrire('vehicle-days.xlsx', exporterReleveVehiculeExcel(duJour, contexte))
  }
}
await imprimante.close()
await rm(temporaire, { recursive: true, force: true })
process.exit()
