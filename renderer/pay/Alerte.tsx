import { useEffect, useRef } from 'react'

/** What went wrong; nothing without a text. It comes into view, with the buttons that may stand below it. */
export function Alerte({ texte }: { texte: string }) {
  const alerte = useRef<HTMLParagraphElement>(null)
  useEffect(() => {
    if (texte) alerte.current?.scrollIntoView?.({ block: 'nearest' })
  }, [texte])
  if (!texte) return null
  return (
    <p
      ref={alerte}
      role="alert"
      className="scroll-my-20 rounded-lg border border-error/40 bg-error/10 px-3 py-2 text-error"
    >
      {texte}
    </p>
  )
}
