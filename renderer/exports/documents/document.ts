import { langueInterface, langueSupportee } from '../../texts'
import { echapperHtml, Html, html } from './html'

interface Document {
  lang?: string
  /** A PDF reader shows it above the report. */
  titre: string
  /** Style sheets, the report's own last. */
  styles: readonly string[]
  corps: Html
  /** Machine-readable marks on the body, such as `data-resume-mode`. */
  marques?: Record<string, string | number>
}

/** Whatever a document holds, it runs no script and loads nothing: all that it shows is inside it. */
const INTERDITS = "default-src 'none'; style-src 'unsafe-inline'; img-src data:; font-src data:"

export function construireDocument({ lang, titre, styles, corps, marques = {} }: Document): string {
  const attributs = Object.entries(marques).map(([nom, valeur]) => ` ${nom}="${echapperHtml(String(valeur))}"`)
  return html`<!doctype html>
<html lang="${langueInterface(langueSupportee(lang))}">
<head>
<meta charset="UTF-8">
<meta http-equiv="Content-Security-Policy" content="${INTERDITS}">
<title>${titre}</title>
<style>${new Html(styles.join('\n'))}</style>
</head>
<body${new Html(attributs.join(''))}>${corps}</body>
</html>`.texte
}

/** The program's icon as a data address; empty when there is none, and the report does without. */
export async function getLogoBase64(): Promise<string> {
  if (!globalThis.hostBridge?.getIconBase64) {
    console.warn('getIconBase64 non disponible')
    return ''
  }
  try {
    return await hostBridge.getIconBase64()
  } catch (erreur) {
    console.error("Erreur lors du chargement de l'icône:", erreur)
    return ''
  }
}

export const imageLogo = (logo: string) => (logo ? html`<img class="logo" src="${logo}" alt="Velmora">` : null)

/** The head of a report: whose program, which report. */
export const enTete = (logo: string, titre: string, sousTitre?: string) => html`<header class="header">
<div class="header-brand">${imageLogo(logo)}<span class="header-brand-name">VELMORA</span></div>
<div class="header-title"><h1>${titre}</h1>${sousTitre && html`<div class="subtitle">${sousTitre}</div>`}</div>
</header>`

/** The card below the head: labels above their values. */
export const carteIdentite = (...infos: readonly (readonly [label: string, valeur: string | number])[]) =>
  html`<section class="info-section"><div class="info-grid">${infos.map(
    ([label, valeur]) =>
      html`<div class="info-item"><div class="info-label">${label}</div><div class="info-value">${valeur}</div></div>`,
  )}</div></section>`

export const pied = (texte: string, note?: string) =>
  html`<footer class="footer">${texte}${note && html`<div class="footer-note">${note}</div>`}</footer>`

/** The coloured disc before the name of an activity. */
export const point = (suffixe: string | undefined) => (suffixe ? html`<span class="dot dot-${suffixe}"></span>` : null)
