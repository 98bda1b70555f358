import { ChevronDown, CircleAlert, CircleCheck, CircleX, Info, SquareTerminal } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { Card } from '../controls/Card'
import { anneauFocus, cn } from '../controls/classes'
import { localeAffichage } from '../texts'
import { type LigneConsole, modifierEtat, rapportPage } from './etatPage'

const compterErreurs = (lignes: readonly LigneConsole[]) => lignes.filter(({ type }) => type === 'Error').length

/** The console opens by itself at every new error. */
export function useConsoleOuverte(lignes: readonly LigneConsole[]) {
  const [ouverte, setOuverte] = useState(false)
  const erreurs = compterErreurs(lignes)
  useEffect(() => {
    if (erreurs > 0) setOuverte(true)
  }, [erreurs])
  return [ouverte, setOuverte] as const
}

interface ConsoleLectureProps {
  lignes: readonly LigneConsole[]
  ouverte: boolean
  onOuvrir: (ouverte: boolean) => void
}

/** What the operations of this page have told so far. */
export function ConsoleLecture({ lignes, ouverte, onOuvrir }: ConsoleLectureProps) {
  const { t, i18n } = useTranslation()
  const erreurs = compterErreurs(lignes)
  // The other languages have a word that is right after any number.
  const pluriel = erreurs > 1 && /^(fr|en|pt)/.test(i18n.language) ? 's' : ''
  return (
    <Card className={cn('min-w-0', ouverte && '@3xl:sticky @3xl:top-4')}>
      <button
        type="button"
        aria-expanded={ouverte}
        onClick={() => onOuvrir(!ouverte)}
        className={cn('flex w-full cursor-pointer items-center gap-2 rounded-xl p-5 text-left', anneauFocus)}
      >
        <SquareTerminal className="size-4.5 text-primary" aria-hidden="true" />
        <span className="flex-1 font-semibold text-base">{t('pages.lecture_carte.console.title')}</span>
        {lignes.length > 0 && (
          <span className={cn('text-xs tabular-nums', erreurs > 0 ? 'text-error' : 'text-muted-foreground')}>
            {lignes.length}
            {erreurs > 0 && ` · ${erreurs} ${t('desktop.reader.error')}${pluriel}`}
          </span>
        )}
        <ChevronDown
          className={cn('size-4 transition-transform duration-300', ouverte && 'rotate-180')}
          aria-hidden="true"
        />
      </button>
      <div className="px-5 pb-5">
        {ouverte ? (
          <Lignes lignes={lignes} />
        ) : (
          <p className="text-muted-foreground">
            {t(lignes.length > 0 ? 'readerMessages.details' : 'pages.lecture_carte.console.no_logs')}
          </p>
        )}
      </div>
    </Card>
  )
}

const APPARENCES = {
  Info: { Icone: Info, icone: 'text-info', texte: '' },
  Success: { Icone: CircleCheck, icone: 'text-success', texte: 'text-success' },
  Warning: { Icone: CircleAlert, icone: 'text-warning', texte: 'text-warning' },
  Error: { Icone: CircleX, icone: 'text-error', texte: 'text-error' },
}

function Lignes({ lignes }: { lignes: readonly LigneConsole[] }) {
  const { t, i18n } = useTranslation()
  const liste = useRef<HTMLDivElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: every new line scrolls
  useEffect(() => {
    liste.current?.scrollTo({ top: liste.current.scrollHeight })
  }, [lignes])

  function effacer() {
    modifierEtat({ lignes: [] })
    rapportPage.ajouterLog('Info', t('pages.lecture_carte.console.cleared'))
  }

  return (
    <>
      <div
        ref={liste}
        role="log"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: a list that scrolls must be reachable by keyboard
        tabIndex={0}
        className={cn('h-[440px] overflow-y-auto rounded-lg border bg-muted p-3 text-xs', anneauFocus)}
      >
        {lignes.length === 0 && <p className="text-muted-foreground">{t('pages.lecture_carte.console.no_logs')}</p>}
        {lignes.map(({ type, message, timestamp }, i) => {
          const { Icone, icone, texte } = APPARENCES[type]
          return (
            <p key={i} className="flex gap-2 py-0.5">
              <time className="text-muted-foreground tabular-nums">
                [{timestamp.toLocaleTimeString(localeAffichage(i18n.language))}]
              </time>
              <Icone className={cn('mt-px size-3.5 shrink-0', icone)} aria-hidden="true" />
              <span className={cn('min-w-0 break-words', texte)}>{message}</span>
            </p>
          )
        })}
      </div>
      {lignes.length > 0 && (
        <Button variant="outline" size="sm" className="mt-3 w-full" onClick={effacer}>
          {t('pages.lecture_carte.console.clear')}
        </Button>
      )}
    </>
  )
}
