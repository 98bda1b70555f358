import { type KeyboardEvent, useCallback, useEffect, useRef } from 'react'

interface ListboxOptions {
  open: boolean
  /** Position of the chosen option: the one that has the focus when the list opens. */
  selectedIndex: number
  /** The list's name for assistive technology. */
  label: string
  onOpenChange: (open: boolean) => void
}

/**
 * A single-choice list that opens from a trigger, by mouse and by keyboard.
 *
 * The caller draws trigger, list and options with the properties given here; each option chooses in its own `onClick`.
 */
export function useAccessibleListbox({ open, selectedIndex, label, onOpenChange }: ListboxOptions) {
  const trigger = useRef<HTMLButtonElement>(null)
  const list = useRef<HTMLDivElement>(null)

  const close = useCallback(() => {
    onOpenChange(false)
    trigger.current?.focus()
  }, [onOpenChange])

  // Only opening moves the focus, not a choice made while the list stays open.
  const selectedAtOpening = useRef(selectedIndex)
  selectedAtOpening.current = selectedIndex
  useEffect(() => {
    if (!open) return
    const option = optionsOf(list.current)[Math.max(0, selectedAtOpening.current)]
    option?.scrollIntoView?.({ block: 'nearest' })
    option?.focus({ preventScroll: true })
  }, [open])

  useEffect(() => {
    if (!open) return
    const closeOutside = ({ target }: PointerEvent) => {
      if (!list.current?.contains(target as Node) && !trigger.current?.contains(target as Node)) onOpenChange(false)
    }
    document.addEventListener('pointerdown', closeOutside)
    return () => document.removeEventListener('pointerdown', closeOutside)
  }, [open, onOpenChange])

  function move(event: KeyboardEvent) {
    const all = optionsOf(list.current)
    const current = all.indexOf(document.activeElement as HTMLElement)
    const steps: Record<string, number> = { ArrowDown: current + 1, ArrowUp: current - 1, Home: 0, End: all.length - 1 }
    const step = steps[event.key]
    if (step !== undefined) all[Math.min(Math.max(step, 0), all.length - 1)]?.focus()
    else if (event.key === 'Enter' || event.key === ' ') all[current]?.click()
    else if (event.key === 'Escape' || event.key === 'Tab') close()
    else if (event.key.length === 1) startingWith(event.key, all, current)?.focus()
    else return
    event.preventDefault()
    event.stopPropagation()
  }

  return {
    triggerProps: {
      ref: trigger,
      'aria-haspopup': 'listbox',
      'aria-expanded': open,
      onClick: () => onOpenChange(!open),
      onKeyDown: (event: KeyboardEvent) => {
        if (open || (event.key !== 'ArrowDown' && event.key !== 'ArrowUp')) return
        event.preventDefault()
        onOpenChange(true)
      },
    },
    listProps: { ref: list, role: 'listbox', 'aria-label': label, tabIndex: -1, onKeyDown: move },
    optionProps: (selected: boolean) => ({ role: 'option', 'aria-selected': selected, tabIndex: -1 }),
    close,
  } as const
}

const optionsOf = (list: HTMLElement | null) => [...(list?.querySelectorAll<HTMLElement>('[role=option]') ?? [])]

/** The next option whose text begins with a letter, going round. */
function startingWith(letter: string, options: HTMLElement[], current: number): HTMLElement | undefined {
  return [...options.slice(current + 1), ...options.slice(0, current + 1)].find((option) =>
    option.textContent?.trim().toLowerCase().startsWith(letter.toLowerCase()),
  )
}
