// @vitest-environment jsdom
import '../../test/page'

import { act, fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { afterEach, describe, expect, it, vi } from 'vitest'
import type { HostBridge } from '../../shared/bridge/contract'
import { Dialog } from './Dialog'
import { DialogProvider, useDialog } from './DialogProvider'
import type { SaveDialogOptions, SaveDialogResult } from './SaveFileDialog'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const inertes = () => document.querySelectorAll('[inert]').length
const actif = () => document.activeElement?.textContent

function DeuxFenetres() {
  const [basse, setBasse] = useState(false)
  const [haute, setHaute] = useState(false)
  return (
    <>
      <button type="button" onClick={() => setBasse(true)}>
        ouvrir la basse
      </button>
      <Dialog open={basse} onOpenChange={setBasse} title="Basse">
        <button type="button" onClick={() => setHaute(true)}>
          ouvrir la haute
        </button>
      </Dialog>
      <Dialog open={haute} onOpenChange={setHaute} title="Haute">
        <div role="menu" tabIndex={0}>
          menu
        </div>
      </Dialog>
    </>
  )
}

describe('modal windows', () => {
  it('close one by one and give the focus back', async () => {
    const clavier = userEvent.setup()
    render(<DeuxFenetres />)
    await clavier.click(screen.getByText('ouvrir la basse'))
    await clavier.click(screen.getByText('ouvrir la haute'))
    expect(screen.getByRole('dialog', { name: 'Haute' }).contains(document.activeElement)).toBe(true)

    screen.getByText('menu').focus()
    await clavier.keyboard('{Escape}')
    expect(screen.queryByText('Haute')).not.toBeNull()
    await clavier.tab()
    expect(document.activeElement?.getAttribute('aria-label')).toBe('Fermer')
    await clavier.tab({ shift: true })
    expect(actif()).toBe('menu')
    await clavier.tab()

    await clavier.keyboard('{Escape}')
    expect(screen.queryByText('Haute')).toBeNull()
    expect(actif()).toBe('ouvrir la haute')
    await clavier.keyboard('{Escape}')
    expect(screen.queryByText('Basse')).toBeNull()
    expect(actif()).toBe('ouvrir la basse')
    expect(inertes()).toBe(0)
  })

  it('cover what appears later, and leave everything as it was', async () => {
    const dejaInerte = document.body.appendChild(document.createElement('aside'))
    dejaInerte.toggleAttribute('inert', true)
    const { rerender } = render(<Dialog open onOpenChange={() => {}} />)
    const tardif = document.body.appendChild(document.createElement('aside'))
    await act(async () => {})
    expect(tardif.hasAttribute('inert')).toBe(true)
    expect(document.activeElement).toBe(screen.getByRole('dialog', { name: 'Dialogue' }))

    rerender(<Dialog open={false} onOpenChange={() => {}} />)
    expect([tardif, dejaInerte].map((element) => element.hasAttribute('inert'))).toEqual([false, true])
    tardif.remove()
    dejaInerte.remove()
  })
})

let dialogues: ReturnType<typeof useDialog>
function Page() {
  dialogues = useDialog()
  return null
}

function ouvrirPage() {
  render(
    <DialogProvider>
      <Page />
    </DialogProvider>,
  )
  return {
    demander(options: SaveDialogOptions) {
      let reponse!: Promise<SaveDialogResult>
      act(() => {
        reponse = dialogues.showSaveDialog(options)
      })
      return reponse
    },
    montrer: (...args: Parameters<typeof dialogues.showNotification>) => act(() => dialogues.showNotification(...args)),
    etat: () => dialogues,
  }
}

describe('save box', () => {
  const PDF = { name: 'Fichiers PDF', extensions: ['pdf'] }
  const TOUS = { name: 'Tous les fichiers', extensions: ['*'] }

  function pretendre(existants: string[] = [], dossiers = ['/d']) {
    globalThis.hostBridge = {
      showOpenDialog: async () => ({ canceled: dossiers.length === 0, filePaths: dossiers }),
      checkPathExists: async (chemin) => existants.includes(chemin),
    } as Partial<HostBridge> as HostBridge
  }

  it.each([
    { propose: 'bilan', types: [PDF, TOUS], chemin: '/d/bilan.pdf' },
    { propose: 'C:\\Exports\\a.PDF', types: [PDF], chemin: '/d/a.PDF' },
    { propose: '/tmp/a.xlsx', types: [PDF], chemin: '/d/a.xlsx.pdf' },
    { propose: 'bilan', types: [TOUS], chemin: '/d/bilan' },
    { propose: 'Heures : mars ?', types: [PDF], chemin: '/d/Heures - mars -.pdf' },
    { propose: 'mars.2025', types: [PDF], chemin: '/d/mars.2025 (3).pdf' },
  ])('$propose becomes $chemin', async ({ propose, types, chemin }) => {
    pretendre(['/d/mars.2025.pdf', '/d/mars.2025 (2).pdf'])
    const page = ouvrirPage()
    const reponse = page.demander({ defaultPath: propose, filters: types })
    const nom = screen.getByLabelText<HTMLInputElement>('Nom du fichier')
    expect(document.activeElement).toBe(nom)
    expect(nom.selectionEnd).toBe(nom.value.length)
    await userEvent.keyboard('{Enter}')
    expect(await reponse).toEqual({ canceled: false, filePath: chemin })
    await act(async () => {})
    expect(page.etat().isDialogOpen).toBe(false)
  })

  it('does nothing with a blank name', async () => {
    pretendre()
    const page = ouvrirPage()
    void page.demander({})
    await userEvent.keyboard('  {Enter}')
    expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Enregistrer' }).disabled).toBe(true)
    expect(page.etat().isDialogOpen).toBe(true)
  })

  it('stays open with the focus in its name, when the mouse misses it', async () => {
    const page = ouvrirPage()
    void page.demander({ defaultPath: 'bilan' })
    await userEvent.keyboard('Mars')
    await userEvent.click(screen.getByRole('dialog').previousElementSibling!)
    await userEvent.keyboard(' 2025')
    expect(screen.getByLabelText<HTMLInputElement>('Nom du fichier').value).toBe('Mars 2025')
  })

  it('answers canceled without a folder, on Escape, and when another request comes', async () => {
    pretendre([], [])
    const page = ouvrirPage()
    const remplacee = page.demander({ defaultPath: 'a' })
    const sansDossier = page.demander({ defaultPath: 'b' })
    expect(await remplacee).toEqual({ canceled: true })
    await userEvent.keyboard('{Enter}')
    expect(await sansDossier).toEqual({ canceled: true })
    await act(async () => {})
    const abandonnee = page.demander({ defaultPath: 'c' })
    await userEvent.keyboard('{Escape}')
    expect(await abandonnee).toEqual({ canceled: true })
  })

  it('leaves the pages free while a toast stays', async () => {
    const page = ouvrirPage()
    page.montrer({ title: 'Export réussi', message: '', buttons: ['Ouvrir', 'Fermer'] })
    void page.demander({})
    await userEvent.keyboard('{Escape}')
    expect([screen.queryByRole('dialog'), inertes()]).toEqual([null, 0])
  })
})

describe('toast', () => {
  const attendre = (ms: number) => act(() => void vi.advanceTimersByTime(ms))

  it('counts only while neither pointer nor focus rests on it', () => {
    vi.useFakeTimers()
    const page = ouvrirPage()
    page.montrer({ title: 'Lecture terminée', message: '', autoCloseDelay: 5000 })
    attendre(4000)
    fireEvent.pointerEnter(screen.getByRole('status'))
    attendre(2000)
    fireEvent.pointerLeave(screen.getByRole('status'))
    attendre(4999)
    expect(page.etat().hasNotification).toBe(true)
    attendre(1)
    attendre(200)
    expect(page.etat().hasNotification).toBe(false)
  })

  it('keeps the newer one when the former leaves', () => {
    vi.useFakeTimers()
    const page = ouvrirPage()
    page.montrer({ title: 'Ancienne', message: '' })
    attendre(3000)
    page.montrer({ title: 'Échec', message: 'Disque plein', type: 'error' })
    attendre(200)
    expect(screen.getByRole('alert', { name: 'Échec' })).not.toBeNull()
  })

  it('stays until one of its buttons is chosen', () => {
    vi.useFakeTimers()
    const page = ouvrirPage()
    const onButtonClick = vi.fn()
    page.montrer({ title: 'Ouvrir ?', message: '', buttons: ['Oui', 'Non'], onButtonClick })
    attendre(60_000)
    expect(screen.queryByLabelText('Fermer')).toBeNull()
    fireEvent.click(screen.getByText('Non'))
    attendre(200)
    expect(onButtonClick.mock.calls).toEqual([[1]])
    expect(page.etat().hasNotification).toBe(false)
  })
})
