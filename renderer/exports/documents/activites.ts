import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { COUPURE } from '../../../shared/coupure'
import type { CouleursActivites } from '../../store/parametres'
import { localeAffichage } from '../../texts'
import { formaterHeure } from '../../texts/dates'
import { couleursActiviteVars } from '../couleurs'
import { formaterDate, formaterHeuresExport } from '../formats'
import { type LigneActivite, listerActivites } from '../listeActivites'
import { libellesExport } from '../mots'
import type { OptionsExport } from '../options'
import { libelleActiviteExport, obtenirLibelleTypeActivite, suffixeTypeActivite } from '../typesActivite'
import { carteIdentite, construireDocument, enTete, getLogoBase64, pied, point } from './document'
import { genererHTMLFrais } from './frais'
import { ecrireListe, Html, html } from './html'
import { PDF_COMMON_CSS } from './styles'

/** Every record of a period, month by month, with the totals of each kind of activity. */
export async function genererHTMLActivites(
  activites: readonly ActiviteCarte[],
  conducteurNom: string,
  periode: string,
  couleurs?: Partial<CouleursActivites>,
  heureDebutNuit?: number,
  heureFinNuit?: number,
  options?: Partial<OptionsExport>,
): Promise<string> {
  const logo = await getLogoBase64()
  const { lang, heuresDecimales, frais } = options ?? {}
  const mots = libellesExport(lang)
  const langueDates = localeAffichage(lang)
  const duree = (minutes: number) => formaterHeuresExport(minutes, heuresDecimales, lang)
  const date = (valeur: Date | null) => (valeur ? formaterDate(valeur, langueDates) : '-')
  const heure = (valeur: Date | null) => (valeur ? formaterHeure(valeur) : '-')

  const { lignes, totaux, totalNuit } = listerActivites(
    activites,
    obtenirLibelleTypeActivite,
    heureDebutNuit,
    heureFinNuit,
  )
  const types = new Map(
    [...totaux.keys()].map((libelle) => [
      libelle,
      html`${point(suffixeTypeActivite(libelle))}${libelleActiviteExport(libelle, mots)}`,
    ]),
  )
  const ecrireLigne = ({ debut, fin, libelle, minutes, nuit, plaque }: LigneActivite) =>
    html`<tr><td>${date(debut)}</td><td>${heure(debut)}</td><td>${date(fin)}</td><td>${heure(fin)}</td><td>${types.get(libelle)}</td><td>${duree(minutes)}</td><td>${nuit > 0 ? duree(nuit) : '-'}</td><td>${plaque || '-'}</td></tr>
`
  const tableaux: Html[] = []
  for (const mois of separerMois(lignes)) {
    const corps = await ecrireListe(mois, 2000, ecrireLigne)
    if (tableaux.length > 0) tableaux.push(new Html(COUPURE))
    tableaux.push(html`<table><thead><tr><th>${mots.debutDate}</th><th>${mots.debutHeure}</th><th>${mots.finDate}</th><th>${mots.finHeure}</th><th class="type">${mots.type}</th><th>${mots.duree}</th><th>${mots.nuit}</th><th class="plaque">${mots.plaque}</th></tr></thead>
<tbody>${corps}</tbody></table>`)
  }

  const cartes = [...totaux].map(([libelle, minutes]) => {
    const suffixe = suffixeTypeActivite(libelle)
    return html`<div class="stat-card${suffixe && ` is-${suffixe}`}"><div class="stat-label">${libelleActiviteExport(libelle, mots)}</div><div class="stat-value">${duree(minutes)}</div></div>`
  })
  return construireDocument({
    lang,
    titre: `VELMORA - ${mots.exportActivites}`,
    styles: [PDF_COMMON_CSS, couleursActiviteVars(couleurs), STYLES],
    corps: html`<div class="container">
${enTete(logo, mots.exportActivites, mots.sousTitreActivites)}
${carteIdentite(
  [mots.conducteur, conducteurNom || 'N/A'],
  [mots.periode, periode || 'N/A'],
  [mots.nombreActivites, activites.length],
)}
<div class="stats-grid">${cartes}<div class="stat-card"><div class="stat-label">${mots.nuit}</div><div class="stat-value">${duree(totalNuit)}</div></div></div>
<div class="table-container">${tableaux}</div>
${genererHTMLFrais(frais, lang)}
${pied(mots.pied)}
</div>`,
  })
}

/** One list for each month in which something began; a period without records has an empty one. */
function separerMois(lignes: readonly LigneActivite[]): LigneActivite[][] {
  const mois = new Map<number, LigneActivite[]>()
  for (const ligne of lignes) {
    const rang = ligne.debut.getFullYear() * 12 + ligne.debut.getMonth()
    const siennes = mois.get(rang)
    if (siennes) siennes.push(ligne)
    else mois.set(rang, [ligne])
  }
  return mois.size > 0 ? [...mois.values()] : [[]]
}

const STYLES = `
@page { size: A4 portrait; margin: 6mm; }
/* Only paper shows the rows: laid out for a screen first, a year of them takes four seconds longer. */
@media screen { tbody { display: none; } }
table + table { break-before: page; }
td { padding-block: 2px; }
th.type { width: 22%; }
th.plaque { width: 15%; }
`
