import { expect, it } from 'vitest'
import { creerHasard } from '../../test/hasard'
import { lireNotation } from '../../test/notation'
import { saisirActivite } from '../../test/saisirActivite'
import { construireServicesVueService } from '../duties/construireServicesVueService'
import { preparerActivitesPourFiltreVehicule } from '../duties/fragments'
import { calculerReleveVehicule } from '../duties/releveVehicule'
import { dureesRecapVueService } from '../duties/totauxServices'
import { calculerDonneesPeriode } from '../pay/donneesPeriode'
import { totaliserPeriode } from '../statistics/statistiquesPeriode'
import { couperSousAjouts } from '../store/couperSousAjouts'
import { FILTRE_SANS_VEHICULE } from '../store/vehicules'
import { calculerResumeParJour } from './resumeParJour'

const PARIS = 'Europe/Paris'

const DEUX_SERVICES = 'R5h T1h C4h30 R45 C4h D1h R7h45 R6h C3h T2h R13h'

it.each([
  { cas: 'a free weekend', samedi: '2024-05-25', carte: 'R24h R24h', debut: '2024-05-25T00:00+02:00' },
  { cas: 'a weekend at work', samedi: '2024-05-25', carte: DEUX_SERVICES, debut: '2024-05-25T00:00+02:00' },
  { cas: 'the clocks put forward', samedi: '2024-03-30', carte: 'R24h R23h', debut: '2024-03-30T00:00+01:00' },
  { cas: 'the clocks put back', samedi: '2024-10-26', carte: 'R24h R25h', debut: '2024-10-26T00:00+02:00' },
])('all pages and reports count the same hours when the driver adds his own: $cas', (semaine) => {
  const { samedi, carte, debut } = semaine
  const jours = [samedi, samedi.replace(/\d+$/, (jour) => String(Number(jour) + 1))]
  const [premier, dernier] = [new Date(2024, 0, 1), new Date(2025, 0, 1)]
  const hasard = creerHasard(5)
  for (let essai = 0; essai < 60; essai++) {
    const ajoutees = Array.from({ length: hasard(1, 5) }, () => {
      const minute = hasard(0, 46) * 30
      const heure = `${String(Math.floor(minute / 60)).padStart(2, '0')}:${minute % 60 === 0 ? '00' : '30'}`
      const type = ['Conduite', 'Travail', 'Disponibilité', 'Repos'][hasard(0, 3)]!
      return saisirActivite(`${jours[hasard(0, 1)]} ${heure}`, Math.min(hasard(1, 20) * 30, 1439 - minute), type)
    })
    const historique = couperSousAjouts([...lireNotation(carte, debut), ...ajoutees], PARIS)

    const accueil = totaliserPeriode(historique, premier, dernier, 21, 6)
    const resume = calculerResumeParJour(historique)
    const services = dureesRecapVueService(construireServicesVueService(historique, PARIS), PARIS, 21, 6)
    const fragments = preparerActivitesPourFiltreVehicule(historique, premier, dernier, PARIS)
    const attendu = accueil.tempsTravailTotal
    expect({
      resume: resume.reduce((total, jour) => total + jour.totalTravailPlusConduite, 0),
      salaire: Math.round(calculerDonneesPeriode(historique, premier, dernier).heuresTravaillees * 60),
      services: services.totalTravailPlusConduite,
      vehicule: calculerReleveVehicule(fragments, FILTRE_SANS_VEHICULE).totaux.service,
      // Nothing is lost, either: work and rest fill both days.
      jours: historique.reduce((total, { DureeMinutes = 0 }) => total + (DureeMinutes ?? 0), 0),
    }).toEqual({
      resume: attendu,
      salaire: attendu,
      services: attendu,
      vehicule: attendu,
      jours: lireNotation(carte, debut).reduce((total, { DureeMinutes = 0 }) => total + (DureeMinutes ?? 0), 0),
    })
  }
})
