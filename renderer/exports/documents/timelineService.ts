import { fuseauValide, instant, locale, MINUTE, MINUTES_JOUR } from '../../../shared/fuseaux'
import { calculerPlageServicesTimeline, minutesDansServiceTimeline } from '../../duties/axeServices'
import { construireServicesTimeline, selectionnerServicesTimeline } from '../../duties/construireServicesTimeline'
import type { Service } from '../../duties/service'
import { cleDateCivile } from '../../period/periode'
import { obtenirDateHeure } from '../../store/dateHeure'
import type { CouleursActivites } from '../../store/parametres'
import { ecrireDate, formaterHeure, horloge } from '../../texts/dates'
import { majuscule } from '../../texts/nommerMois'
import { couleurNature, type Nature, natureActivite } from '../../timeline/couleurs'
import { couleurTexteBarre } from '../couleurs'
import { dernierInstant, formaterDate, formaterHeuresExport, formaterNombre } from '../formats'
import { libellesExport } from '../mots'
import { construireDocument, imageLogo } from './document'
import type { DonneesTimeline } from './donneesTimeline'
import { genererHTMLFrais } from './frais'
import { type Html, html } from './html'
import { PDF_COMMON_CSS } from './styles'

/** In the order of legend and sums. */
const TYPES = ['conduite', 'travail', 'repos', 'dispo', 'inconnu'] as const
type Type = (typeof TYPES)[number]

const TYPE_PAR_NATURE: Record<Nature, Type> = {
  conduite: 'conduite',
  travail: 'travail',
  repos: 'repos',
  longRepos: 'repos',
  disponibilite: 'dispo',
  inconnu: 'inconnu',
  autre: 'inconnu',
}

const couleurType = (type: Type, palette: CouleursActivites) =>
  couleurNature(type === 'dispo' ? 'disponibilite' : type, palette)

/** One row a duty, all on the same axis, which may run past midnight. */
export function genererHTMLTimelineService(donnees: DonneesTimeline): string {
  const { conducteurNom, numeroCarte, lang, palette, logoBase64, options, affichage } = donnees
  const { recapService: recap, servicesSelectionnes, immatriculation } = affichage
  const mots = libellesExport(lang)
  const { debut, fin, services } = choisirServices(donnees)

  const zoneVoulue = affichage.fuseau ?? services[0]?.fuseau
  const timeZone = fuseauValide(zoneVoulue) ? zoneVoulue : undefined
  const dateComplete = (date: Date) =>
    ecrireDate(date, lang, { timeZone, day: '2-digit', month: '2-digit', year: 'numeric' })
  const dateCourte = (date: Date) => ecrireDate(date, lang, { timeZone, day: '2-digit', month: '2-digit' })
  const jourSemaine = (date: Date) => majuscule(ecrireDate(date, lang, { timeZone, weekday: 'short' }))
  const heure = (date: Date) => formaterHeure(date, timeZone)
  const duree = (minutes: number) => {
    // The page counts whole minutes of duties, and so does its report.
    const ecrites = servicesSelectionnes ? Math.floor(Math.round(minutes * MINUTE) / MINUTE) : minutes
    return formaterHeuresExport(ecrites, options.heuresDecimales, lang)
  }

  const axe = calculerPlageServicesTimeline(services) ?? { debutMinutes: 0, finMinutes: MINUTES_JOUR }
  const longueur = axe.finMinutes - axe.debutMinutes
  const placer = (minutes: number) => ((minutes - axe.debutMinutes) / longueur) * 100
  const pourcent = (valeur: number) => `${valeur.toFixed(4)}%`
  const minuits: number[] = []
  for (
    let m = (Math.floor(axe.debutMinutes / MINUTES_JOUR) + 1) * MINUTES_JOUR;
    m <= axe.finMinutes;
    m += MINUTES_JOUR
  ) {
    minuits.push(m)
  }
  const graduations = graduer(axe.debutMinutes, axe.finMinutes)
  const grille = [
    ...graduations.map((m) => html`<i style="left:${pourcent(placer(m))}"></i>`),
    ...minuits.map(
      (m) =>
        html`<div class="minuit${m === axe.finMinutes && ' au-bout'}" data-midnight="${m}" style="left:${pourcent(placer(m))}"><b>00:00</b><span>${mots.jourSuivant}${m / MINUTES_JOUR}</span></div>`,
    ),
  ]
  const regle = html`<div class="regle"><span></span><div>${graduations
    .filter((m) => !minuits.some((minuit) => Math.abs(placer(m) - placer(minuit)) < 5))
    .map((m) => {
      const ancre = m === axe.debutMinutes ? 'premiere' : m === axe.finMinutes ? 'derniere' : ''
      return html`<span class="${ancre}" style="left:${pourcent(placer(m))}">${horloge(m)}</span>`
    })}</div></div>`

  const comptes = recap && new Set(recap.lignes.map(({ service }) => service?.id))
  const premierJour = cleDateCivile(debut)

  function ligneService(service: Service): Html {
    const { id, fuseau } = service
    const sommes = new Map<Type, number>()
    const barres = service.activites.map((activite) => {
      const de = fuseau ? new Date(instant(activite, fuseau)) : obtenirDateHeure(activite)
      const a = service.finsActivites.get(activite)
      if (!a || !(a > de)) return null
      const type = TYPE_PAR_NATURE[natureActivite(activite, 0)]
      const minutes = (+a - +de) / MINUTE
      sommes.set(type, (sommes.get(type) ?? 0) + minutes)
      const [gauche = 0, droite = 0] = [de, a]
        .map((date) => placer(minutesDansServiceTimeline(date, service)))
        .sort((x, y) => x - y)
      const largeur = Math.max(droite - gauche, 0.15)
      const couleur = couleurType(type, palette)
      const aide = `${mots[type]} ${dateComplete(de)} ${heure(de)} - ${dateComplete(a)} ${heure(a)} (${duree(minutes)})`
      const style = `left:${pourcent(gauche)};width:${pourcent(largeur)};background:${couleur};color:${couleurTexteBarre(couleur)}`
      return html`<div class="barre" data-duration="${minutes}" style="${style}" title="${aide}">${largeur > 8 && html`<b>${heure(de)}</b>`}${largeur > 7 && html`<small>${dateCourte(de)}</small>`}</div>`
    })

    const unJour = dateComplete(service.debut) === dateComplete(service.fin)
    const bornes = unJour ? [service.debut] : [service.debut, service.fin]
    const horsTotal = comptes && !comptes.has(id)
    const commenceAvant = fuseau ? locale(+service.debut, fuseau).slice(0, 10) < premierJour : service.debut < debut
    const note = horsTotal
      ? html`<strong>${mots.serviceHorsTotal}</strong>`
      : commenceAvant && html`<em>${mots.precedent}</em>`
    const somme = (...types: Type[]) => types.reduce((total, type) => total + (sommes.get(type) ?? 0), 0)
    return html`<div class="ligne" data-timeline-service="${id}" data-service-start="${service.debut.toISOString()}" data-service-end="${service.fin.toISOString()}"${horsTotal && html` data-hors-total`}>
<div class="jour"><b>${bornes.map(jourSemaine).join(' → ')}</b><div>${bornes.map(dateComplete).join(' → ')}</div><b>${heure(service.debut)} → ${heure(service.fin)}</b>${note}</div>
<div><div class="piste">${barres}${grille}</div>
<div class="sommes">${TYPES.filter((type) => somme(type) > 0).map((type) => html`<span><i class="dot" style="background:${couleurType(type, palette)}"></i>${duree(somme(type))} ${mots[type]}</span>`)}<b>${mots.tempsService} ${duree(somme('conduite', 'travail', 'dispo'))} · ${mots.amplitude} ${duree((+service.fin - +service.debut) / MINUTE)}</b></div></div></div>
`
  }

  const lignesParPage = recap ? 6 : 7
  const nombrePages = Math.max(1, Math.ceil(services.length / lignesParPage))
  const periode = `${formaterDate(debut, lang)} → ${formaterDate(dernierInstant(fin), lang)}`
  const tete = (page?: string) => html`<header class="tete">
<div class="marque">${imageLogo(logoBase64)}<span>Velmora</span></div>
<div class="centre"><h1>${mots.timelineService}</h1><b>${conducteurNom}</b><div>${periode}</div></div>
<div class="droite">${numeroCarte && html`<div>${mots.carte} : <b>${numeroCarte}</b></div>`}${immatriculation && html`<div>${mots.vehicule} : <b>${immatriculation}</b></div>`}<div>${mots.genere} : ${dateComplete(new Date())}</div>${page && html`<div>${page}</div>`}</div>
</header>`
  const legende = html`<div class="legend">${TYPES.map((type) => html`<span class="legend-item"><i class="dot" style="background:${couleurType(type, palette)}"></i>${mots[type]}</span>`)}<span class="legend-item"><i class="dot hachures"></i>${mots.intervalles}</span></div>`

  function totaux(): Html | null {
    if (!recap) return null
    const { distance, ...durees } = recap.totaux
    const sansDistance = immatriculation || affichage.filtreActivite || options.immatriculation
    return html`<div class="totaux"><h2>${mots.totalServicesFinis}</h2>${TOTAUX.map(([mot, champ]) => html`<span>${mots[mot]} <b>${duree(durees[champ])}</b></span>`)}${
      !sansDistance &&
      html`<span>${mots.distanceCarte} <b>${formaterNombre(distance, lang, { maximumFractionDigits: 1 })} km</b></span>`
    }</div>`
  }

  const pages = Array.from({ length: nombrePages }, (_, i) => {
    const numero = `${mots.page} ${i + 1} / ${nombrePages}`
    const lignes = services.slice(i * lignesParPage, (i + 1) * lignesParPage).map(ligneService)
    return html`<section class="page" data-service-page="${i + 1}">
${tete(numero)}
${regle}
<div class="lignes">${lignes.length > 0 ? lignes : html`<p class="aucun">${mots.aucunService}</p>`}</div>
${i === nombrePages - 1 && totaux()}
${legende}
<footer>Velmora - ${conducteurNom}${immatriculation && ` - ${mots.vehicule} ${immatriculation}`} - ${periode} - ${numero}</footer>
</section>`
  })
  const { frais } = options
  return construireDocument({
    lang,
    titre: mots.timelineService,
    styles: [PDF_COMMON_CSS, STYLES],
    marques: {
      'data-timeline-mode': 'service',
      'data-axis-start': axe.debutMinutes,
      'data-axis-end': axe.finMinutes,
    },
    corps: html`${pages}${frais && html`<section>${tete()}${genererHTMLFrais(frais, lang)}</section>`}`,
  })
}

const TOTAUX = [
  ['conduite', 'totalConduite'],
  ['travail', 'totalTravail'],
  ['dispo', 'totalDisponibilite'],
  ['tempsService', 'totalTravailPlusConduite'],
  ['amplitude', 'amplitude'],
  ['nuit', 'totalNuit'],
  ['repos', 'totalRepos'],
] as const

/** The duties that the page shows, else those that the records make, and the period that they stand in. */
function choisirServices({ activites, debutPeriode, finPeriode, lang, affichage }: DonneesTimeline) {
  const { servicesSelectionnes, toutesActivites, vueJour, filtreActivite } = affichage
  const trouves = servicesSelectionnes ? [] : construireServicesTimeline(toutesActivites ?? activites)
  const tous = servicesSelectionnes ?? trouves
  const minuit = (date: Date, jours = 0) => new Date(date.getFullYear(), date.getMonth(), date.getDate() + jours)
  const debut = debutPeriode ?? minuit(tous[0]?.debut ?? new Date())
  const fin = finPeriode ?? minuit(tous.at(-1)?.fin ?? debut, 1)
  if (!(fin > debut)) throw new Error(libellesExport(lang).periodeInvalide)
  if (servicesSelectionnes) return { debut, fin, services: servicesSelectionnes }

  const choisis = selectionnerServicesTimeline(trouves, debut, fin, vueJour)
  if (!filtreActivite) return { debut, fin, services: choisis }
  const services = choisis
    .map((service) => ({ ...service, activites: service.activites.filter(filtreActivite) }))
    .filter((service) => service.activites.length > 0)
  return { debut, fin, services }
}

/** Whole hours on the axis, about twelve at most. */
function graduer(debut: number, fin: number): number[] {
  const pas = Math.max(60, Math.ceil((fin - debut) / 720) * 60)
  const minutes = [debut]
  for (let m = (Math.floor(debut / pas) + 1) * pas; m < fin; m += pas) minutes.push(m)
  return [...minutes, fin]
}

const HACHURES = 'repeating-linear-gradient(135deg, #f3f4f6 0 4px, #e5e7eb 4px 5px)'

const STYLES = `
@page { size: A4 landscape; margin: 6mm; }
body { font-family: Arial, Helvetica, sans-serif; }
.page { display: flex; flex-direction: column; height: 196mm; break-after: page; }
.page:last-child { break-after: auto; }
.tete { display: grid; grid-template-columns: 1fr 2fr 1fr; align-items: center; padding-bottom: 5px; margin-bottom: 4px; font-size: 10px; border-bottom: 2px solid var(--brand); }
.marque { display: flex; align-items: center; gap: 8px; font-size: 17px; font-weight: 700; color: var(--brand); }
.tete .logo { width: 28px; height: 28px; }
.centre { text-align: center; }
.centre h1 { margin: 0 0 1px; font-size: 13px; }
.droite { text-align: right; color: var(--muted); }
.regle, .ligne { display: grid; grid-template-columns: 36mm 1fr; }
.regle > div { position: relative; height: 13px; }
.regle div span { position: absolute; font-size: 8px; color: var(--muted); transform: translateX(-50%); }
.regle div .premiere { transform: none; }
.regle div .derniere { transform: translateX(-100%); }
.lignes { flex: 1; }
.ligne { align-items: center; min-height: 21mm; border-top: 1px solid var(--line); break-inside: avoid; }
.jour { padding-right: 6px; font-size: 8.5px; line-height: 1.35; color: var(--muted); }
.jour b { font-size: 10px; color: var(--ink); }
.jour :is(strong, em) { display: block; }
.jour strong { color: #b45309; }
.piste { position: relative; height: 9.5mm; margin-top: 9px; background: ${HACHURES}; border: 1px solid #d1d5db; }
.piste > i { position: absolute; top: 0; bottom: 0; width: 1px; background: rgb(100 116 139 / 25%); }
.barre { position: absolute; top: 0; bottom: 0; overflow: hidden; font-size: 8px; white-space: nowrap; }
.barre b { position: absolute; top: 1.5mm; left: 3px; }
.barre small { position: absolute; right: 3px; bottom: 1px; font-size: 7px; }
.minuit { position: absolute; top: -1px; bottom: -1px; width: 2px; margin-left: -1px; background: var(--brand); }
.minuit :is(b, span) { position: absolute; left: 50%; font-size: 7px; line-height: 1; white-space: nowrap; color: var(--brand); transform: translateX(-50%); }
.minuit b { bottom: 100%; padding: 1px 2px; background: white; border: 1px solid var(--brand); border-radius: 2px; }
.minuit span { top: calc(100% + 2px); font-weight: 700; }
.minuit.au-bout :is(b, span) { right: 0; left: auto; transform: none; }
.sommes { display: flex; flex-wrap: wrap; gap: 0 12px; margin-top: 9px; font-size: 8.5px; }
.sommes b { margin-left: auto; }
.aucun { padding: 30mm 0; font-size: 13px; text-align: center; color: var(--muted); }
.totaux { display: flex; flex-wrap: wrap; gap: 2px 16px; padding: 5px 10px; font-size: 9.5px; background: #eaf0fa; border: 1px solid var(--brand); border-radius: 5px; break-inside: avoid; }
.totaux h2 { width: 100%; margin: 0; font-size: 10px; color: var(--brand); }
.hachures { width: 14px; background: repeating-linear-gradient(135deg, #f3f4f6 0 2px, #9ca3af 2px 3px); border: 1px solid #9ca3af; border-radius: 2px; }
.page .legend { margin-top: 4px; }
.page footer { margin-top: 4px; font-size: 8px; text-align: center; color: var(--muted); }
`
