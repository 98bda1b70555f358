import { useMemo } from 'react'

const LIGNES = 200

/** A file of up to 120,000 lines: drawn in one piece it would hold the page for a second, in blocks it does not. */
export function ApercuTexte({ texte }: { texte: string }) {
  const blocs = useMemo(() => {
    const lignes = texte.split('\n')
    return Array.from({ length: Math.ceil(lignes.length / LIGNES) }, (_, bloc) =>
      lignes.slice(bloc * LIGNES, (bloc + 1) * LIGNES).join('\n'),
    )
  }, [texte])
  return (
    <pre className="mt-2 max-h-72 select-text overflow-auto rounded-lg border bg-muted p-3 font-mono text-xs leading-4">
      {blocs.map((bloc, numero) => (
        <span
          key={numero}
          className="block [content-visibility:auto]"
          style={{ containIntrinsicSize: `auto ${LIGNES}rem` }}
        >
          {bloc}
        </span>
      ))}
    </pre>
  )
}
