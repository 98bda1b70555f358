import type { ComponentProps, ReactNode } from 'react'

interface TachographActivityIconProps extends ComponentProps<'svg'> {
  /** A label as stored ("Conduite", "Saisie manuelle : Travail") or a plain kind ("conduite", "inconnu"). */
  activite: string
}

/** The sign that the tachograph itself shows for an activity, in the colour of the surrounding text. */
export function TachographActivityIcon({ activite, ...props }: TachographActivityIconProps) {
  const nature = activite
    .replace(/^.* : /, '')
    .toLowerCase()
    .replace(/é/g, 'e')
  return (
    <svg
      viewBox="0 0 24 24"
      width={16}
      height={16}
      fill="none"
      stroke="currentColor"
      strokeWidth={2.25}
      aria-hidden="true"
      {...props}
    >
      {SIGNES[nature] ?? INCONNU}
    </svg>
  )
}

const TRAVAIL = (
  <>
    <path d="M4.5 20.5 17 6.5M19.5 20.5 7 6.5" />
    <path d="m14.2 4 5.6 5M9.8 4 4.2 9" strokeWidth={4.5} />
  </>
)
const REPOS = <path d="M3 5v14M3 14h18v5" />
const INCONNU = (
  <>
    <path d="M7.5 8.5a4.5 4.5 0 1 1 6.8 3.9c-1.5.9-2.3 1.7-2.3 3.4" strokeLinecap="round" />
    <circle cx="12" cy="20" r="1.5" fill="currentColor" stroke="none" />
  </>
)
const SIGNES: Record<string, ReactNode> = {
  conduite: (
    <>
      <circle cx="12" cy="12" r="9" />
      <circle cx="12" cy="12" r="2.75" fill="currentColor" stroke="none" />
    </>
  ),
  travail: TRAVAIL,
  'autre travail': TRAVAIL,
  repos: REPOS,
  pause: REPOS,
  disponibilite: <path d="M4 4h16v16H4zM4 20 20 4" />,
}
