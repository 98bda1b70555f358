import { version } from '../../package.json'
import { integrerActivites } from '../../renderer/card/integrerActivites'
import { sauvegarderConducteur, supprimerConducteur } from '../../renderer/store/conducteurs'
import { ajouterConges } from '../../renderer/store/conges'
import { sauvegarderActiviteManuelle, sauvegarderOverride } from '../../renderer/store/corrections'
import { toggleDecouche } from '../../renderer/store/decouches'
import { baremeReference2026, FRAIS_BAREME_2026 } from '../../renderer/store/expenses/reference2026'
import { enregistrerRevisionFrais } from '../../renderer/store/extras/stockage'
import { ecrireJson, obtenirCheminDossierConducteur, obtenirCheminFichier } from '../../renderer/store/fichiers'
import { creerCheminHistorique } from '../../renderer/store/historique'
import { decalerJour } from '../../renderer/store/jourCivil'
import { sauvegarderNote } from '../../renderer/store/notes'
import {
  creerParametresParDefaut,
  sauvegarderParametres,
  sauvegarderParametresGlobaux,
} from '../../renderer/store/parametres'
import { enregistrerPlacesGnss, enregistrerPlacesSites } from '../../renderer/store/places'
import { creerSalaireParDefaut, sauvegarderSalaire } from '../../renderer/store/salaire'
import type { FicheConducteur } from '../../shared/conducteurs'
import { locale } from '../../shared/fuseaux'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { JEAN } from '../installations'
import { SANS_SPECTATEUR } from '../rapport'
import { creerConducteurDemo } from './conducteurDemo'
import { FUSEAU_DEMO, type Tournee } from './emploiDuTemps'
import { historiqueAbime } from './historiqueAbime'
import { CARTE_VILLE, FUSEAU_VILLE } from './historiqueVille'

/** The first questions are answered, and nothing in this version is new. */
async function commencerInstallation() {
  await sauvegarderParametresGlobaux({ questionnaireRempli: true })
  await ecrireJson(await obtenirCheminFichier('notes-de-version.json'), { version, enAttente: false })
}

/** Writes the demonstration driver through the program's own stores, in place of an earlier one. */
export async function semerConducteurDemo(dernierJour: string) {
  const demo = creerConducteurDemo(dernierJour)
  const carte = demo.fiche.NumeroCarteConduite
  await supprimerConducteur(carte)
  await sauvegarderConducteur(demo.fiche)
  await commencerInstallation()
  await sauvegarderParametres(
    { ...creerParametresParDefaut(), fuseauHoraire: FUSEAU_DEMO, categorieMarchandises: 'grand_routier' },
    carte,
  )
  await sauvegarderSalaire({ ...creerSalaireParDefaut(), tauxHoraire: 12.84, prixDecouche: 35.95 }, carte)

  await integrerActivites(demo, demo.fiche, ...SANS_SPECTATEUR)
  await enregistrerPlacesSites(demo.sites, carte)
  await enregistrerPlacesGnss(demo.positions, carte)

  await saisirALaMain(carte, demo.tournees)
  for (const { type, dateDebut, dateFin } of demo.absences) await ajouterConges(carte, dateDebut, dateFin, 7, type)
  await enregistrerRevisionFrais(carte, 'baremes', FRAIS_BAREME_2026.id, [], baremeReference2026())
  return demo
}

/** Writes a driver whose history an earlier version has damaged; he has four years of deliveries in town. */
export async function semerConducteurAbime(annees = 4): Promise<FicheConducteur> {
  const { abime, lecture } = historiqueAbime(annees)
  const fiche = { ...JEAN, NumeroCarteConduite: CARTE_VILLE }
  await supprimerConducteur(CARTE_VILLE)
  await sauvegarderConducteur(fiche)
  await commencerInstallation()
  await sauvegarderParametres({ ...creerParametresParDefaut(), fuseauHoraire: FUSEAU_VILLE }, CARTE_VILLE)
  const dossier = await obtenirCheminDossierConducteur(CARTE_VILLE)
  await ecrireJson(await creerCheminHistorique(dossier, 'activites_parsees_'), lecture)
  await ecrireJson(await creerCheminHistorique(dossier, 'activites_traitees_'), abime)
  return fiche
}

const NOTES = [
  'Attente de deux heures au quai 4, bon de livraison signé avec réserves.',
  'Pneu avant gauche à surveiller.',
  'Route coupée par la neige, détour par la nationale.',
  'Livraison refusée : palette abîmée. Photos envoyées au bureau.',
  'Contrôle routier, rien à signaler.',
]

/** What the driver adds to his history: nights away from home, notes, corrected and manual activities. */
async function saisirALaMain(carte: NumeroCarte, tournees: readonly Tournee[]): Promise<void> {
  for (const [i, { jour }] of tournees.entries()) {
    if (tournees[i + 1]?.jour === decalerJour(jour, 1)) await toggleDecouche(carte, jour, true)
  }
  const recentes = tournees.slice(-40).reverse()
  for (const [i, note] of NOTES.entries()) await sauvegarderNote(carte, recentes[i * i + 1]!.jour, note)

  const attentes = recentes.flatMap(({ etapes }) => etapes.filter(({ code }) => code === 'D'))
  for (const { debut } of attentes.slice(0, 2)) {
    const [jour = '', heure = ''] = locale(debut, FUSEAU_DEMO).split('T')
    const [heures = 0, minutes = 0] = heure.split(':').map(Number)
    await sauvegarderOverride(carte, jour, heures * 60 + minutes, 'Travail')
  }

  // A Saturday at the depot of a customer, without the card, and a night there.
  const vendredi = recentes.find(({ jour }) => new Date(jour).getUTCDay() === 5)!.jour
  const samedi = decalerJour(vendredi, 1)
  await toggleDecouche(carte, samedi, true)
  await sauvegarderActiviteManuelle(carte, samedi, 9 * 60, 150, 'Travail')
  await sauvegarderActiviteManuelle(carte, samedi, 11 * 60 + 30, 45, 'Conduite')
}
