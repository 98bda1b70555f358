// @vitest-environment jsdom
import '../../test/page'

import { fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { afterEach, describe, expect, it, vi } from 'vitest'
import type { HostBridge } from '../../shared/bridge/contract'
import { BoutonSupprimer } from './BoutonSupprimer'
import { Button } from './Button'
import { ExternalLink } from './ExternalLink'
import { Input } from './Input'
import { Progress } from './Progress'
import { Switch } from './Switch'
import { useAccessibleListbox } from './useAccessibleListbox'

afterEach(() => vi.restoreAllMocks())

it.each([
  { value: 30, max: 60, decalage: 50 },
  { value: 150, max: 100, decalage: 0 },
  { value: -5, max: 100, decalage: 100 },
  { value: 0, max: 0, decalage: 100 },
])('Progress: $value of $max', ({ value, max, decalage }) => {
  render(<Progress value={value} max={max} />)
  const remplissage = screen.getByRole('progressbar').firstElementChild as HTMLElement
  expect(remplissage.style.transform).toBe(`translateX(-${decalage}%)`)
})

it('Switch asks for the new state and shows the given one', async () => {
  const onCheckedChange = vi.fn()
  render(<Switch aria-label="Mode" onCheckedChange={onCheckedChange} />)
  const interrupteur = screen.getByLabelText<HTMLInputElement>('Mode')
  await userEvent.click(interrupteur)
  expect(onCheckedChange.mock.calls).toEqual([[true]])
  expect(interrupteur.checked).toBe(false)
})

it.each([
  { cas: 'the field is left', finir: fireEvent.blur },
  { cas: 'the calendar opens', finir: fireEvent.mouseDown },
  { cas: 'Enter saves the form', finir: (champ: HTMLElement) => fireEvent.keyDown(champ, { key: 'Enter' }) },
])('a date with a short year lies in this century when $cas', ({ finir }) => {
  const jours: string[] = []
  render(<Input type="date" aria-label="Jour" onChange={({ target }) => jours.push(target.value)} />)
  fireEvent.change(screen.getByLabelText('Jour'), { target: { value: '0026-12-24' } })
  finir(screen.getByLabelText('Jour'))
  expect(jours).toEqual(['0026-12-24', '2026-12-24'])
})

it('Button with asChild around a link is one link', () => {
  render(
    <Button asChild variant="gradient">
      <a href="#/support">Support</a>
    </Button>,
  )
  expect(screen.queryByRole('button')).toBeNull()
  expect(screen.getByRole('link').className).toContain('bg-linear-to-r')
})

it('a bin deletes one row, however long the key is held', async () => {
  const supprimer = vi.fn()
  render(<BoutonSupprimer nom="Repas" onClick={supprimer} />)
  screen.getByRole('button', { name: 'Supprimer · Repas' }).focus()
  await userEvent.keyboard('{Enter>5/}')
  expect(supprimer).toHaveBeenCalledTimes(1)
})

describe('ExternalLink', () => {
  it.each([
    { cas: 'opened by the system', openExternalUrl: async () => true as const, fenetres: 0 },
    { cas: 'refused', openExternalUrl: () => Promise.reject(new Error('no handler')), fenetres: 1 },
  ])('$cas', async ({ openExternalUrl, fenetres }) => {
    globalThis.hostBridge = { openExternalUrl } as Partial<HostBridge> as HostBridge
    const ordre: string[] = []
    vi.spyOn(console, 'error').mockReturnValue()
    vi.spyOn(window, 'open').mockImplementation((adresse) => {
      ordre.push(String(adresse))
      return null
    })
    const clic = new Promise<void>((fini) => {
      render(
        <ExternalLink
          href="https://velmora.example/"
          onClick={() => {
            ordre.push('onClick')
            fini()
          }}
        >
          Site
        </ExternalLink>,
      )
    })
    const suivi = fireEvent.click(screen.getByRole('link'))
    await clic
    expect(suivi).toBe(false)
    expect(ordre).toEqual([...Array(fenetres).fill('https://velmora.example/'), 'onClick'])
  })

  it.each(['steam://run/1', 'file:///etc/passwd', ' vscode:x'])('leads nowhere but to web pages: %s', (adresse) => {
    render(<ExternalLink href={adresse}>Paquet</ExternalLink>)
    expect(screen.getByText('Paquet').getAttribute('href')).toBeNull()
  })
})

const MOIS = ['janvier', 'février', 'mars']
function Liste() {
  const [open, setOpen] = useState(false)
  const [choisi, setChoisi] = useState(1)
  const liste = useAccessibleListbox({ open, selectedIndex: choisi, label: 'Mois', onOpenChange: setOpen })
  return (
    <>
      <button type="button" {...liste.triggerProps}>
        {`choisi : ${MOIS[choisi]}`}
      </button>
      {open && (
        <div {...liste.listProps}>
          {MOIS.map((mois, index) => (
            <button
              key={mois}
              {...liste.optionProps(index === choisi)}
              onClick={() => {
                setChoisi(index)
                liste.close()
              }}
            >
              {mois}
            </button>
          ))}
        </div>
      )}
    </>
  )
}
it('a list is opened, walked through and closed by keyboard', async () => {
  render(<Liste />)
  const bouton = screen.getByRole('button')
  const clavier = userEvent.setup()

  await clavier.tab()
  await clavier.keyboard('{ArrowDown}')
  expect(document.activeElement?.textContent).toBe('février')
  await clavier.keyboard('j{ArrowUp}{End}{Enter}')
  expect(bouton.textContent).toBe('choisi : mars')
  expect(document.activeElement).toBe(bouton)

  await clavier.keyboard('{Enter}')
  expect(document.activeElement?.textContent).toBe('mars')
  await clavier.click(bouton)
  expect(screen.queryByRole('listbox')).toBeNull()
  await clavier.click(bouton)
  await clavier.click(document.body)
  expect(screen.queryByRole('listbox')).toBeNull()
})
