import { type ReactNode, useId, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../controls/Button'
import { Card } from '../../controls/Card'
import { Label } from '../../controls/Label'
import { Select, SelectItem } from '../../controls/Select'
import { Switch } from '../../controls/Switch'
import { envoyerQuestionnaire, PROFILS_DISPONIBLES, SOURCES_DISPONIBLES } from './envoyerQuestionnaire'

/** How long a message stays before the program goes on. */
const DELAI_MESSAGE_MS = 3000

/** What a new installation asks before its first page. */
export function Questionnaire({ onComplete }: { onComplete: () => void }) {
  const { t } = useTranslation()
  const idAccord = useId()
  const listes = useRef<HTMLElement>(null)
  const [source, setSource] = useState('')
  const [profil, setProfil] = useState('')
  const [accepte, setAccepte] = useState(true)
  const [envoi, setEnvoi] = useState<'a_faire' | 'en_cours' | 'fait'>('a_faire')
  const [erreur, setErreur] = useState<string | null>(null)

  const repondre = (retenir: (valeur: string) => void) => (valeur: string) => {
    retenir(valeur)
    setErreur(null)
  }

  async function handleValider() {
    const manquant = source ? (profil ? null : 'profile') : 'source'
    if (manquant) {
      listes.current?.querySelector<HTMLSelectElement>(`[name=${manquant}]`)?.focus()
      return setErreur(`select_${manquant}`)
    }
    setErreur(null)
    setEnvoi('en_cours')
    const envoye = await envoyerQuestionnaire(source, profil, accepte)
    setEnvoi('fait')
    if (envoye || !accepte) return onComplete()
    setErreur('send_failed')
    setTimeout(onComplete, DELAI_MESSAGE_MS)
  }

  return (
    <main ref={listes} className="mx-auto flex min-h-full max-w-xl flex-col justify-center gap-3 px-6 pb-4">
      <header className="mb-1 text-center">
        <p className="text-4xl leading-tight" aria-hidden="true">
          👋
        </p>
        <h1 className="mt-2 font-title text-2xl">{t('pages.questionnaire.welcome_title')}</h1>
        <p className="mt-1 text-muted-foreground">{t('pages.questionnaire.welcome_subtitle')}</p>
      </header>
      <Choix question="source" reponses={SOURCES_DISPONIBLES} valeur={source} onChoisir={repondre(setSource)} />
      <Choix question="profile" reponses={PROFILS_DISPONIBLES} valeur={profil} onChoisir={repondre(setProfil)} />
      <Question titre={t('pages.questionnaire.stats.title')}>
        <p>{t('pages.questionnaire.stats.question')}</p>
        <div className="text-muted-foreground">
          <p>{t('pages.questionnaire.stats.help_intro')}</p>
          <ul className="list-disc pl-5">
            <li>{t('pages.questionnaire.stats.help_1')}</li>
            <li>{t('pages.questionnaire.stats.help_2')}</li>
            <li>{t('pages.questionnaire.stats.help_3')}</li>
          </ul>
        </div>
        <p className="text-muted-foreground text-xs">{t('pages.questionnaire.stats.privacy')}</p>
        <div className="flex items-center gap-3">
          <Switch id={idAccord} checked={accepte} onCheckedChange={setAccepte} />
          <Label htmlFor={idAccord} className="cursor-pointer">
            {t(`pages.questionnaire.stats.${accepte ? 'accept' : 'decline'}`)}
          </Label>
        </div>
      </Question>
      <Button variant="gradient" size="lg" className="w-full" disabled={envoi !== 'a_faire'} onClick={handleValider}>
        {t(`pages.questionnaire.${envoi === 'en_cours' ? 'submitting' : 'submit'}`)}
      </Button>
      {/* In place of the hint, so that nothing moves. */}
      {erreur ? (
        <p ref={montrer} role="alert" className="scroll-mb-4 text-center text-error text-xs">
          {t(`pages.questionnaire.error.${erreur}`)}
        </p>
      ) : (
        <p className="text-center text-muted-foreground text-xs">{t('pages.questionnaire.settings_hint')}</p>
      )}
    </main>
  )
}

/** In a low window the message stands below the edge, where nobody would look for it. */
const montrer = (message: HTMLElement | null) => message?.scrollIntoView?.({ block: 'nearest' })

interface ChoixProps {
  question: 'source' | 'profile'
  reponses: Record<string, string>
  valeur: string
  onChoisir: (valeur: string) => void
}

function Choix({ question, reponses, valeur, onChoisir }: ChoixProps) {
  const { t } = useTranslation()
  const cle = `pages.questionnaire.${question}`
  return (
    <Question titre={t(`${cle}.title`)}>
      <Select
        name={question}
        aria-label={t(`${cle}.title`)}
        value={valeur}
        onChange={({ target }) => onChoisir(target.value)}
      >
        <SelectItem value="">{t(`${cle}.placeholder`)}</SelectItem>
        {Object.entries(reponses).map(([nom, envoyee]) => (
          <SelectItem key={nom} value={envoyee}>
            {t(`${cle}.options.${nom}`)}
          </SelectItem>
        ))}
      </Select>
    </Question>
  )
}

function Question({ titre, children }: { titre: string; children: ReactNode }) {
  const idTitre = useId()
  return (
    <Card aria-labelledby={idTitre} className="space-y-3 p-4">
      <h2 id={idTitre} className="font-semibold text-base">
        {titre}
      </h2>
      {children}
    </Card>
  )
}
