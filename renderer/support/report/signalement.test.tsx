// @vitest-environment jsdom
import '../../../test/page'
import { render, renderHook, screen, waitFor } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { MemoryRouter, useLocation } from 'react-router'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { CARTE } from '../../../test/cartes'
import { ecrireFichiers } from '../../../test/installations'
import { lireNotation } from '../../../test/notation'
import { installerService } from '../../../test/service/installerService'
import type { ServiceVelmora } from '../../../test/service/ServiceVelmora'
import type { EvenementReglementaire } from '../../analysis/engine/evenement'
import { useBrouillon } from '../chat/brouillon'
import { supportService } from '../SupportService'
import { commentaireSignalementValide } from './commentaire'
import { creerSignalement } from './dossierSignalement'
import { SignalementInfraction } from './SignalementInfraction'

const evenement = (champs: Partial<EvenementReglementaire> = {}): EvenementReglementaire => ({
  TypeEvenement: 'Conduite journalière > 10h',
  CodeEvenement: 6,
  DateHeureDebutUtc: '2024-05-22T04:00:00.000Z',
  DateHeureFinUtc: '2024-05-22T18:00:00.000Z',
  DateHeureDebutLocale: '2024-05-22T06:00:00',
  DateHeureFinLocale: '2024-05-22T20:00:00',
  DonneesComplementaires: '',
  ...champs,
})

const PARAMS = { fuseauHoraire: 'Europe/Paris', regimeTransport: 'marchandises', theme: 'Dark' } as const

it.each([
  ['Bonjour !', false],
  ['Bonjour', false],
  ['Bonjour, ce repos est faux', true],
  ['bonjour!Faux', true],
  ['bonjourno test', false],
  ['hi, wrong', false],
  ['GUTEN TAG, falsch', true],
  ['¡Hola! error', true],
  ['Hola, error', true],
  ['Dzień dobry, błąd'.normalize('NFD'), true],
  ['Olá 👋 errado', true],
])('the explanation "%s" may be sent: %s', (commentaire, valide) => {
  expect(commentaireSignalementValide(commentaire)).toBe(valide)
})

describe('extract of the history', () => {
  const creer = (activites: ActiviteCarte[], champs: Partial<EvenementReglementaire> = {}) =>
    creerSignalement(activites, evenement(champs), PARAMS, CARTE, 'activites.json', '1.0.43')
  /** A record a day at noon, from 1 April to 29 June. */
  const TRIMESTRE = lireNotation('90{C4h R20h}', '2024-04-01T12:00+02:00').filter(({ Type }) => Type === 3)

  it.each([
    { code: 4, marge: 3, debut: '2024-05-19T04:00', fin: '2024-05-25T18:00', jours: '05-18 05-26' },
    { code: 6, marge: 15, debut: '2024-05-07T04:00', fin: '2024-06-06T18:00', jours: '05-06 06-07' },
    { code: 22, marge: 35, debut: '2024-04-17T04:00', fin: '2024-06-26T18:00', jours: '04-16 06-27' },
  ])('reaches $marge days around rule $code, and to the records beside', ({ code, marge, debut, fin, jours }) => {
    const { contexte, activites, profil } = creer(TRIMESTRE, { CodeEvenement: code })
    expect(contexte).toMatchObject({ margeJours: marge, debutUtc: `${debut}:00.000Z`, finUtc: `${fin}:00.000Z` })
    const dates = activites.map(({ activite }) => activite.DateTimeLocal?.slice(5, 10))
    expect(`${dates[0]} ${dates.at(-1)}`).toBe(jours)
    expect(TRIMESTRE[activites[0]!.indexSourceCarte]).toBe(activites[0]!.activite)
    expect(JSON.stringify(profil)).toBe('{"fuseauHoraire":"Europe/Paris","regimeTransport":"marchandises"}')
  })

  it('reaches from the reduced rest to the deadline of its compensation', () => {
    const mesure = {
      id: 'r',
      reposDebutUtc: '2024-05-10T16:00:00.000Z',
      minutes: 600,
      echeanceUtc: '2024-06-02T22:00:00.000Z',
    }
    const { contexte } = creer(TRIMESTRE, { CodeEvenement: 24, CompensationRepos: mesure })
    expect([contexte.debutUtc, contexte.finUtc]).toEqual(['2024-04-05T16:00:00.000Z', '2024-07-07T22:00:00.000Z'])
  })

  it('keeps what has no reliable time when its day may matter, and leaves other cards out', () => {
    const [modele] = TRIMESTRE
    const sansInstant = (jour: string) => ({ ...modele!, Date: jour, DateTimeUTC: '', DateTimeLocal: undefined })
    const autreCarte = { ...modele!, NumeroCarteConduite: 'AUTRE' }
    const activites = [autreCarte, sansInstant('2024-05-22'), sansInstant('2023-01-01'), sansInstant('?'), ...TRIMESTRE]
    const dossier = creer(activites, { CodeEvenement: 4 })
    expect(dossier.activites.slice(0, 2).map(({ indexSourceCarte }) => indexSourceCarte)).toEqual([0, 2])
    expect(dossier.contexte).toMatchObject({
      horodatagesInvalidesDansSource: 3,
      activitesSansHorodatageFiableJointes: 2,
    })
  })

  it.each([
    { champs: { NumeroCarteConduite: 'AUTRE' }, message: 'Carte différente' },
    { champs: { DateHeureFinUtc: '2024-05-21T04:00:00.000Z' }, message: 'Dates de l’infraction invalides' },
    {
      champs: { DateHeureDebutUtc: '2020-05-21T04:00:00Z', DateHeureFinUtc: '2020-05-21T05:00:00Z' },
      message: 'Aucune activité disponible',
    },
  ])('refuses: $message', ({ champs, message }) => {
    expect(() => creer(TRIMESTRE, champs)).toThrow(message)
  })
})

function Adresse() {
  return <output>{useLocation().pathname}</output>
}

describe('dialog', () => {
  let service: ServiceVelmora
  let dossier: string
  const fermer = vi.fn()

  beforeEach(async () => {
    localStorage.clear()
    fermer.mockClear()
    vi.spyOn(console, 'warn').mockReturnValue()
    const installe = await installerService()
    service = installe.service
    dossier = installe.bridge.dossier
    return () => supportService.disconnect()
  })

  const HISTORIQUE = `exports/${CARTE}/activites_traitees_20240601_120000.json`
  const ouvrir = async (
    historique: unknown = { '2024-05-22': lireNotation('C4h R45 C2h', '2024-05-22T08:00+02:00') },
  ) => {
    await ecrireFichiers(dossier, historique ? { [HISTORIQUE]: historique } : {})
    const props = { evenement: EVENEMENT, carte: CARTE, params: PARAMS, nom: 'Jean Dupont', fermer }
    render(
      <MemoryRouter>
        <SignalementInfraction {...props} />
        <Adresse />
      </MemoryRouter>,
    )
  }
  const EVENEMENT = evenement()
  const envoyer = async () => {
    await userEvent.type(await screen.findByLabelText(/Expliquez/), 'Bonjour, c’est faux')
    await userEvent.click(screen.getByRole('button', { name: 'Envoyer au support' }))
  }

  it('sends the explanation with the extract, then opens the chat', async () => {
    await ouvrir()
    await envoyer()
    await waitFor(() => expect(screen.getByText('/support')).toBeDefined())
    expect(fermer).toHaveBeenCalledOnce()
    const [recu] = service.support.conversation!.messages
    expect(recu?.message).toBe(
      'Bonjour, c’est faux\n\nSignalement d’infraction : Conduite journalière > 10h\n2024-05-22T06:00:00',
    )
    expect(recu?.attachment?.filename).toMatch(/^signalement-infraction-6-\d+\.json$/)
    expect(JSON.parse(recu!.attachment!.content)).toMatchObject({
      source: 'activites_traitees_20240601_120000.json',
      activites: [{ indexSourceCarte: 0 }, { indexSourceCarte: 1 }, { indexSourceCarte: 2 }],
    })
  })

  it('takes the explanation to the chat when this conversation has its report already', async () => {
    await ouvrir()
    await supportService.connect('Jean', { reason: 'bug', problemDescription: '' })
    await supportService.sendMessage('Signalement d’infraction : autre')
    await envoyer()
    await userEvent.click(await screen.findByRole('button', { name: 'Continuer dans le Support' }))
    expect(screen.getByText('/support')).toBeDefined()
    expect(renderHook(useBrouillon).result.current.texte).toBe('Bonjour, c’est faux')
    expect(service.support.conversation?.messages).toHaveLength(1)
  })

  it.each([
    { historique: null, message: 'Aucun fichier d’activités disponible' },
    { historique: { '2024-05-22': [{ Type: 'C' }] }, message: 'Historique invalide' },
    {
      historique: [{ Type: 3, DateTimeUTC: '2024-05-22 08:00:00 UTC', Activite: 'é'.repeat(2_500_000) }],
      message: 'La pièce jointe dépasse 5 Mo',
    },
  ])('says why there is nothing to send: $message', async ({ historique, message }) => {
    await ouvrir(historique)
    expect((await screen.findByRole('alert')).textContent).toContain(message)
    expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Envoyer au support' }).disabled).toBe(true)
  })
})
