/*
 * Shows the conversation with the support and lets the driver write, answer a message, send his
 * log or ask for remote assistance. useDiscussion holds the connection, the status and the
 * messages; the text being written and the message it answers live in the draft store, which this
 * component reads through useBrouillon and changes through its functions. Nothing can be sent
 * unless the chat is connected and the conversation open. A failed message goes back into the
 * draft with a notification, whereas trouble with the log is noted in the chat itself.
 */
import { Headset } from 'lucide-react'
import { useEffect, useReducer } from 'react'
import { useTranslation } from 'react-i18next'
import { errorMessage } from '../../../shared/errorMessage'
import { Button } from '../../controls/Button'
import { cn } from '../../controls/classes'
import { EnTetePage } from '../../controls/EnTetePage'
import { useDialog } from '../../dialogs/DialogProvider'
import { useConducteur } from '../../store/ConducteurContext'
import type { SupportStatus } from '../conversations'
import { modifierBrouillon, rendreBrouillon, useBrouillon, viderBrouillon } from './brouillon'
import type { SupportFormData } from './demande'
import { decrireJournal } from './journalLecture'
import { MessageChat } from './MessageChat'
import { RemoteAssistance } from './RemoteAssistance'
import { Saisie } from './Saisie'
import { type Connexion, useDiscussion, useFinDeListe } from './useDiscussion'

interface DiscussionProps {
  demande: SupportFormData
  statutInitial: SupportStatus | null
  /** The driver opens a new request, or the support has deleted this one. */
  onNouvelleDemande: () => void
}

/** The chat with the support. */
export function Discussion({ demande, statutInitial, onNouvelleDemande }: DiscussionProps) {
  const { t } = useTranslation()
  const { numeroCarteActuel: carte } = useConducteur()
  const { showNotification } = useDialog()
  const discussion = useDiscussion(demande, statutInitial, onNouvelleDemande)
  const { connexion, statut, entrees } = discussion
  const { texte, reponseA } = useBrouillon()
  const finDeListe = useFinDeListe(entrees)
  // Its only effect is a new render, which lets the messages below recompute their relative times.
  useHeurePassee()

  // Finds the quoted message by its identifier. A message whose original is not in the list is
  // shown without a quotation.
  const citees = new Map(entrees.map((entree) => [entree.id, entree]))
  const fermee = statut === 'closed'
  // Governs the input, the log button and remote assistance alike, so that they are enabled and
  // disabled together.
  const peutEcrire = connexion === 'connecte' && !fermee

  async function envoyer() {
    // Blank text is not sent, and what leaves is the trimmed text. The right to write is tested
    // here too, so it holds however Saisie calls this function.
    const message = texte.trim()
    if (!message || !peutEcrire) return
    // Emptied before the wait and not after it: otherwise whatever the driver types while the
    // message is on its way would be wiped when it succeeds.
    viderBrouillon()
    try {
      await discussion.envoyer(message, reponseA)
    } catch (erreur) {
      // Puts back both the text and the message it answers, so that he can try again without
      // retyping. The text returns trimmed.
      rendreBrouillon({ texte: message, reponseA })
      // An error without a message of its own is explained by the notice of a closed conversation.
      const raison = errorMessage(erreur) || t('pages.support.chat.closed_notice')
      showNotification({
        type: 'error',
        title: t('desktop.assistance.failedSend'),
        message: raison,
        autoCloseDelay: 8000,
      })
    }
  }

  async function envoyerJournal() {
    try {
      const journal = await hostBridge.cardReading.readLogFile()
      // No log to send is not an error: a note says so in the chat, and nothing is sent.
      if (!journal) return discussion.noter(t('pages.support.chat.no_log'))
      const { texte, piece } = decrireJournal(journal, t)
      // Sent with no reference to another message, and the draft is left alone: a half-written
      // text survives the sending of the log.
      await discussion.envoyer(texte, null, piece)
    } catch (erreur) {
      discussion.noter(t('pages.support.chat.log_error', { error: errorMessage(erreur) }))
    }
  }

  return (
    <div className="flex h-full min-h-120 flex-col gap-4 p-4">
      <EnTetePage icone={Headset} titre={t('pages.support.title')}>
        <StatutConnexion connexion={connexion} />
      </EnTetePage>

      <ol
        {...finDeListe}
        className="min-h-40 flex-1 space-y-4 overflow-y-auto rounded-xl border bg-card p-4"
        aria-live="polite"
      >
        {entrees.length === 0 && (
          <li className="grid h-full place-content-center gap-1 text-center text-muted-foreground">
            <p>{t('pages.support.no_messages')}</p>
            {connexion !== 'connecte' && <p className="text-xs">{t('pages.support.connecting')}</p>}
          </li>
        )}
        {entrees.map((entree) => (
          <MessageChat
            key={entree.id}
            entree={entree}
            citee={citees.get(entree.replyToMessageId ?? '')}
            onRepondre={fermee ? undefined : (reponseA) => modifierBrouillon({ reponseA })}
          />
        ))}
      </ol>

      {fermee && (
        <div className="flex flex-wrap items-center gap-3 rounded-xl border border-warning/40 bg-warning/10 p-3">
          <p className="min-w-0 flex-1">{t('pages.support.chat.closed_notice')}</p>
          <Button onClick={onNouvelleDemande}>{t('pages.support.chat.new_ticket')}</Button>
        </div>
      )}

      <Saisie
        texte={texte}
        citee={citees.get(reponseA ?? '')}
        indication={t(`pages.support.${fermee ? 'chat.placeholder_closed' : INDICATIONS[connexion]}`)}
        disabled={!peutEcrire}
        onTexte={(texte) => modifierBrouillon({ texte })}
        onAnnulerReponse={() => modifierBrouillon({ reponseA: null })}
        onEnvoyer={envoyer}
      />

      <footer className="flex flex-wrap items-start gap-3">
        <Button variant="outline" size="sm" disabled={!peutEcrire} onClick={envoyerJournal}>
          {t('pages.support.chat.send_log')}
        </Button>
        <RemoteAssistance disabled={!peutEcrire} />
        {demande.displayName && (
          <p className="ml-auto self-center text-muted-foreground text-xs">
            {t('pages.support.chat.connected_as', { name: demande.displayName })}
            {carte && ` (${carte})`}
          </p>
        )}
      </footer>
    </div>
  )
}

/**
 * Keys under "pages.support." for the hint in the input. A lost connection gives the same hint as
 * a first one; the badge in the header tells the two apart. A closed conversation takes precedence
 * over all three.
 */
const INDICATIONS: Record<Connexion, string> = {
  connexion: 'status.connecting',
  connecte: 'chat.placeholder',
  deconnecte: 'status.connecting',
}

/**
 * Each text is the last part of a "pages.support.status." key. Both tables are typed by Connexion,
 * so a new state does not compile until it has its entry here and above.
 */
const STATUTS: Record<Connexion, { texte: string; couleur: string }> = {
  connexion: { texte: 'connecting', couleur: 'bg-yellow-400' },
  connecte: { texte: 'connected', couleur: 'bg-green-500' },
  deconnecte: { texte: 'disconnected', couleur: 'bg-red-500' },
}

/**
 * The coloured dot only repeats the words beside it; role="status" lets screen readers announce a
 * change.
 */
function StatutConnexion({ connexion }: { connexion: Connexion }) {
  const { t } = useTranslation()
  const { texte, couleur } = STATUTS[connexion]
  return (
    <p
      role="status"
      className="flex items-center gap-2.5 rounded-full border bg-card py-1.5 pr-4 pl-3 font-medium text-xs"
    >
      <span className={cn('size-2.5 rounded-full', couleur)} />
      {t(`pages.support.status.${texte}`)}
    </p>
  )
}

/** Draws the chat again each minute: "two minutes ago" does not last. */
function useHeurePassee(): void {
  // The count itself is never read. It only has to differ each time, since React skips the render
  // when the state stays the same.
  const [, redessiner] = useReducer((fois: number) => fois + 1, 0)
  useEffect(() => {
    const minuterie = setInterval(redessiner, 60_000)
    // Without this the timer would go on after the chat has been left.
    return () => clearInterval(minuterie)
  }, [])
}
