import { ArrowRight, CircleHelp, MessageCircle, Search, Sparkles, UsersRound } from 'lucide-react'
import { type CSSProperties, type ReactNode, useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Accordion, AccordionContent, AccordionItem, AccordionTrigger } from '../controls/Accordion'
import { Badge } from '../controls/Badge'
import { Button } from '../controls/Button'
import { Card, CardContent, CardDescription, CardHeader, CardTitle } from '../controls/Card'
import { anneauFocus, cn } from '../controls/classes'
import { Input } from '../controls/Input'
import { Lien } from '../controls/Lien'
import { CommunityLinks } from '../support/CommunityLinks'
import { compterQuestions, filtrerRubriques, lireRubriques, type Rubrique } from './questions'
import { renderTextWithLinks } from './renderTextWithLinks'

/** The help centre: questions and answers by subject, with a search. */
export function Aide() {
  const { t, i18n } = useTranslation()
  const [choisie, setChoisie] = useState<string | null>(null)
  const [recherche, setRecherche] = useState('')
  // biome-ignore lint/correctness/useExhaustiveDependencies: another language, other questions
  const rubriques = useMemo(() => lireRubriques((cle) => t(cle, { returnObjects: true })), [t, i18n.language])
  const montrees = filtrerRubriques(rubriques, choisie, recherche)
  const trouvees = compterQuestions(montrees)

  return (
    <div className="mx-auto max-w-6xl space-y-4 p-4">
      <header className="rounded-xl border bg-primary/7 px-6 py-7 text-center">
        <h1 className="flex items-center justify-center gap-3 font-title text-xl">
          <CircleHelp aria-hidden="true" className="size-7 text-primary" />
          {t('pages.help.title')}
        </h1>
        <p className="mt-1 text-muted-foreground">{t('pages.help.subtitle')}</p>
        <div className="relative mx-auto mt-5 max-w-xl">
          <Search aria-hidden="true" className="absolute top-3 left-3 size-4 text-muted-foreground" />
          <Input
            type="search"
            aria-label={t('pages.help.search_placeholder')}
            placeholder={t('pages.help.search_placeholder')}
            value={recherche}
            onChange={({ target }) => setRecherche(target.value)}
            className="pl-9"
          />
        </div>
      </header>
      <div className="grid items-start gap-6 lg:grid-cols-[max-content_minmax(0,1fr)]">
        <ListeCategories rubriques={rubriques} choisie={choisie} onChoisir={setChoisie} />
        <div className="min-w-0 space-y-6">
          {montrees.map((rubrique) => (
            <Reponses key={rubrique.cle} rubrique={rubrique} />
          ))}
          {montrees.length === 0 && (
            <Card className="flex flex-col items-center gap-3 px-6 py-10 text-center text-muted-foreground">
              <Search aria-hidden="true" className="size-8" />
              {t('pages.help.no_results')}
            </Card>
          )}
          <Card>
            <CardHeader>
              <CardTitle>
                <MessageCircle aria-hidden="true" />
                {t('pages.help.still_stuck.title')}
              </CardTitle>
              <CardDescription>{t('pages.help.still_stuck.description')}</CardDescription>
              <Button asChild className="mt-2 w-fit">
                <Lien to="/support">
                  {t('pages.help.still_stuck.cta')}
                  <ArrowRight aria-hidden="true" />
                </Lien>
              </Button>
            </CardHeader>
          </Card>
          <Card>
            <CardHeader>
              <CardTitle>
                <UsersRound aria-hidden="true" />
                {t('community.help_title')}
              </CardTitle>
              <CardDescription>{t('community.help_description')}</CardDescription>
            </CardHeader>
            <CardContent>
              <CommunityLinks />
            </CardContent>
          </Card>
          {recherche !== '' && trouvees > 0 && (
            <p role="status" className="text-center text-muted-foreground text-xs">
              {t('pages.help.questions_count', { count: trouvees })}
            </p>
          )}
        </div>
      </div>
    </div>
  )
}

/** Everything of a subject is drawn in its hue. */
const teinter = (teinte?: string) => ({ '--teinte': teinte ?? 'var(--primary)' }) as CSSProperties

interface ListeCategoriesProps {
  rubriques: readonly Rubrique[]
  choisie: string | null
  onChoisir: (cle: string | null) => void
}

function ListeCategories({ rubriques, choisie, onChoisir }: ListeCategoriesProps) {
  const { t } = useTranslation()
  return (
    <nav aria-label={t('pages.help.all_categories')} className="space-y-0.5 lg:sticky lg:top-4">
      <Entree
        nombre={compterQuestions(rubriques)}
        choisie={choisie === null}
        onChoisir={() => onChoisir(null)}
        label={t('pages.help.all_categories')}
      >
        <Sparkles aria-hidden="true" />
      </Entree>
      <hr className="my-2" />
      {rubriques.map(({ cle, label, Icone, teinte, questions }) => (
        <Entree
          key={cle}
          teinte={teinte}
          nombre={questions.length}
          choisie={choisie === cle}
          onChoisir={() => onChoisir(cle)}
          label={label}
        >
          <Icone aria-hidden="true" />
        </Entree>
      ))}
    </nav>
  )
}

interface EntreeProps {
  label: string
  nombre: number
  choisie: boolean
  onChoisir: () => void
  teinte?: string
  children: ReactNode
}

function Entree({ label, nombre, choisie, onChoisir, teinte, children }: EntreeProps) {
  return (
    <button
      type="button"
      aria-pressed={choisie}
      title={label}
      onClick={onChoisir}
      style={teinter(teinte)}
      className={cn(
        'flex h-9 w-full cursor-pointer items-center gap-2.5 rounded-lg border border-transparent px-3 text-left hover:bg-accent',
        '[&_svg]:size-4 [&_svg]:shrink-0 [&_svg]:text-(--teinte)',
        choisie && 'border-(--teinte)/40 bg-(--teinte)/10 font-medium',
        anneauFocus,
      )}
    >
      {children}
      <span className="min-w-0 flex-1 truncate">{label}</span>
      <Badge variant="secondary" className="px-2 tabular-nums">
        {nombre}
      </Badge>
    </button>
  )
}

function Reponses({ rubrique: { cle, label, Icone, teinte, questions } }: { rubrique: Rubrique }) {
  return (
    <section aria-label={label} style={teinter(teinte)}>
      <h2 className="mb-2 flex items-center gap-2 font-semibold text-[color-mix(in_srgb,var(--teinte)_55%,var(--foreground))] text-xs uppercase tracking-wider">
        <Icone aria-hidden="true" className="size-4" />
        {label}
        <span className="text-muted-foreground tabular-nums">{questions.length}</span>
        <span className="h-px flex-1 bg-(--teinte)/30" />
      </h2>
      <Accordion>
        {questions.map(({ q, a }, rang) => (
          <AccordionItem key={`${cle}-${rang}`} value={`${cle}-${rang}`}>
            <AccordionTrigger>
              <span className="size-1.5 shrink-0 rounded-full bg-(--teinte)" />
              {q}
            </AccordionTrigger>
            <AccordionContent>
              <p className="mx-3 mt-1 mb-3 whitespace-pre-line rounded-r-lg border-(--teinte) border-l-4 bg-(--teinte)/7 px-4 py-3 leading-6">
                {renderTextWithLinks(a)}
              </p>
            </AccordionContent>
          </AccordionItem>
        ))}
      </Accordion>
    </section>
  )
}
