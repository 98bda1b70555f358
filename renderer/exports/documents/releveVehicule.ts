import { ADRESSES } from '../../../shared/adresses'
import type { ReleveVehicule } from '../../duties/releveVehicule'
import { formaterDateFrais, formaterHeuresExport } from '../formats'
import { libellesReleveVehicule } from '../mots/releveVehicule'
import {
  CHAMPS,
  colonnesServices,
  nommerPlaque,
  notesReleve,
  type OptionsReleveVehicule,
  palette,
} from '../releveVehicule'
import { carteIdentite, construireDocument, enTete, getLogoBase64 } from './document'
import { html } from './html'
import { PDF_COMMON_CSS } from './styles'

/** The driver's hours on one vehicle. */
export async function genererHTMLReleveVehicule(
  releve: ReleveVehicule,
  options: OptionsReleveVehicule,
): Promise<string> {
  const logo = await getLogoBase64()
  const { conducteurNom, periode, lang, heuresDecimales, couleurs } = options
  const mots = libellesReleveVehicule(lang)
  const duree = (minutes: number) => formaterHeuresExport(minutes, heuresDecimales, lang)
  const services = colonnesServices(releve, lang)

  const lignes = releve.jours.map((jour, i) => {
    const service = services?.lignes[i]
    return html`<tr><td>${formaterDateFrais(jour.date, lang)}</td>${CHAMPS.map((champ) => html`<td>${duree(jour[champ])}</td>`)}${
      service && html`<td>${service.debut}</td><td>${service.fin}</td><td>${duree(service.amplitude)}</td>`
    }</tr>
`
  })
  const vide = html`<tr><td class="empty-day" colspan="${services ? 10 : 7}">${services ? mots.videService : mots.vide}</td></tr>`
  return construireDocument({
    lang,
    titre: `${mots.titre} — Velmora`,
    styles: [PDF_COMMON_CSS, STYLES, ...palette(couleurs).map(soulignerColonne), ...(services ? [SERRE] : [])],
    corps: html`<div class="container">
${enTete(logo, mots.titre, periode)}
${carteIdentite([mots.conducteur, conducteurNom], [mots.plaque, nommerPlaque(options)], [mots.periode, periode])}
<table class="heures"><thead><tr><th>${mots.date}</th>${CHAMPS.map((champ) => html`<th>${mots[champ]}</th>`)}${services?.titres.map((titre) => html`<th>${titre}</th>`)}</tr></thead>
<tbody>${lignes.length > 0 ? lignes : vide}</tbody>
<tbody><tr class="totaux"><td>${mots.total}</td>${CHAMPS.map((champ) => html`<td>${duree(releve.totaux[champ])}</td>`)}${services && html`<td></td><td></td><td>${duree(services.total)}</td>`}</tr></tbody></table>
<footer class="footer">Velmora · ${ADRESSES.site}${notesReleve(releve, lang).map((note) => html`<div class="footer-note">${note}</div>`)}</footer>
</div>`,
  })
}

const soulignerColonne = (couleur: string, i: number) =>
  `.heures th:nth-child(${i + 2}) { border-bottom-color: ${couleur}; }`

const STYLES = `
@page { size: A4 landscape; margin: 8mm; }
.info-grid { grid-template-columns: repeat(3, 1fr); }
.heures th { font-size: 10px; text-transform: none; border-bottom: 3px solid var(--brand); }
.heures th:first-child { width: 13%; }
.heures :is(th, td):not(:first-child, .empty-day) { text-align: right; }
.heures .totaux { background: #eaf0fa; }
.heures .totaux td { font-weight: 700; border-top: 2px solid var(--brand); }
`
/** Ten columns in place of seven. */
const SERRE = `
.heures th:first-child { width: 9%; }
.heures :is(th, td) { padding: 6px 4px; }
`
