/**
 * Prints each driver's duties, totals and score from a user-data folder, the program's own by default:
 * npm run figures [FOLDER [FIRST_DAY [LAST_DAY]]]. Without days it shows the last four weeks of the history.
 */
import { resolve } from 'node:path'
import { readFacts } from '../main/desktop/linux/facts'
import { chargerInfractionsDepuisJson } from '../renderer/analysis/service'
import { construireServicesVueService } from '../renderer/duties/construireServicesVueService'
import { type LigneRecap, preparerRecapVueService } from '../renderer/duties/recapVueService'
import { cleDateCivile } from '../renderer/period/periode'
import { calculerStatistiquesAvancees } from '../renderer/statistics/calculerStatistiquesAvancees'
import { formaterDuree } from '../renderer/statistics/nombres'
import { calculerStatistiques } from '../renderer/statistics/statistiquesPeriode'
import { calculerVelmoScore } from '../renderer/statistics/velmoScore'
import { chargerConducteurs } from '../renderer/store/conducteurs'
import { chargerDecouches, joursDecouches } from '../renderer/store/decouches'
import { chargerHistoriqueCorrige } from '../renderer/store/historiqueCorrige'
import { decalerJour, jourSuivant } from '../renderer/store/jourCivil'
import { chargerParametres, HEURE_DEBUT_NUIT_DEFAUT, HEURE_FIN_NUIT_DEFAUT } from '../renderer/store/parametres'
import { fuseauParDefaut, locale } from '../shared/fuseaux'
import { creerHostBridgeDirect } from '../test/hostBridgeDirect'

const [, , dossier, premierJour, dernierJour] = process.argv
globalThis.hostBridge = creerHostBridgeDirect(dossier ? resolve(dossier) : readFacts(process.env).userData).hostBridge
Object.assign(globalThis, { window: new EventTarget() })
console.log = () => {}

for (const { Prenom, Nom, NumeroCarteConduite: carte } of await chargerConducteurs()) {
  const parametres = await chargerParametres(carte)
  const { heureDebutNuit = HEURE_DEBUT_NUIT_DEFAUT, heureFinNuit = HEURE_FIN_NUIT_DEFAUT } = parametres
  const fuseau = parametres.fuseauHoraire || fuseauParDefaut()
  const historique = await chargerHistoriqueCorrige(carte)
  console.info(`\n${Prenom} ${Nom} (${carte}), ${fuseau}, night from ${heureDebutNuit} h to ${heureFinNuit} h`)

  const carriere = await calculerStatistiquesAvancees(carte, heureDebutNuit, heureFinNuit)
  if (carriere.periode === 'vide') {
    console.info('No history.')
    continue
  }
  const dernier = dernierJour ?? premierJour ?? cleDateCivile(carriere.periode.fin)
  const debut = minuit(premierJour ?? decalerJour(dernier, -27))
  const fin = minuit(jourSuivant(dernier))
  const services = construireServicesVueService(historique, fuseau)
  const recap = preparerRecapVueService(services, historique, debut, fin, fuseau, heureDebutNuit, heureFinNuit)
  console.info(ligne('Duty', 'Length', 'Driving', 'Work', 'Available', 'Rest', 'Night', 'km'))
  for (const duree of recap.lignes) console.info(ecrire(nommer(duree, fuseau), duree))
  console.info(ecrire('Duties that end in the period', recap.totaux))

  const civiles = await calculerStatistiques(debut, fin, carte, heureDebutNuit, heureFinNuit)
  const { tempsConduiteAujourdhui: conduite, tempsAutreTravailAujourdhui: travail } = civiles
  const { tempsDisponibiliteAujourdhui: disponibilite, tempsTravailNuit: nuit } = civiles
  const colonnes = [conduite, travail, disponibilite].map(formaterDuree)
  console.info(ligne('Civil days', '', ...colonnes, '', formaterDuree(nuit), String(civiles.distanceAujourdhui)))

  const infractions = await chargerInfractionsDepuisJson(carte)
  const decouches = joursDecouches(await chargerDecouches(carte))
  const score = calculerVelmoScore(carriere, infractions, parametres.exemptRSE, decouches)
  console.info(`\nCareer: ${carriere.indicateurs.map(({ valeurPrincipale }) => valeurPrincipale).join(', ')}`)
  console.info(`Vehicles: ${carriere.vehicules.map((v) => `${v.immatriculation} ${v.distanceFormatee}`).join(', ')}`)
  console.info(`Score: ${score.totalXP}, ${score.level}, next at ${score.nextLevelXP}`)
  console.info(score.details)
}

function minuit(jour: string): Date {
  const [annee = 0, mois = 1, date = 1] = jour.split('-').map(Number)
  return new Date(annee, mois - 1, date)
}

function nommer({ date, service }: LigneRecap, fuseau: string): string {
  if (!service) return date.toDateString()
  const lire = (instant: Date) => locale(instant.getTime(), fuseau).replace('T', ' ').slice(0, 16)
  return `${lire(service.debut)} → ${lire(service.fin)}`
}

function ecrire(titre: string, duree: Omit<LigneRecap, 'date' | 'donneesDuJour'>): string {
  const { amplitude, totalConduite, totalTravail, totalDisponibilite, totalRepos, totalNuit, distance } = duree
  const durees = [amplitude, totalConduite, totalTravail, totalDisponibilite, totalRepos, totalNuit]
  return ligne(titre, ...durees.map(formaterDuree), String(distance))
}

function ligne(titre: string, ...colonnes: string[]): string {
  return titre.padEnd(36) + colonnes.map((colonne) => colonne.padStart(10)).join('')
}
