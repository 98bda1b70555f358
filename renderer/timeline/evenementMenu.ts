import type { KeyboardEvent } from 'react'

/** Where a menu is to open, asked for by the pointer or the keyboard. */
export interface EvenementMenu {
  clientX: number
  clientY: number
  preventDefault(): void
  stopPropagation(): void
}

export const estToucheMenu = ({ key, shiftKey }: KeyboardEvent) => key === 'ContextMenu' || (key === 'F10' && shiftKey)

/** A menu asked for by the keyboard opens under the element that has the focus. */
export function keyboardContextInput(evenement: KeyboardEvent): EvenementMenu {
  const { left, bottom } = (evenement.target as Element).getBoundingClientRect()
  return {
    clientX: left,
    clientY: bottom,
    preventDefault: () => evenement.preventDefault(),
    stopPropagation: () => evenement.stopPropagation(),
  }
}
