import type { FicheConducteur } from '../../../shared/conducteurs'
import { deuxChiffres } from '../../../shared/deuxChiffres'
import { estSignalementEvenement, obtenirInfoInfraction } from '../../analysis/catalogue'
import { type EvenementReglementaire, trierEvenements } from '../../analysis/engine/evenement'
import { formaterDureeInfraction, libelleEvenementRapport } from '../../analysis/libelles'
import type { AnalyseReglementaire } from '../../analysis/service'
import { ecrireDate, minuitDuJour } from '../../texts/dates'
import { detailsRapportInfractions } from '../detailsInfractions'
import { libellesExport } from '../mots'
import { carteIdentite, construireDocument, enTete, pied } from './document'
import { type Html, html } from './html'
import { PDF_COMMON_CSS } from './styles'

/** What of an analysis goes into a report. */
export type AnalyseRapport = Pick<AnalyseReglementaire, 'conducteur' | 'evenements' | 'evalueLe' | 'version'> & {
  profil: Pick<AnalyseReglementaire['profil'], 'fuseauHoraire' | 'exemptRSE'>
}

/** A month's events by the driver's clock; `mois` counts from 0. */
export function evenementsDuMois({ evenements, profil }: AnalyseRapport, annee: number, mois: number) {
  const debut = `${annee}-${deuxChiffres(mois + 1)}-`
  const duMois = evenements
    .filter((evenement) => evenement.DateHeureDebutLocale.startsWith(debut))
    .filter((evenement) => !(profil.exemptRSE && obtenirInfoInfraction(evenement).estRSE))
  return trierEvenements(duMois)
}

/** The infractions of a month, then what remains to be verified. */
export function genererHTMLRapportInfractions(
  conducteur: Pick<FicheConducteur, 'NumeroCarteConduite' | 'Prenom' | 'Nom'>,
  analyse: AnalyseRapport,
  annee: number,
  mois: number,
  langue = 'fr',
  logoBase64 = '',
): string {
  if (conducteur.NumeroCarteConduite !== analyse.conducteur) throw new Error('Analyse d’un autre conducteur')
  const mots = libellesExport(langue)
  const periode = ecrireDate(new Date(annee, mois), langue, { month: 'long', year: 'numeric' })
  const duMois = evenementsDuMois(analyse, annee, mois)
  const infractions = duMois.filter((evenement) => !estSignalementEvenement(evenement))
  const signalements = duMois.filter(estSignalementEvenement)
  const tableau = (evenements: readonly EvenementReglementaire[]) =>
    ecrireTableau(evenements, langue, analyse.profil.fuseauHoraire)

  return construireDocument({
    lang: langue,
    titre: `${mots.rapportInfraction} — ${periode}`,
    styles: [PDF_COMMON_CSS, STYLES],
    corps: html`<div class="container">
${enTete(logoBase64, mots.rapportInfraction, periode)}
${carteIdentite(
  [mots.conducteur, `${conducteur.Prenom} ${conducteur.Nom}`],
  [mots.carte, conducteur.NumeroCarteConduite],
  [mots.fuseau, analyse.profil.fuseauHoraire],
  [mots.evaluee, `${analyse.evalueLe} — ${analyse.version}`],
)}
<div class="stats-grid">${[
      [mots.infractions, infractions.length],
      [mots.signalements, signalements.length],
    ].map(
      ([titre, nombre]) =>
        html`<div class="stat-card"><div class="stat-label">${titre}</div><div class="stat-value">${nombre}</div></div>`,
    )}</div>
<h2 class="section-title">${mots.infractions}</h2>
${infractions.length > 0 ? tableau(infractions) : html`<p class="aucune">${mots.aucuneInfraction}</p>`}
${signalements.length > 0 && html`<h2 class="section-title">${mots.anomalies}</h2>${tableau(signalements)}`}
${pied(mots.pied, periode)}
</div>`,
  })
}

function ecrireTableau(evenements: readonly EvenementReglementaire[], langue: string, zone: string): Html {
  const mots = libellesExport(langue)
  const moment = (texte: string) => `${ecrireDate(minuitDuJour(texte.slice(0, 10)), langue, {})} ${texte.slice(11, 16)}`
  return html`<table><thead><tr><th>${mots.debutFin}</th><th>${mots.evenementDetails}</th><th>${mots.dureeCumul}</th><th>${mots.gravite}</th></tr></thead>
<tbody>${evenements.map((evenement) => {
    const details = evenement.DonneesComplementaires && detailsRapportInfractions(evenement, langue, zone)
    // The explanation of a driving rule begins with what was measured: the rest of it already stands among the details.
    const [duree] = formaterDureeInfraction(evenement, langue).split(' — ')
    const gravite = estSignalementEvenement(evenement) ? 'suspecte' : obtenirInfoInfraction(evenement).gravite
    return html`<tr><td>${moment(evenement.DateHeureDebutLocale)}<br>${moment(evenement.DateHeureFinLocale)}</td><td><b>${libelleEvenementRapport(evenement, langue)}</b>${details && html`<div class="details">${details}</div>`}</td><td>${duree}</td><td>${mots[gravite]}</td></tr>
`
  })}</tbody></table>`
}

const STYLES = `
@page { size: A4 portrait; margin: 6mm; }
body { font-size: 11px; }
.header, .info-section, .stats-grid { break-inside: avoid; }
.stats-grid { grid-template-columns: 1fr 1fr; }
.section-title { margin-top: 20px; }
th:nth-child(1) { width: 25%; }
th:nth-child(2) { width: 43%; }
th:nth-child(3) { width: 18%; }
td { vertical-align: top; overflow-wrap: anywhere; }
.details { margin-top: 5px; font-size: 9px; white-space: pre-line; color: var(--muted); }
.aucune { line-height: 1.5; color: var(--muted); }
`
