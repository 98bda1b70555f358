import ExcelJS from 'exceljs'
import { beforeEach, expect, it, vi } from 'vitest'
import { lireNotation } from '../../../test/notation'
import type { ReleveVehicule } from '../../duties/releveVehicule'
import { calculerResumeParJour } from '../resumeParJour'
import { exporterActivitesExcel } from './activites'
import { exporterReleveVehiculeExcel } from './releveVehicule'
import { exporterResumeExcel } from './resume'

beforeEach(() => void vi.spyOn(console, 'warn').mockReturnValue())

async function lire(octets: Promise<Uint8Array>) {
  const classeur = new ExcelJS.Workbook()
  await classeur.xlsx.load((await octets).buffer as ArrayBuffer)
  return classeur
}

/** The library reads lengths back as dates. */
const nombre = ({ value }: ExcelJS.Cell) =>
  value instanceof Date ? (value.getTime() - Date.UTC(1899, 11, 30)) / 86_400_000 : value

it('adds a whole month up in lengths with which a workbook can go on', async () => {
  const activites = [4, 5, 6].flatMap((jour) => lireNotation('C8h20', `2024-06-0${jour}T06:00+02:00`))
  const [debut, fin] = [new Date(2024, 5, 1), new Date(2024, 6, 1)]
  const jours = calculerResumeParJour(activites)
  const ecrire = (options: object) => lire(exporterResumeExcel(jours, 'Jean', 'juin', debut, fin, {}, options))

  const feuille = (await ecrire({ moisComplet: true, frais: [] })).getWorksheet('Résumé')!
  const total = feuille.getRow(9 + 30)
  expect(total.getCell(1).text).toBe('TOTAL DU MOIS')
  expect(nombre(total.getCell(2))).toBeCloseTo(1500 / 1440)
  expect(total.getCell(2).numFmt).toBe('[h]:mm')
  expect(JSON.stringify(feuille.getCell('F8').note)).toContain('Chaque service compte à sa date de départ')
  expect(feuille.getCell('J8').text).toBe('Frais (€)')

  const decimales = (await ecrire({ moisComplet: true, heuresDecimales: true })).getWorksheet('Résumé')!
  expect([decimales.getCell('B39').value, decimales.getCell('B39').numFmt]).toEqual([25, '0.00" h"'])
  const semaine = (await ecrire({})).getWorksheet('Résumé')!
  expect([semaine.getCell('B12').value, semaine.getCell('B9').value]).toEqual(['8h20', '-'])
  expect(semaine.getCell('A3').text).toMatch(/ - Jours : 30$/)
})

it('lists activities with their totals', async () => {
  const activites = lireNotation('C2h05 R45', '2024-06-04T08:00+02:00')
  activites[0]!.Vehicule = { Immatriculation: 'AB-123-CD', PremierUsage: '', DernierUsage: '' }
  const feuille = (
    await lire(exporterActivitesExcel(activites, '', '', { conduite: '#abc' }, 21, 6, { heuresDecimales: true }))
  ).getWorksheet('Activités')!
  const ligne = feuille.getRow(9)
  expect([ligne.getCell(5).text, ligne.getCell(7).text]).toEqual(['Conduite', '-'])
  expect([feuille.getCell('H8').text, feuille.getCell('H9').text]).toEqual(['Immatriculation', 'AB-123-CD'])
  expect(ligne.getCell(5).font.color?.argb).toBe('FF000ABC')
  expect(ligne.getCell(6).value).toBeCloseTo(125 / 60)
  expect(ligne.getCell(6).numFmt).toBe('0.00" h"')
  expect(feuille.getCell('H1').master.address).toBe('A1')
  expect(feuille.getCell('I1').isMerged).toBe(false)
  expect([12, 13, 14].map((rang) => feuille.getCell(`E${rang}`).text)).toEqual([
    'TOTAL CONDUITE',
    'TOTAL REPOS',
    'TOTAL NUIT',
  ])
})

it('moves filter, notes and print area with the duties of a vehicle', async () => {
  const heures = { conduite: 360, travail: 0, disponibilite: 0, repos: 0, travailEffectif: 360, service: 360 }
  const jour = {
    ...heures,
    date: '2024-06-05',
    debut: new Date('2024-06-04T22:00+02:00'),
    fin: new Date('2024-06-05T06:30+02:00'),
    amplitude: 510,
  }
  const releve: ReleveVehicule = {
    activites: [],
    fuseauService: 'Europe/Paris',
    jours: [jour, jour, jour],
    totaux: { ...heures, amplitude: 1530 },
    attributionHistorique: true,
  }
  const options = { conducteurNom: 'Jean', immatriculation: 'AB', periode: '', lang: 'fr', heuresDecimales: false }
  const feuille = (await lire(exporterReleveVehiculeExcel(releve, options))).getWorksheet('Heures véhicule')!
  expect(feuille.getCell('H9').text).toBe('22:00 (la veille)')
  expect(feuille.getCell('A12').text).toBe('Total')
  expect(nombre(feuille.getCell('J12'))).toBeCloseTo(1530 / 1440)
  expect(feuille.getCell('A14').text).toMatch(/^Travail effectif/)
  expect(feuille.getCell('A15').text).toMatch(/^Cette lecture ancienne/)
  expect(feuille.autoFilter).toBe('A8:J11')
  expect(feuille.pageSetup.printArea).toBe('A1:J15')
})
