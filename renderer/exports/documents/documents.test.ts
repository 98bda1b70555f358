// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest'
import { COUPURE } from '../../../shared/coupure'
import { CARTE } from '../../../test/cartes'
import { JEAN } from '../../../test/installations'
import { lireNotation } from '../../../test/notation'
import { saisirActivite } from '../../../test/saisirActivite'
import type { EvenementReglementaire } from '../../analysis/engine/evenement'
import { construireServicesVueService } from '../../duties/construireServicesVueService'
import { preparerRecapVueService } from '../../duties/recapVueService'
import { de } from '../../texts/de'
import { lireJoursLus } from '../joursLus'
import { calculerResumeParJour } from '../resumeParJour'
import { genererHTMLActivites } from './activites'
import { genererHTMLRapportInfractions } from './infractions'
import { genererHTMLResume } from './resume'
import { genererHTMLTimeline } from './timeline'

beforeEach(() => void vi.spyOn(console, 'warn').mockReturnValue())

const lire = (document: string) => new DOMParser().parseFromString(document, 'text/html')
const textes = (document: Document, selecteur: string) =>
  [...document.querySelectorAll(selecteur)].map(({ textContent }) => textContent?.trim().replace(/\s+/g, ' '))

it('prints a name letter for letter, and lets nothing in from outside', async () => {
  const nom = `<b>O'Neil & Co</b><script>alert(1)</script>`
  const document = lire(await genererHTMLResume([], nom, '', new Date(2024, 5, 3), new Date(2024, 5, 5)))
  expect(textes(document, '.info-value')[0]).toBe(nom)
  expect(document.querySelector('script')).toBeNull()
  expect(document.querySelector('meta[http-equiv=Content-Security-Policy]')?.getAttribute('content')).toMatch(
    /^default-src 'none'/,
  )
  expect(textes(document, 'tbody tr')).toEqual([
    '03/06/2024Aucune activité',
    '04/06/2024Aucune activité',
    'TOTAL0h0h0h0h0h0h0,0 km',
  ])
})

it('may be cut between two months, and nowhere else', async () => {
  const activites = lireNotation('C1h R23h C1h', '2024-05-31T08:00+02:00')
  const document = await genererHTMLActivites(
    [...activites, ...lireNotation('T1h', '2025-06-02T08:00+02:00')],
    COUPURE,
    '',
  )
  const mois = document.split(COUPURE).map((partie) => textes(lire(partie), 'tbody td:first-child'))
  expect(mois).toEqual([['31/05/2024', '31/05/2024'], ['01/06/2024'], ['02/06/2025']])
  expect(textes(lire(document), 'thead')).toHaveLength(3)
  expect((await genererHTMLActivites([], '', '')).split('<thead>')).toHaveLength(2)
})

it('prints the weeks of a period, and says nothing of days that were not asked for', async () => {
  const activites = lireNotation('C1h', '2024-06-04T23:30+02:00')
  const imprimer = async (debut: Date, fin: Date) =>
    lire(await genererHTMLTimeline(activites, 'Jean', CARTE, debut, fin))

  const mai = await imprimer(new Date(2025, 4, 1), new Date(2025, 5, 1))
  const semaines = textes(mai, '.centre > div')
  expect([semaines.length, semaines[0], semaines[4]]).toEqual([
    5,
    'Semaine 28/04/2025 → 04/05/2025',
    'Semaine 26/05/2025 → 01/06/2025',
  ])

  const mardi = await imprimer(new Date(2024, 5, 4), new Date(2024, 5, 5))
  expect(textes(mardi, '.jour')).toHaveLength(7)
  expect(textes(mardi, '.sans-activite, .stats')).toEqual(['1h Conduite'])
  const barre = mardi.querySelector<HTMLElement>('.barre')
  expect([barre?.style.left, barre?.style.width, barre?.title]).toEqual([
    '97.92%',
    '2.08%',
    'Conduite 23:30–00:30 (1h)',
  ])
})

it('prints a night’s rest as one, in however many records the card holds it', async () => {
  const activites = lireNotation('R2h R3h30 C1h', '2024-06-04T00:00+02:00')
  const mardi = lire(await genererHTMLTimeline(activites, 'Jean', CARTE, new Date(2024, 5, 4), new Date(2024, 5, 5)))
  expect([...mardi.querySelectorAll<HTMLElement>('.barre')].map(({ title }) => title)).toEqual([
    'Repos 00:00–05:30 (5h30)',
    'Conduite 05:30–06:30 (1h)',
  ])
})

it('says nothing of days after the last that was read, but that nothing happened on one before', async () => {
  const historique = [
    ...lireNotation('C1h', '2024-06-04T08:00+02:00'),
    ...lireNotation('C1h', '2024-06-06T08:00+02:00'),
    saisirActivite('2024-06-08 10:00', 60, 'Travail'),
  ]
  const [debut, fin] = [new Date(2024, 5, 5), new Date(2024, 5, 10)]
  const periode = historique.slice(1)
  const options = { joursLus: lireJoursLus(historique) }
  const jours = calculerResumeParJour(periode)
  const resume = lire(await genererHTMLResume(jours, '', '', debut, fin, {}, options))
  const lignes = textes(resume, 'tbody tr')
  expect([lignes[0], lignes[2], lignes[3]?.slice(0, 14), lignes[4]]).toEqual([
    '05/06/2024Aucune activité',
    '07/06/2024',
    '08/06/20240h1h',
    '09/06/2024',
  ])
  const services = construireServicesVueService(historique, 'Europe/Paris')
  const recap = preparerRecapVueService(services, historique, debut, fin, 'Europe/Paris', 21, 6)
  const parService = lire(await genererHTMLResume([], '', '', debut, fin, {}, options, recap))
  expect(textes(parService, '[data-recap-date]').filter((ligne) => !ligne?.includes('h'))).toEqual([
    '05/06/2024Aucun service terminé ce jour0 km',
    '07/06/2024',
    '09/06/2024',
  ])
  const semaine = lire(await genererHTMLTimeline(periode, '', CARTE, debut, fin, 'fr', {}, options))
  expect(textes(semaine, '.sans-activite')).toEqual(['—'])
})

it('draws duties on one axis past midnight, six a page, with their totals on the last', async () => {
  const fuseau = 'Europe/Paris'
  const historique = lireNotation('13{C4h T4h R16h}', '2024-06-03T22:00+02:00')
  const servicesSelectionnes = construireServicesVueService(historique, fuseau)
  const [debut, fin] = [new Date(2024, 5, 4), new Date(2024, 5, 30)]
  const recapService = preparerRecapVueService(servicesSelectionnes.slice(1), historique, debut, fin, fuseau, 21, 6)
  const affichage = { modeAffichage: 'service', servicesSelectionnes, recapService, fuseau } as const
  const document = lire(
    await genererHTMLTimeline(historique, 'Jean', CARTE, debut, fin, 'fr', undefined, {}, affichage),
  )
  expect({ ...document.body.dataset }).toEqual({ timelineMode: 'service', axisStart: '1320', axisEnd: '1800' })
  const pages = [...document.querySelectorAll('.page')]
  expect(pages.map((page) => page.querySelectorAll('[data-timeline-service]').length)).toEqual([6, 6, 1])
  expect(pages.map((page) => page.querySelector('.totaux') !== null)).toEqual([false, false, true])
  expect(textes(document, '.totaux span')[0]).toBe('Conduite 48h')

  const [premiere] = document.querySelectorAll('[data-timeline-service]')
  expect(premiere?.querySelector('.jour')?.textContent).toMatch(/22:00 → 06:00Hors du total de la période$/)
  expect(premiere?.querySelector('[data-midnight="1440"]')?.textContent).toBe('00:00J+1')
  expect(textes(document, '.regle span').filter((heure) => heure === '00:00')).toEqual([])
})

it('agrees with the totals of the duties, not with the sum of the rows', async () => {
  const activites = lireNotation('C2h R45 C1h', '2024-06-04T08:00+02:00')
  const document = lire(await genererHTMLResume(calculerResumeParJour(activites), '', ''))
  expect(textes(document, 'tbody tr')[0]).toBe('04/06/20243h0h0h3h3h450h0h450,0 km')
  const debut = new Date(2024, 5, 4)
  const services = construireServicesVueService(activites, 'Europe/Paris')
  const recap = preparerRecapVueService(services, activites, debut, new Date(2024, 5, 6), 'Europe/Paris', 21, 6)
  const parService = lire(await genererHTMLResume([], 'Jean', '', undefined, undefined, {}, { frais: [] }, recap))
  expect(textes(parService, '[data-recap-date]')).toEqual([
    '04/06/202408:0011:453h0h0h3h3h450h0h450 km',
    '05/06/2024Aucun service terminé ce jour0 km',
  ])
  expect(parService.querySelectorAll('[data-total-services] td')).toHaveLength(9)
})

const ANALYSE = {
  conducteur: CARTE,
  profil: { fuseauHoraire: 'Europe/Paris', exemptRSE: false },
  evalueLe: '2026-04-02T08:00:00.000Z',
  version: 'desktop-utc-9',
}

const evenement = (champs: Partial<EvenementReglementaire>): EvenementReglementaire => ({
  TypeEvenement: 'Conduite continue',
  CodeEvenement: 4,
  DureeConduiteMinutes: 270.25,
  DateHeureDebutUtc: '2026-03-31T22:30:00.000Z',
  DateHeureFinUtc: '2026-04-01T03:00:15.000Z',
  DateHeureDebutLocale: '2026-04-01T00:30:00',
  DateHeureFinLocale: '2026-04-01T05:00:15',
  DonneesComplementaires: 'Durée 4h30m15s',
  ...champs,
})

it('puts an event into the driver’s month, explained in his language', () => {
  const evenements = [evenement({}), evenement({ TypeEvenement: 'Supplément', CodeEvenement: 99 })]
  const analyse = { ...ANALYSE, evenements }
  const imprimer = (mois: number, langue?: string, exemptRSE = false) =>
    lire(
      genererHTMLRapportInfractions(JEAN, { ...analyse, profil: { ...analyse.profil, exemptRSE } }, 2026, mois, langue),
    )

  expect(textes(imprimer(3, 'en'), '.details')[0]).toMatch(/^Duration 4 h 30 min 15 s, limit 4 h 30\./)
  expect(textes(imprimer(3), '.details')[0]).toBe('Durée 4h30m15s')
  expect(textes(imprimer(3), '.stat-value')).toEqual(['1', '1'])
  expect(textes(imprimer(3, 'fr', true), '.stat-value')).toEqual(['0', '1'])
  expect(textes(imprimer(2), '.aucune')).toHaveLength(1)
  const autre = { ...JEAN, NumeroCarteConduite: 'AUTRE' as typeof CARTE }
  expect(() => genererHTMLRapportInfractions(autre, analyse, 2026, 3)).toThrow('Analyse d’un autre conducteur')
})

it('explains by the rule where only a French explanation exists', () => {
  const longue = evenement({
    TypeEvenement: 'Conduite journalière > 9h',
    CodeEvenement: 5,
    DonneesComplementaires: 'Durée: 9h20 — limite 9h ; prolongation n°3 de la semaine du 2026-03-30 (2 autorisées)',
  })
  const rapport = lire(genererHTMLRapportInfractions(JEAN, { ...ANALYSE, evenements: [longue] }, 2026, 3, 'de'))
  expect(textes(rapport, '.details')).toEqual([de.pages.infractions.content.conduite_journaliere.regle])
  expect(textes(rapport, 'td:nth-child(3)')).toEqual(['9h 20m / 9h'])
})
