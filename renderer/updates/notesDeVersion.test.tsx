// @vitest-environment jsdom
import '../../test/page'
import { readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { render, screen, waitFor } from '@testing-library/react'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { installerHostBridge } from '../../test/hostBridge'
import {
  marquerNoteDeMiseAJourVue,
  type NotesPubliees,
  preparerNoteDeMiseAJour,
  publicReleaseNotes,
  ReleaseNotesDialog,
} from './notesDeVersion'

let fichier: string
beforeEach(async () => {
  fichier = join((await installerHostBridge()).dossier, 'notes-de-version.json')
})

const ecrire = (etat: unknown) => writeFile(fichier, JSON.stringify(etat))
const lire = async () => JSON.parse(await readFile(fichier, 'utf8'))
const etat = (version: string, enAttente: boolean) => ({ version, enAttente })

describe('notes are shown', () => {
  it.each([
    { cas: 'not to a new driver', apres: etat('1.0.10', false), montrees: false },
    { cas: 'to one from before', reglages: { questionnaireRempli: true }, apres: etat('1.0.10', true), montrees: true },
    {
      cas: 'after an update of a registered version',
      reglages: { lastRegisteredVersion: '1.0.9' },
      apres: etat('1.0.10', true),
      montrees: true,
    },
    {
      cas: 'not when a newer version was registered',
      reglages: { lastRegisteredVersion: '1.0.11' },
      apres: etat('1.0.11', false),
      montrees: false,
    },
    { cas: 'after an update', avant: etat('1.0.9', false), apres: etat('1.0.10', true), montrees: true },
    { cas: 'until they are read', avant: etat('1.0.10', true), apres: etat('1.0.10', true), montrees: true },
    { cas: 'once', avant: etat('1.0.10', false), apres: etat('1.0.10', false), montrees: false },
    { cas: 'not by an older version', avant: etat('1.0.11', true), apres: etat('1.0.11', true), montrees: false },
    {
      cas: 'not when there are none',
      avant: etat('1.0.9', true),
      sansNotes: true,
      apres: etat('1.0.10', false),
      montrees: false,
    },
  ])('$cas', async ({ reglages = {}, avant, sansNotes, apres, montrees }) => {
    if (avant) await ecrire(avant)
    expect(await preparerNoteDeMiseAJour('1.0.10', reglages, !sansNotes)).toBe(montrees)
    expect(await lire()).toEqual(apres)
  })

  it.each([etat('01.0.9', true), etat('1.0.9.1', true), { version: '1.0.9', enAttente: 'true' }, []])(
    'not from an unreadable state, which stays as it is: %j',
    async (illisible) => {
      await ecrire(illisible)
      await expect(preparerNoteDeMiseAJour('1.0.10', {}, true)).rejects.toThrow('État des notes de version illisible')
      expect(await lire()).toEqual(illisible)
      await ecrire(etat('1.0.9', false))
      expect(await preparerNoteDeMiseAJour('1.0.10', {}, true)).toBe(true)
    },
  )

  it('and marked as read for their own version only', async () => {
    await ecrire(etat('1.0.11', true))
    await marquerNoteDeMiseAJourVue('1.0.10')
    expect(await lire()).toEqual(etat('1.0.11', true))
  })
})

it('notes in the tray are not read; on a window that the driver sees they are', async () => {
  const { version } = publicReleaseNotes
  Object.assign(publicReleaseNotes, {
    fr: [{ title: 'Nouveau', items: ['Plus rapide'] }],
  } satisfies Partial<NotesPubliees>)
  await ecrire(etat(version, true))
  const focus = vi.spyOn(document, 'hasFocus').mockReturnValue(false)
  render(<ReleaseNotesDialog onClose={() => {}} />)
  expect(screen.getByRole('dialog', { name: `Nouveautés de Velmora ${version}` }).textContent).toContain('Plus rapide')
  window.dispatchEvent(new Event('focus'))
  await new Promise((resoudre) => setTimeout(resoudre, 50))
  expect(await lire()).toEqual(etat(version, true))
  focus.mockReturnValue(true)
  window.dispatchEvent(new Event('focus'))
  await waitFor(async () => expect(await lire()).toEqual(etat(version, false)))
})
