// @vitest-environment jsdom
import '../../test/page'
import { act, render, screen, waitFor } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { creerCampagne } from '../../test/campagnes'
import { ecrireFichiers, JEAN } from '../../test/installations'
import { lireNotation } from '../../test/notation'
import { installerService } from '../../test/service/installerService'
import type { ServiceVelmora } from '../../test/service/ServiceVelmora'
import i18n from '../texts'
import { CampaignInvitation } from './CampaignInvitation'
import type { Campaign } from './campaigns/modele'

/**
 * Both are renewed before each test. A test sets fields of `service.support` to decide what the
 * next request gets, and writes files under `dossier`.
 */
let service: ServiceVelmora
let dossier: string

// The document is made to report focus, so that the tests do not depend on what jsdom answers for
// a page that nobody has clicked.
beforeEach(async () => {
  localStorage.clear()
  vi.spyOn(document, 'hasFocus').mockReturnValue(true)
  vi.spyOn(console, 'warn').mockReturnValue()
  const installe = await installerService()
  service = installe.service
  dossier = installe.bridge.dossier
})

/**
 * One function for all renders: the component's effect depends on it, so a new one at each render
 * would report again without any change.
 */
const communaute = vi.fn()
/**
 * Gives the elements without rendering them. The tree has the same shape for both values of
 * `allowed`, so `rerender` keeps the component's state. The input is there to hold the focus.
 */
const ouvrir = (allowed = true) => (
  <>
    <input aria-label="Recherche" />
    <CampaignInvitation driver={JEAN} ready allowed={allowed} onCommunityAllowedChange={communaute} />
  </>
)

/**
 * Replaces the whole list; called with nothing, it empties it. The page learns of it only with its
 * next request.
 */
const publier = (...campagnes: Campaign[]) => {
  service.support.campagnes = campagnes
}
/**
 * Has the list fetched again at once, instead of waiting for the refresh interval.
 */
const actualiser = () => act(() => void window.dispatchEvent(new Event('online')))
const bouton = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name })
const formulaire = (name: string) => screen.findByRole('dialog', { name })

it('waits until the driver has finished typing, then asks one question of two', async () => {
  publier(creerCampagne({ title: 'Première' }), creerCampagne({ title: 'Seconde' }))
  const { rerender } = render(ouvrir(false))
  await userEvent.click(screen.getByLabelText('Recherche'))
  rerender(ouvrir())
  // The list has been asked for by now, so it is the focused field that holds the dialog back, not
  // a request yet to come.
  await waitFor(() => expect(service.requetes).toHaveLength(1))
  expect(screen.queryByRole('dialog')).toBeNull()
  act(() => screen.getByLabelText('Recherche').blur())

  await formulaire('Première')
  await userEvent.click(bouton('Plus tard'))
  // The second campaign does not open by itself in the same run. The count is 1 because the
  // postponed one no longer counts as waiting.
  await userEvent.click(await screen.findByRole('button', { name: 'Participer (1)' }))
  await formulaire('Seconde')
  await userEvent.click(screen.getByLabelText('Aucune'))
  await userEvent.click(bouton('Envoyer ma réponse'))
  await screen.findByText('Merci, votre réponse a été enregistrée.')
  await userEvent.click(screen.getAllByRole('button', { name: 'Fermer' }).at(-1)!)
  expect(screen.queryByRole('button')).toBeNull()
  expect(service.requetes.at(-1)?.corps).toMatchObject({ revision: 1, optionIndex: 0 })
  // Nothing waits and nothing is open any more; the answer is still false because a campaign was
  // shown in this session.
  expect(communaute).toHaveBeenLastCalledWith(false)
})

it('keeps what was typed while the window is not free, and asks again when the text has changed', async () => {
  const campagne = creerCampagne({ kind: 'tester_request', title: 'Essais' })
  publier(campagne)
  const { rerender } = render(ouvrir())
  await formulaire('Essais')
  await userEvent.type(screen.getByRole('textbox', { name: 'Adresse e-mail' }), 'jean@example.org')
  // This closes the dialog but leaves the campaign open in the component's state, so the form
  // stays mounted and keeps its fields.
  rerender(ouvrir(false))
  expect(screen.queryByRole('dialog')).toBeNull()
  rerender(ouvrir())
  await formulaire('Essais')
  expect(screen.getByRole<HTMLInputElement>('textbox', { name: 'Adresse e-mail' }).value).toBe('jean@example.org')

  // The refusal and the new text must both be in place before the click: the refused answer makes
  // the component fetch the list at once, and it has to find revision 2 there.
  service.support.refusCampagne = { statut: 409, corps: { error: 'campaign_changed' } }
  publier({ ...campagne, revision: 2, title: 'Essais de juin' })
  await userEvent.click(screen.getByRole('checkbox'))
  await userEvent.click(bouton('Me porter volontaire'))
  await formulaire('Essais de juin')
  expect(screen.getByText(/Cette publication a été modifiée/)).toBeTruthy()
  // The revision is part of the form's key, so going from 1 to 2 mounts a new form with empty
  // fields.
  expect(screen.getByRole<HTMLInputElement>('textbox', { name: 'Adresse e-mail' }).value).toBe('')
  await userEvent.click(bouton('Décliner'))
})

it('ends a campaign that has gone from the French list; in another language it may only lack a translation', async () => {
  const campagne = creerCampagne({ title: 'Passagère' })
  publier(campagne)
  render(ouvrir())
  await formulaire('Passagère')
  // The list on hand is the French one, so absence from it means that the campaign is over.
  publier()
  actualiser()
  await screen.findByText('Cette campagne est terminée.')
  // The end was worked out from the list and not stored with the open campaign, so the form comes
  // back as soon as the campaign does.
  publier(campagne)
  actualiser()
  await screen.findByText('Choisissez une réponse')

  service.support.campagnesParLangue = { en: [campagne] }
  await act(() => i18n.changeLanguage('en'))
  await screen.findByText('Choose an answer')
  await userEvent.click(bouton('Later'))
  // The tests of this file share one `i18n`, and the next one looks for French texts.
  await act(() => i18n.changeLanguage('fr'))
})

it('sends the activities that the driver has agreed to', async () => {
  // Three activities, C4h, R45 and C2h: the number that the form announces below.
  const historique = { '2024-05-22': lireNotation('C4h R45 C2h', '2024-05-22T08:00+02:00') }
  const chemin = `exports/${JEAN.NumeroCarteConduite}/activites_traitees_20240601_120000.json`
  await ecrireFichiers(dossier, { [chemin]: historique })
  publier(creerCampagne({ kind: 'driver_request', title: 'Appel' }))
  render(ouvrir())
  await formulaire('Appel')
  await screen.findByText('Activités sélectionnées : 3.')
  // Taken by position: the consent for the activities comes before the one for the contact
  // details.
  const [activites, coordonnees] = screen.getAllByRole('checkbox')
  await userEvent.click(coordonnees!)
  await userEvent.type(screen.getByRole('textbox', { name: 'Adresse e-mail' }), ' jean@example.org ')
  // An address and one consent are not enough while the activities still await theirs.
  expect(bouton('Me porter volontaire').disabled).toBe(true)
  await userEvent.click(activites!)
  await userEvent.click(bouton('Me porter volontaire'))
  await screen.findByText('Merci, votre réponse a été enregistrée.')
  const { demande, corps } = service.requetes.at(-1)!
  expect(demande).toMatch(/^POST .*\/responses\/with-attachment$/)
  // The comparison is exact: a field too many, or another order, fails as well.
  expect(Object.keys(corps as object)).toEqual([
    'installationId',
    'revision',
    'contactMethod',
    'contact',
    'consent',
    'attachment',
  ])
  // The spaces typed around the address are gone.
  expect(corps).toMatchObject({ contact: 'jean@example.org', attachment: { consent: true } })
})
