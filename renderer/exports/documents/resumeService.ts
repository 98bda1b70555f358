import type { RecapVueService } from '../../duties/recapVueService'
import { cleDateCivile } from '../../period/periode'
import type { CouleursActivites } from '../../store/parametres'
import { localeAffichage } from '../../texts'
import { couleursActiviteVars } from '../couleurs'
import { formaterDate, formaterEuros, formaterHeuresExport, formaterNombre } from '../formats'
import { additionnerFrais, cumulerFraisParJour } from '../frais'
import { formaterHorairesServiceExcel } from '../horairesService'
import { estHorsLecture } from '../joursLus'
import { libellesExport } from '../mots'
import type { OptionsExport } from '../options'
import { construireDocument, enTete, pied, point } from './document'
import { genererHTMLFrais } from './frais'
import { html } from './html'
import { PDF_COMMON_CSS } from './styles'

const COLONNES = [
  ['totalConduite', 'conduite', 'conduite'],
  ['totalTravail', 'travail', 'travail'],
  ['totalDisponibilite', 'dispo', 'dispo'],
  ['totalTravailPlusConduite', 'tempsService', undefined],
  ['amplitude', 'amplitude', undefined],
  ['totalNuit', 'nuit', undefined],
  ['totalRepos', 'repos', 'repos'],
] as const

/** The duties that end in a period, each with its start, its end and its lengths. */
export function genererHTMLResumeService(
  recap: RecapVueService,
  logo: string,
  conducteurNom?: string,
  periode?: string,
  couleurs?: Partial<CouleursActivites>,
  { lang, heuresDecimales, frais, joursLus, immatriculation }: Partial<OptionsExport> = {},
): string {
  const mots = libellesExport(lang)
  const duree = (minutes: number) => formaterHeuresExport(minutes, heuresDecimales, lang)
  const km = (distance: number) => `${formaterNombre(distance, lang, { maximumFractionDigits: 1 })} km`
  const fraisParJour = frais && cumulerFraisParJour(frais)

  const imprimes: number[] = []
  const lignes = recap.lignes.map((ligne) => {
    const { date, service, distance, donneesDuJour } = ligne
    const jour = cleDateCivile(date)
    const montant = donneesDuJour ? fraisParJour?.get(jour) : undefined
    if (montant !== undefined) imprimes.push(montant)
    const nonLu = !service && !(distance > 0) && estHorsLecture(date, joursLus)
    const durees = service
      ? html`${formaterHorairesServiceExcel(service, date, lang).map((heure) => html`<td>${heure}</td>`)}${COLONNES.map(([champ]) => html`<td>${duree(ligne[champ])}</td>`)}`
      : html`<td class="sans-service" colspan="9">${!nonLu && mots.aucunServiceTermine}</td>`
    return html`<tr data-recap-date="${jour}"><th scope="row">${formaterDate(date, localeAffichage(lang))}</th>${durees}<td>${donneesDuJour && !nonLu && km(distance)}</td>${fraisParJour && html`<td>${montant !== undefined && formaterEuros(montant, lang)}</td>`}</tr>
`
  })

  const titre = `${mots.exportResume} · ${mots.service}`
  return construireDocument({
    lang,
    titre,
    styles: [PDF_COMMON_CSS, couleursActiviteVars(couleurs), STYLES],
    marques: { 'data-resume-mode': 'service' },
    corps: html`<div class="container">
${enTete(logo, titre)}
<p class="identite"><span>${mots.conducteur} <b>${conducteurNom ?? '—'}</b></span><span>${mots.periode} <b>${periode ?? '—'}</b></span>${immatriculation && html`<span>${mots.vehicule} <b>${immatriculation}</b></span>`}</p>
<table class="services-recap"><thead><tr><th>${mots.finDate}</th><th class="horaire">${mots.embauche}</th><th class="horaire">${mots.debauche}</th>${COLONNES.map(([, mot, suffixe]) => html`<th>${point(suffixe)}${mots[mot]}</th>`)}<th>${mots.distance}</th>${fraisParJour && html`<th>${mots.frais}</th>`}</tr></thead>
<tbody>${lignes}
<tr class="total" data-total-services><th colspan="3">${mots.totalServicesFinis}</th>${COLONNES.map(([champ]) => html`<td>${duree(recap.totaux[champ])}</td>`)}<td>${km(recap.totaux.distance)}</td>${fraisParJour && html`<td>${formaterEuros(additionnerFrais(imprimes), lang)}</td>`}</tr></tbody></table>
<p class="note">${mots.noteKm}${fraisParJour && ` ${mots.noteFrais}`}</p>
${genererHTMLFrais(frais, lang)}
${pied(mots.pied)}
</div>`,
  })
}

const STYLES = `
@page { size: A4 landscape; margin: 9mm; }
.identite { display: flex; flex-wrap: wrap; gap: 4px 28px; margin: 0 0 10px; font-size: 11px; color: var(--muted); }
.identite b { color: var(--ink); overflow-wrap: anywhere; }
.services-recap th, .services-recap td { text-align: center; }
.services-recap th { padding: 6px 3px; font-size: 8.5px; }
.services-recap thead th:nth-child(6) { width: 11%; }
.services-recap th .dot { width: 6px; height: 6px; margin-right: 3px; }
.services-recap .horaire { width: 10.5%; }
.services-recap tbody th { padding: 4px 5px; font-size: 10px; text-transform: none; color: var(--brand); border-bottom: 1px solid var(--line); }
.services-recap tbody :is(th, td) { padding-block: 2px; }
.services-recap .sans-service { text-align: left; color: var(--muted); }
.note { margin: 8px 0 0; font-size: 9px; color: var(--muted); }
`
