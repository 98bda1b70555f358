import type { LigneFrais } from '../../store/expenses/modele'
import { formaterDateFrais, formaterEuros } from '../formats'
import { additionnerFrais, libelleFraisExport, montantFraisExport } from '../frais'
import { libellesExport } from '../mots'
import { type Html, html } from './html'

/** The period's expenses, which close a report of a driver who wants them there. */
export function genererHTMLFrais(frais: readonly LigneFrais[] | undefined, lang?: string): Html | null {
  if (!frais) return null
  const mots = libellesExport(lang)
  const total = additionnerFrais(frais.map(montantFraisExport))
  return html`<section class="frais-export">
<h2 class="section-title">${mots.fraisTitre}</h2>
${
  frais.length === 0
    ? html`<p>${mots.fraisAucun}</p>`
    : html`<table><thead><tr><th>${mots.date}</th><th>${mots.frais}</th><th>${mots.zone}</th><th>${mots.quantite}</th><th>${mots.tarif}</th><th>${mots.montant}</th></tr></thead>
<tbody>${frais.map(
        (ligne) => html`<tr><td>${formaterDateFrais(ligne.date, lang)}</td><td>${libelleFraisExport(ligne, lang)}</td>
<td>${ligne.zone === 'national' ? mots.national : mots.international}</td><td>${ligne.quantite}</td>
<td>${formaterEuros(ligne.tarifUnitaireCentimes, lang)}</td><td>${formaterEuros(montantFraisExport(ligne), lang)}</td></tr>`,
      )}</tbody></table>`
}
<p class="total-frais">${mots.totalFrais} : ${formaterEuros(total, lang)}</p>
</section>`
}
