import { expect, it } from 'vitest'
import { numeroCarte } from '../../test/cartes'
import { lireNotation } from '../../test/notation'
import type { LigneFrais } from '../store/expenses/modele'
import { FILTRE_SANS_VEHICULE } from '../store/vehicules'
import { langues } from '../texts'
import { couleursActiviteVars, couleurTexteBarre } from './couleurs'
import { estMoisCivilComplet, formaterDateFrais, formaterHeuresExport } from './formats'
import { cumulerFraisParJour } from './frais'
import { formaterHorairesServiceExcel } from './horairesService'
import { libellesExport } from './mots'
import { nommerPeriode, nommerVehicule } from './nomsFichiers'
import { minutesDeNuit, minutesDeNuitActivite } from './nuit'
import { chargerOptionsReleve, chargerOptionsReleveExcel } from './options'
import { libelleActiviteExport, obtenirLibelleTypeActivite } from './typesActivite'

it('says everything in six languages, with the same gaps to fill', () => {
  const trous = (texte: string) => [...texte.matchAll(/\{\{\w+\}\}/g)].map(String).sort()
  const fr = libellesExport('fr')
  for (const langue of langues) {
    const mots = libellesExport(langue)
    for (const [cle, texte] of Object.entries(mots)) {
      expect(texte.trim(), `${langue} ${cle}`).not.toBe('')
      expect(trous(texte), `${langue} ${cle}`).toEqual(trous(fr[cle as keyof typeof fr]))
    }
    // Longer names of sheets are cut, and these characters refused.
    for (const feuille of [mots.activites, mots.resume, mots.frais, mots.vehiculeFeuille]) {
      expect(feuille).toMatch(/^[^*?:\\/[\]]{1,31}$/)
    }
  }
  expect(libellesExport('PT_br').conduite).toBe('Condução')
  expect(libellesExport('it')).toBe(fr)
})

it.each([
  [485, false, 'fr', '8h05'],
  [485, false, 'de', '8:05 h'],
  [485, false, 'es', '8 h 05 min'],
  [480, false, 'es', '8 h'],
  [0, false, 'pl', '0:00 h'],
  [59.5, false, 'fr', '1h'],
  [100_000, true, 'fr', '1666,67 h'],
  [450, true, 'en', '7.50 h'],
])('%d minutes (decimal: %s) in %s are %s', (minutes, decimal, langue, attendu) => {
  expect(formaterHeuresExport(minutes, decimal, langue)).toBe(attendu)
})

it.each([
  ['SAISIE MANUELLE:pause', 'fr', 'Saisie manuelle : Repos'],
  ['Saisie manuelle : Disponibilité', 'en', 'Manual entry : Availability'],
  ['Autre travail', 'en', 'Other work'],
  ['Hors carte : Conduite', 'en', 'Hors carte : Conduite'],
])('%s in %s is %s', (libelle, langue, attendu) => {
  expect(libelleActiviteExport(libelle, libellesExport(langue))).toBe(attendu)
})

it('counts what was entered by hand with its kind in workbooks, apart in printed reports', () => {
  const [travail, inconnu] = lireNotation('T1h R1hx', '2024-05-22T08:00+02:00')
  const saisie = { ...travail!, Activite: 'Saisie manuelle : Travail' }
  expect(obtenirLibelleTypeActivite(saisie.Activite)).toBe('Autre Travail')
  expect(obtenirLibelleTypeActivite(saisie)).toBe('Saisie manuelle : Travail')
  expect(obtenirLibelleTypeActivite(inconnu!)).toBe('Inconnu')
})

it.each([
  ['C1h', '20:30', 30],
  ['C10h', '20:30', 540],
  ['D25h', '12:00', 540],
  ['R8h', '22:00', 0],
  ['C50h', '20:30', 1170],
])('%s from %s on has %d night minutes', (notation, heure, attendu) => {
  const [activite] = lireNotation(notation, `2024-05-22T${heure}+02:00`)
  const debut = new Date(`2024-05-22T${heure}`)
  expect(minutesDeNuitActivite(activite!, debut, activite!.DureeMinutes)).toBe(attendu)
})

it('gives the pieces of a record the night of the whole, wherever a change of vehicle cuts it', () => {
  const nuit = (heure: string, minutes: number) => minutesDeNuit(new Date(`2024-05-22T${heure}`), minutes)
  expect(nuit('22:00:00', 10.5) + nuit('22:10:30', 49.5)).toBe(60)
  expect(nuit('05:00:00', 59.5) + nuit('05:59:30', 10.5)).toBe(60)
})

it('knows the hours of a night that does not cross midnight, and of none', () => {
  const nuit = (de: number, a: number) =>
    [0, 359, 360, 1439].map((minute) => minutesDeNuit(new Date(2024, 4, 22, 0, minute), 1, de, a))
  expect(nuit(0, 6)).toEqual([1, 1, 0, 0])
  expect(nuit(6, 0)).toEqual([0, 0, 1, 1])
  expect(nuit(22, 22)).toEqual([0, 0, 0, 0])
})

it('counts the night by the clock on the wall, also when it is put back', () => {
  expect(minutesDeNuit(new Date(2024, 9, 26, 22), 9 * 60)).toBe(8 * 60)
})

it.each([
  ['#4CAF50', '#000000'],
  ['#9C27B0', '#ffffff'],
  ['#777777', '#000000'],
  ['#000', '#ffffff'],
  ['rgb(1,2,3)', '#111827'],
])('a bar of colour %s has text in %s', (couleur, attendu) => {
  expect(couleurTexteBarre(couleur)).toBe(attendu)
})

it('keeps the palette where the driver chose no colour', () => {
  expect(couleursActiviteVars({ autreTravail: '#112233' })).toMatch(/--c-conduite: #0ea5e9; --c-travail: #112233;/)
})

it.each([
  [new Date(2024, 11, 1), new Date(2025, 0, 1), true],
  [new Date(2024, 2, 1), new Date(2024, 3, 1), true],
  [new Date(2024, 4, 1), new Date(2024, 4, 31), false],
  [new Date(2024, 4, 1), new Date(2024, 6, 1), false],
])('from %s to %s: a whole month is %s', (debut, fin, attendu) => {
  expect(estMoisCivilComplet(debut, fin)).toBe(attendu)
})

const ligne = (date: string, quantite: number, tarifUnitaireCentimes: number) =>
  ({ date, quantite, tarifUnitaireCentimes }) as LigneFrais

it('adds expenses up by day, and refuses sums that are no longer exact', () => {
  const lignes = [ligne('2024-05-02', 2, 1750), ligne('2024-05-01', 1, 900), ligne('2024-05-02', 1, 300)]
  expect([...cumulerFraisParJour(lignes)]).toEqual([
    ['2024-05-02', 3800],
    ['2024-05-01', 900],
  ])
  const enorme = ligne('2024-05-02', 1, Number.MAX_SAFE_INTEGER)
  expect(() => cumulerFraisParJour([enorme, ligne('2024-05-02', 1, 1)])).toThrow('Total de frais trop élevé')
  expect(formaterDateFrais('2024-05-22', 'de')).toBe('22.05.2024')
})

it('names the day on which a duty began or ended when it is not the row’s', () => {
  const service = (debut: string, fin: string) => ({
    id: '',
    debut: new Date(debut),
    fin: new Date(fin),
    fuseau: 'Europe/Paris',
    activites: [],
    finsActivites: new Map(),
  })
  const nuit = service('2024-06-04T22:15+02:00', '2024-06-05T06:40+02:00')
  expect(formaterHorairesServiceExcel(nuit, new Date(2024, 5, 5))).toEqual(['22:15 (la veille)', '06:40'])
  expect(formaterHorairesServiceExcel(nuit, undefined, 'en')).toEqual(['22:15', '06:40 (next day)'])
  const long = service('2024-06-03T22:15+02:00', '2024-06-05T06:40+02:00')
  expect(formaterHorairesServiceExcel(long, new Date(2024, 5, 5))[0]).toBe('22:15 (03/06/2024)')
})

it.each([
  ['Jour', 'fr', '_05-03-2024'],
  ['Jour', 'en', '_03-05-2024'],
  ['Jour', 'de', '_05.03.2024'],
  ['Semaine', 'fr', '_Semaine_05-03-2024'],
  ['Mois', 'pt-PT', '_março_de_2024'],
  ['Annee', 'fr', '_Perso_05-03-2024_au_31-12-2024'],
] as const)('a file of the view %s is called in %s …%s', (modeVue, langue, attendu) => {
  const periode = { modeVue, dateDebut: new Date(2024, 2, 5), dateFin: new Date(2025, 0, 1) }
  expect(nommerPeriode(periode, langue, 'bornes')).toBe(attendu)
})

it('names vehicles in files without what file systems refuse', () => {
  expect(nommerVehicule('AB123', 'AB/12:3')).toBe('AB_12_3')
  expect(nommerVehicule(FILTRE_SANS_VEHICULE, 'Sans véhicule renseigné')).toBe('Sans_vehicule')
})

it('asks for the driver only when his expenses are wanted', async () => {
  const mois = [new Date(2024, 2, 1), new Date(2024, 3, 1)] as const
  expect(await chargerOptionsReleveExcel({}, null, ...mois, 'fr')).toEqual({
    heuresDecimales: false,
    lang: 'fr',
    moisComplet: true,
  })
  expect(await chargerOptionsReleve(null, numeroCarte('A'), ...mois, '')).toEqual({ heuresDecimales: false })
  const echec = chargerOptionsReleve({ exportInclureFrais: true }, null, ...mois, 'fr')
  await expect(echec).rejects.toThrow('Conducteur absent pour l’export des frais')
})
