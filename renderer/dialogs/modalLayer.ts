import { type RefObject, useLayoutEffect, useRef } from 'react'

/**
 * The open modal windows, in the order in which they opened.
 *
 * Only the last one takes the keyboard; everything outside it is inert. When it closes, the focus returns to where it
 * was before.
 */
const layers: Layer[] = []

interface Layer {
  /** The whole window, backdrop included. */
  layer: HTMLElement
  /** The panel, which keeps the focus. */
  content: HTMLElement
  previousFocus: Element | null
  lastFocus: HTMLElement | null
  close: () => void
}

interface ModalOptions {
  open: boolean
  layerRef: RefObject<HTMLElement | null>
  contentRef: RefObject<HTMLElement | null>
  /** What Escape does: the owner closes the window. */
  onClose: () => void
  initialFocusRef?: RefObject<HTMLElement | null>
}

/** Makes a window of the caller's a modal one while it is open. */
export function useModalAccessibility({ open, layerRef, contentRef, onClose, initialFocusRef }: ModalOptions) {
  const latestClose = useRef(onClose)
  latestClose.current = onClose

  // Taken while drawing: once the window's elements exist, one of them may have the focus already.
  const previousFocus = useRef<Element | null>(null)
  if (!open) previousFocus.current = null
  else previousFocus.current ??= document.activeElement

  useLayoutEffect(() => {
    const layer = layerRef.current
    const content = contentRef.current
    if (!open || !layer || !content) return
    // A window that takes another one's place opened from an element that has gone with it.
    const before = previousFocus.current?.isConnected ? previousFocus.current : document.activeElement
    const entry = { layer, content, previousFocus: before, lastFocus: null, close: () => latestClose.current() }
    openLayer(entry)
    const first = initialFocusRef?.current ?? firstFocus(content)
    focus(first)
    // Browsers begin in front of the text: who opens his note to add something goes on behind it.
    if (first instanceof HTMLTextAreaElement) first.setSelectionRange(first.value.length, first.value.length)
    return () => closeLayer(entry)
  }, [open, layerRef, contentRef, initialFocusRef])
}

function openLayer(entry: Layer) {
  layers.push(entry)
  updateInert()
  if (layers.length > 1) return
  document.addEventListener('keydown', handleKey)
  document.addEventListener('keydown', handleEscape, true)
  document.addEventListener('focusin', handleFocus, true)
  document.addEventListener('mousedown', handlePress)
  lateElements.observe(document.body, { childList: true, subtree: true })
}

function closeLayer(entry: Layer) {
  const wasTop = layers.at(-1) === entry
  layers.splice(layers.indexOf(entry), 1)
  for (const other of layers) {
    if (entry.layer.contains(other.previousFocus)) other.previousFocus = entry.previousFocus
  }
  updateInert()
  if (layers.length === 0) {
    document.removeEventListener('keydown', handleKey)
    document.removeEventListener('keydown', handleEscape, true)
    document.removeEventListener('focusin', handleFocus, true)
    document.removeEventListener('mousedown', handlePress)
    lateElements.disconnect()
  }
  if (wasTop && entry.previousFocus?.isConnected) focus(entry.previousFocus)
}

const inertBefore = new Map<Element, boolean>()

/** Leaves only the top window and the path to it alive. */
function updateInert() {
  for (const [element, inert] of inertBefore) element.toggleAttribute('inert', inert)
  inertBefore.clear()
  let element: Element | null | undefined = layers.at(-1)?.layer
  while (element?.parentElement && element !== document.body) {
    for (const sibling of element.parentElement.children) {
      if (sibling === element) continue
      inertBefore.set(sibling, sibling.hasAttribute('inert'))
      sibling.toggleAttribute('inert', true)
    }
    element = element.parentElement
  }
}

const lateElements = new MutationObserver(updateInert)

/** Keeps Tab inside the top window, going round. */
function handleKey(event: KeyboardEvent) {
  const content = layers.at(-1)?.content
  if (event.key !== 'Tab' || event.defaultPrevented || !content) return
  const elements = focusable(content)
  const position = elements.indexOf(document.activeElement as HTMLElement)
  const leaving = position === -1 || position === (event.shiftKey ? 0 : elements.length - 1)
  if (!leaving) return
  event.preventDefault()
  focus(elements.at(event.shiftKey ? -1 : 0) ?? content)
}

function handleFocus({ target }: FocusEvent) {
  const top = layers.at(-1)
  if (!top) return
  if (top.content.contains(target as Node)) top.lastFocus = target as HTMLElement
  else focus(top.lastFocus && top.content.contains(top.lastFocus) ? top.lastFocus : firstFocus(top.content))
}

/** A press beside the window, or before it takes the mouse, leaves the focus in its field: the driver types on. */
function handlePress(event: MouseEvent) {
  if (!layers.at(-1)?.content.contains(event.target as Node)) event.preventDefault()
}

function handleEscape(event: KeyboardEvent) {
  const top = layers.at(-1)
  if (event.key !== 'Escape' || !top) return
  // A menu or list inside the window closes first.
  const widget = (event.target as Element).closest('[role=dialog],[role=alertdialog],[role=menu],[role=listbox]')
  if (widget && widget !== top.content && top.content.contains(widget)) return
  event.preventDefault()
  event.stopImmediatePropagation()
  top.close()
}

const focus = (element: Element) => (element as HTMLElement).focus({ preventScroll: true })

function firstFocus(content: HTMLElement): HTMLElement {
  const elements = focusable(content)
  return (
    elements.find((element) => element.matches('[autofocus],[data-autofocus]')) ??
    elements.find((element) => element.matches(TEXT_FIELD)) ??
    elements[0] ??
    content
  )
}

const TEXT_FIELD = 'textarea,select,input:not([type=checkbox],[type=radio],[type=button],[type=submit],[type=reset])'
const FOCUSABLE = 'a[href],button,input:not([type=hidden]),textarea,select,summary,[tabindex]'

function focusable(content: HTMLElement): HTMLElement[] {
  return [...content.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(
    (element) =>
      element.tabIndex >= 0 &&
      !element.matches(':disabled') &&
      !element.closest('[inert]') &&
      element.checkVisibility?.({ visibilityProperty: true }) !== false,
  )
}
