// @vitest-environment jsdom
import '../../../test/page'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { render, screen, waitFor } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { BridgeDeTest } from '../../../test/hostBridge'
import { installerService } from '../../../test/service/installerService'
import type { ServiceVelmora } from '../../../test/service/ServiceVelmora'
import i18n from '../../texts'
import { Questionnaire } from './Questionnaire'

const onComplete = vi.fn()
let bridge: BridgeDeTest
let service: ServiceVelmora

beforeEach(async () => {
  ;({ bridge, service } = await installerService())
  onComplete.mockClear()
  for (const niveau of ['log', 'warn', 'error'] as const) vi.spyOn(console, niveau).mockReturnValue()
})
afterEach(async () => {
  vi.restoreAllMocks()
  await i18n.changeLanguage('fr')
})

const lire = () => JSON.parse(readFileSync(join(bridge.dossier, 'parametres.json'), 'utf8'))
const valider = () => userEvent.click(screen.getByRole('button'))

async function repondre() {
  const [source, profil] = screen.getAllByRole('combobox') as [HTMLElement, HTMLElement]
  await valider()
  expect(screen.getByRole('alert').textContent).toBe(i18n.t('pages.questionnaire.error.select_source'))
  await userEvent.selectOptions(source, "Recommandation d'un collègue/ami")
  expect(screen.queryByRole('alert')).toBeNull()
  await valider()
  expect(screen.getByRole('alert').textContent).toBe(i18n.t('pages.questionnaire.error.select_profile'))
  await userEvent.selectOptions(profil, 'Conducteur routier international')
}

it('sends the same values in every language, and stores that it was answered', async () => {
  await i18n.changeLanguage('de')
  render(<Questionnaire onComplete={onComplete} />)
  await repondre()
  await valider()
  await waitFor(() => expect(onComplete).toHaveBeenCalledOnce())

  const { installationUuid } = lire()
  expect(lire()).toMatchObject({ accepteStatistiques: true, questionnaireRempli: true })
  const [corps] = service.corpsDe('POST /api/analytics/questionnaire') as [object]
  expect(Object.keys(corps).join()).toBe('type,uuid,source,profil,version,os,timestamp,accepteStatistiques')
  expect(corps).toMatchObject({ uuid: installationUuid, source: "Recommandation d'un collègue/ami" })
})

it('sends nothing without consent', async () => {
  render(<Questionnaire onComplete={onComplete} />)
  await repondre()
  await userEvent.click(screen.getByRole('checkbox'))
  await valider()
  await waitFor(() => expect(onComplete).toHaveBeenCalledOnce())
  expect(service.requetes).toEqual([])
  expect(lire()).toMatchObject({ accepteStatistiques: false, questionnaireRempli: true })
})

it('says that nothing was sent, and goes on once, three seconds later', async () => {
  service.humeur = { statut: 500 }
  render(<Questionnaire onComplete={onComplete} />)
  await repondre()
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  screen.getByRole('button').click()
  await expect.poll(() => screen.queryByText(/Impossible d'envoyer/)).toBeTruthy()
  screen.getByRole('button').click()
  expect(onComplete).not.toHaveBeenCalled()
  vi.advanceTimersByTime(3000)
  vi.useRealTimers()
  expect(onComplete).toHaveBeenCalledOnce()
  expect(lire().questionnaireRempli).toBe(true)
})
