import { joursEntre } from '../../duties/jours'
import type { RecapVueService } from '../../duties/recapVueService'
import { cleDateCivile } from '../../period/periode'
import type { CouleursActivites } from '../../store/parametres'
import { localeAffichage } from '../../texts'
import { couleursActiviteVars } from '../couleurs'
import { formaterDate, formaterHeuresExport, formaterNombre } from '../formats'
import { estHorsLecture } from '../joursLus'
import { libellesExport } from '../mots'
import type { OptionsExport } from '../options'
import { jourSansActivite, type ResumeJour } from '../resumeParJour'
import { carteIdentite, construireDocument, enTete, getLogoBase64, pied, point } from './document'
import { genererHTMLFrais } from './frais'
import { html } from './html'
import { genererHTMLResumeService } from './resumeService'
import { PDF_COMMON_CSS } from './styles'

/** A period day by day; with a recap, duty by duty. */
export async function genererHTMLResume(
  resumeParJour: readonly ResumeJour[],
  conducteurNom: string,
  periode: string,
  debutPeriode?: Date,
  finPeriode?: Date,
  couleurs?: Partial<CouleursActivites>,
  options: Partial<OptionsExport> = {},
  recapService?: RecapVueService,
): Promise<string> {
  const logo = await getLogoBase64()
  if (recapService) return genererHTMLResumeService(recapService, logo, conducteurNom, periode, couleurs, options)

  const { lang, heuresDecimales, frais, joursLus } = options
  const mots = libellesExport(lang)
  const duree = (minutes: number) => formaterHeuresExport(minutes, heuresDecimales, lang)
  const km = (distance: number) => `${formaterNombre(distance, lang, UNE_DECIMALE)} km`

  const parJour = new Map(resumeParJour.map((jour) => [cleDateCivile(jour.date), jour]))
  const dates =
    debutPeriode && finPeriode ? joursEntre(debutPeriode, finPeriode) : resumeParJour.map(({ date }) => date)
  const jours = dates.map((date) => parJour.get(cleDateCivile(date)) ?? jourSansActivite(date))
  const totaliser = (champ: Exclude<keyof ResumeJour, 'date'>) => jours.reduce((somme, jour) => somme + jour[champ], 0)
  const [conduite, travail, dispo] = [
    totaliser('totalConduite'),
    totaliser('totalTravail'),
    totaliser('totalDisponibilite'),
  ]
  const distanceTotale = km(totaliser('distance'))

  const lignes = jours.map((jour) => {
    const { totalConduite, totalTravail, totalDisponibilite, amplitude, totalNuit, totalRepos, distance } = jour
    const service = totalConduite + totalTravail + totalDisponibilite
    const date = html`<td class="date-column">${formaterDate(jour.date, localeAffichage(lang))}</td>`
    if (!(service + totalRepos + distance > 0)) {
      const vide = estHorsLecture(jour.date, joursLus) ? '' : mots.sansActivite
      return html`<tr>${date}<td class="empty-day" colspan="8">${vide}</td></tr>`
    }
    return html`<tr>${date}<td>${duree(totalConduite)}</td><td>${duree(totalTravail)}</td><td>${duree(totalDisponibilite)}</td><td>${duree(service)}</td><td>${amplitude > 0 && duree(amplitude)}</td><td>${duree(totalNuit)}</td><td>${duree(totalRepos)}</td><td class="distance-column">${km(distance)}</td></tr>
`
  })
  return construireDocument({
    lang,
    titre: `VELMORA - ${mots.exportResume}`,
    styles: [PDF_COMMON_CSS, couleursActiviteVars(couleurs), STYLES],
    corps: html`<div class="container">
${enTete(logo, mots.exportResume, mots.sousTitreResume)}
${carteIdentite(
  [mots.conducteur, conducteurNom || 'N/A'],
  [mots.periode, periode || 'N/A'],
  [mots.nombreLignes, resumeParJour.length],
  [mots.distanceTotale, distanceTotale],
)}
<div class="table-container"><table class="resume-table"><thead><tr><th class="date-column">${mots.date}</th><th>${point('conduite')}${mots.conduite}</th><th>${point('travail')}${mots.travail}</th><th>${point('dispo')}${mots.dispo}</th><th>${mots.tempsService}</th><th>${mots.amplitude}</th><th>${mots.nuit}</th><th>${point('repos')}${mots.repos}</th><th class="distance-column">${mots.distance}</th></tr></thead>
<tbody>${lignes}
<tr class="total"><td>${mots.total}</td><td>${duree(conduite)}</td><td>${duree(travail)}</td><td>${duree(dispo)}</td><td>${duree(conduite + travail + dispo)}</td><td></td><td>${duree(totaliser('totalNuit'))}</td><td>${duree(totaliser('totalRepos'))}</td><td>${distanceTotale}</td></tr></tbody></table></div>
<div class="legend">${(['conduite', 'travail', 'dispo', 'repos'] as const).map((type) => html`<span class="legend-item">${point(type)}${mots[type]}</span>`)}</div>
${genererHTMLFrais(frais, lang)}
${pied(mots.pied)}
</div>`,
  })
}

const UNE_DECIMALE = { minimumFractionDigits: 1, maximumFractionDigits: 1 }

const STYLES = `
@page { size: A4 portrait; margin: 6mm; }
.resume-table th { padding: 6px 3px; font-size: 8px; color: white; }
.resume-table td { padding: 4px 3px; }
.resume-table :is(th, td):first-child { padding-left: 6px; }
.resume-table th:nth-child(4) { width: 13.5%; }
.resume-table th .dot { width: 6px; height: 6px; margin-right: 3px; }
`
