import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { deuxChiffres } from '../../../shared/deuxChiffres'
import { MINUTE, MINUTES_JOUR } from '../../../shared/fuseaux'
import { joursEntre } from '../../duties/jours'
import { type Mesure, mesurer } from '../../duties/mesures'
import { listerReposEntiers } from '../../duties/reposEntiers'
import { cleDateCivile } from '../../period/periode'
import { ecrireDate, formaterHeure, horloge, minuteDuJour } from '../../texts/dates'
import { couleurAvecOpacite, couleurNature, estSansBorne, type Nature, natureActivite } from '../../timeline/couleurs'
import { formaterDate, formaterHeuresExport } from '../formats'
import { estHorsLecture } from '../joursLus'
import { libellesExport } from '../mots'
import { suffixeTypeActivite } from '../typesActivite'
import { construireDocument, imageLogo } from './document'
import type { DonneesTimeline } from './donneesTimeline'
import { genererHTMLFrais } from './frais'
import { ecrireListe, type Html, html } from './html'
import { TITRE } from './polices'
import { PDF_COMMON_CSS } from './styles'

const COULEUR_AUTRE = '#718096'

/** What a day shows of one record, or of a whole rest. */
interface Barre extends Mesure {
  type: Nature
  minutes: number
}

/** One page a week, one bar of 24 hours a day. */
export async function genererHTMLTimelineSemaine(donnees: DonneesTimeline): Promise<string> {
  const { activites, conducteurNom, numeroCarte, lang, palette, logoBase64, options, affichage } = donnees
  const { heuresDecimales, frais, joursLus, immatriculation } = options
  const mots = libellesExport(lang)
  const date = (jour: Date) => formaterDate(jour, lang)
  const duree = (minutes: number) => formaterHeuresExport(minutes, heuresDecimales, lang)
  const couleur = (nature: Nature) => (nature === 'autre' ? COULEUR_AUTRE : couleurNature(nature, palette))

  /** Most of a week is long rest: it is striped, or the page would be nearly black. */
  const remplissage = (nature: Nature) =>
    nature === 'longRepos'
      ? `repeating-linear-gradient(135deg, ${couleurAvecOpacite(couleur(nature), 0.45)} 0 1px, transparent 1px 5px)`
      : couleur(nature)

  const repos = listerReposEntiers(affichage.toutesActivites ?? activites, activites)
  const natures = new Map(activites.map((activite, i) => [activite, natureActivite(activite, repos[i])]))
  const nature = (activite: ActiviteCarte) => natures.get(activite) ?? natureActivite(activite)
  const parJour = new Map<string, Mesure[]>()
  // In the order of the list: what the driver added by hand comes last, and lies on top.
  for (const mesure of mesurer(activites)) {
    const jour = cleDateCivile(new Date(mesure.debut))
    const duJour = parJour.get(jour)
    if (duJour) duJour.push(mesure)
    else parJour.set(jour, [mesure])
  }

  function barre({ activite, debut: instant, type, minutes }: Barre): Html | null {
    const debut = new Date(instant)
    const depart = minuteDuJour(debut)
    const largeur = ((Math.min(depart + minutes, MINUTES_JOUR) - depart) / MINUTES_JOUR) * 100
    if (!(largeur > 0)) return null
    const nom = type === 'inconnu' ? mots.inconnu : mots[suffixeTypeActivite(activite.Activite) ?? 'autre']
    const heure = formaterHeure(debut)
    const aide = `${nom} ${heure}–${horloge(Math.round(depart + minutes))} (${duree(minutes)})`
    const place = `left:${((depart / MINUTES_JOUR) * 100).toFixed(2)}%;width:${Math.max(largeur, 0.15).toFixed(2)}%`
    return html`<div class="barre${type === 'longRepos' && ' rayee'}" style="${place};background:${remplissage(type)}" title="${aide}">${largeur > 5 && heure}</div>`
  }

  /** On paper a rest is one bar, in however many records the card holds it. */
  function joindre(mesures: readonly Mesure[]): Barre[] {
    const barres: Barre[] = []
    for (const mesure of mesures) {
      const type = nature(mesure.activite)
      const minutes = mesure.activite.DureeMinutes ?? 0
      const avant = barres.at(-1)
      const seSuivent = avant?.type === type && avant.debut + Math.round(avant.minutes * MINUTE) === mesure.debut
      if (seSuivent && estSansBorne(type)) avant.minutes += minutes
      else barres.push({ ...mesure, type, minutes })
    }
    return barres
  }

  function statistiques(mesures: readonly Mesure[]): Html | null {
    const totaux = new Map<Nature, number>()
    for (const { activite } of mesures) {
      const type = nature(activite)
      totaux.set(type, (totaux.get(type) ?? 0) + (activite.DureeMinutes ?? 0))
    }
    const presents = STATISTIQUES.filter(([type]) => (totaux.get(type) ?? 0) > 0)
    if (presents.length === 0) return html`<div class="stats vide">—</div>`
    return html`<div class="stats">${presents.map(
      ([type, mot, encre]) =>
        html`<span style="color:${encre}"><i class="dot" style="background:${couleur(type)}"></i>${duree(totaux.get(type) ?? 0)} ${mots[mot]}</span>`,
    )}</div>`
  }

  const periode = lirePeriode(donnees)
  const dansPeriode = new Set(joursEntre(periode.debut, periode.fin).map(cleDateCivile))
  function ligne(jour: Date): Html {
    const cle = cleDateCivile(jour)
    const mesures = parJour.get(cle) ?? []
    const entete = html`<div class="jour"><b>${ecrireDate(jour, lang, { weekday: 'long' })}</b>${date(jour)}</div>`
    const classe = jour.getDay() % 6 === 0 ? 'ligne fin-de-semaine' : 'ligne'
    // A day that was not asked for, or not read, must not read like a day off.
    if (!dansPeriode.has(cle) || (mesures.length === 0 && estHorsLecture(jour, joursLus)))
      return html`<div class="${classe}">${entete}</div>`
    const contenu = mesures.length > 0 ? joindre(mesures).map(barre) : html`<div class="sans-activite">—</div>`
    return html`<div class="${classe}">${entete}<div><div class="piste">${GRILLE}${contenu}</div>${statistiques(mesures)}</div></div>
`
  }

  const lundis = listerLundis(periode)
  const pages = await ecrireListe(lundis, 8, (lundi) => {
    const jours = [0, 1, 2, 3, 4, 5, 6].map((rang) => decaler(lundi, rang))
    const semaine = `${date(lundi)} → ${date(jours[6]!)}`
    const inconnu = jours.some((jour) =>
      parJour.get(cleDateCivile(jour))?.some(({ activite }) => nature(activite) === 'inconnu'),
    )
    return html`<section class="semaine">
<header class="tete">
<div class="marque">${imageLogo(logoBase64)}<span>Velmora</span></div>
<div class="centre"><b>${conducteurNom}</b><div>${mots.semaine} ${semaine}</div>${immatriculation && html`<div>${mots.plaque} : <b>${immatriculation}</b></div>`}</div>
<div class="droite">${numeroCarte && html`<div>${mots.carte} : <b>${numeroCarte}</b></div>`}<div>${mots.genere} : ${date(new Date())}</div><div>${lundis.indexOf(lundi) + 1} / ${lundis.length}</div></div>
</header>
<div class="regle"><span></span><div>${REGLE}</div></div>
${jours.map(ligne)}
<div class="legend">${LEGENDE.map(([type, mot]) => html`<span class="legend-item"><i class="dot${type === 'longRepos' && ' rayee'}" style="background:${remplissage(type)}"></i>${mots[mot]}</span>`)}${inconnu && html`<span class="legend-item"><i class="dot" style="background:${couleur('inconnu')}"></i>${mots.inconnu}</span>`}</div>
<footer>Velmora — ${conducteurNom}${immatriculation && ` — ${immatriculation}`} — ${semaine}</footer>
</section>`
  })
  const pageFrais =
    frais &&
    html`<section><header class="tete"><div class="marque">${imageLogo(logoBase64)}<span>Velmora</span></div><div class="centre"><b>${conducteurNom}</b></div><div class="droite"></div></header>${genererHTMLFrais(frais, lang)}</section>`
  return construireDocument({
    lang,
    titre: `Velmora — ${conducteurNom}`,
    styles: [PDF_COMMON_CSS, STYLES],
    corps: html`${pages}${pageFrais}`,
  })
}

const STATISTIQUES = [
  ['conduite', 'conduite', '#c53030'],
  ['travail', 'travail', '#2b6cb0'],
  ['repos', 'repos', '#6b46c1'],
  ['disponibilite', 'dispo', '#b7791f'],
] as const

const LEGENDE = [
  ['conduite', 'conduite'],
  ['travail', 'travail'],
  ['disponibilite', 'dispo'],
  ['repos', 'courtRepos'],
  ['longRepos', 'longRepos'],
] as const

const decaler = (date: Date, jours: number) => new Date(date.getFullYear(), date.getMonth(), date.getDate() + jours)

function lirePeriode({ activites, debutPeriode, finPeriode }: DonneesTimeline): { debut: Date; fin: Date } {
  if (debutPeriode && finPeriode) return { debut: debutPeriode, fin: finPeriode }
  let [premier, dernier] = [Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY]
  for (const { debut } of mesurer(activites)) {
    premier = Math.min(premier, debut)
    dernier = Math.max(dernier, debut)
  }
  if (premier > dernier) return { debut: new Date(), fin: decaler(new Date(), 7) }
  return { debut: new Date(premier), fin: decaler(new Date(dernier), 1) }
}

/** The Mondays of the weeks that hold a period. */
function listerLundis({ debut, fin }: { debut: Date; fin: Date }): Date[] {
  const lundis: Date[] = []
  for (let lundi = decaler(debut, -((debut.getDay() + 6) % 7)); lundi < fin; lundi = decaler(lundi, 7)) {
    lundis.push(lundi)
  }
  return lundis
}

const HEURES = Array.from({ length: 25 }, (_, heure) => ({ heure, place: ((heure / 24) * 100).toFixed(3) }))

const classeHeure = (heure: number) => (heure % 12 === 0 ? 'midi' : heure % 6 === 0 ? 'quart' : '')

const GRILLE = HEURES.map(({ heure, place }) => html`<i class="${classeHeure(heure)}" style="left:${place}%"></i>`)

const REGLE = HEURES.map(
  ({ heure, place }) =>
    html`<span class="${heure % 6 === 0 && 'grande'}" style="left:${place}%">${deuxChiffres(heure)}</span>`,
)

const STYLES = `
@page { size: A4 landscape; margin: 6mm; }
.semaine { display: flex; flex-direction: column; height: 196mm; break-after: page; }
.semaine:last-child { break-after: auto; }
.tete { display: grid; grid-template-columns: 1fr 2fr 1fr; align-items: center; padding-bottom: 6px; margin-bottom: 6px; font-size: 10px; border-bottom: 2px solid var(--brand); }
.marque { display: flex; align-items: center; gap: 8px; font-family: ${TITRE}; font-size: 17px; color: var(--brand); }
.tete .logo { width: 28px; height: 28px; }
.centre { text-align: center; }
.centre > b:first-child { font-size: 13px; }
.droite { text-align: right; color: var(--muted); }
.regle, .ligne { display: grid; grid-template-columns: 27mm 1fr; }
.regle > div { position: relative; height: 18px; margin-right: 3mm; }
.regle div span { position: absolute; bottom: 3px; font-size: 8px; color: var(--muted); transform: translateX(-50%); }
.regle div span::after { position: absolute; bottom: -3px; left: 50%; width: 1px; height: 3px; content: ''; background: #9ca3af; }
.regle .grande { font-size: 10px; font-weight: 700; color: var(--ink); }
.regle .grande::after { height: 5px; }
.ligne { flex: 1; align-items: center; border-top: 1px solid var(--line); break-inside: avoid; }
.ligne > div:last-child:not(.jour) { margin-right: 3mm; }
.fin-de-semaine { opacity: 0.65; }
.jour { font-size: 9px; color: var(--muted); }
.jour b { display: block; font-size: 10px; text-transform: uppercase; color: var(--ink); }
.piste { position: relative; height: 10.5mm; overflow: hidden; background: var(--zebra); border: 1px solid #d1d5db; border-radius: 3px; }
.piste > i { position: absolute; top: 0; bottom: 0; width: 1px; background: #e5e7eb; }
.piste > .quart { background: #cbd5e1; }
.piste > .midi { background: #94a3b8; }
.barre { position: absolute; top: 1mm; bottom: 1mm; min-width: 2px; padding-left: 3px; font-size: 8px; font-weight: 600; line-height: 8mm; white-space: nowrap; color: white; }
.rayee { color: var(--ink); border: 1px solid var(--faint); }
.sans-activite { position: relative; width: fit-content; padding: 0 8px; margin: auto; font-size: 13px; line-height: 10mm; color: var(--faint); background: var(--zebra); }
.stats { display: flex; gap: 14px; height: 13px; margin-top: 2px; font-size: 9px; font-weight: 600; }
.stats.vide { color: #d1d5db; }
.semaine .legend { margin-top: 4px; }
.semaine footer { margin-top: 5px; font-size: 8px; text-align: center; color: var(--muted); }
`
