/** What went wrong; nothing without a text. */
export function Alerte({ texte }: { texte: string }) {
  if (!texte) return null
  return (
    <p role="alert" className="rounded-lg border border-error/40 bg-error/10 px-3 py-2 text-error">
      {texte}
    </p>
  )
}
