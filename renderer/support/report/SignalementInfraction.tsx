import { useId, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { errorMessage } from '../../../shared/errorMessage'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import { estSignalementEvenement } from '../../analysis/catalogue'
import type { EvenementReglementaire } from '../../analysis/engine/evenement'
import { libelleEvenementRapport } from '../../analysis/libelles'
import { Button } from '../../controls/Button'
import { Label } from '../../controls/Label'
import { useNaviguer } from '../../controls/Lien'
import { Textarea } from '../../controls/Textarea'
import { Dialog } from '../../dialogs/Dialog'
import type { ParametresEnregistres } from '../../store/parametres'
import { langueSupportee } from '../../texts'
import { obtenirFormateur } from '../../texts/dates'
import { rendreBrouillon } from '../chat/brouillon'
import { enregistrerDemande, noterPremierMessageEnvoye } from '../chat/demande'
import { REPORT_EXISTS, supportService } from '../SupportService'
import { ApercuTexte } from './ApercuTexte'
import { commentaireSignalementValide } from './commentaire'
import type { DossierSignalement } from './dossierSignalement'
import { type PieceJointe, TAILLE_MAX, useDossier } from './useDossier'

interface SignalementInfractionProps {
  evenement: EvenementReglementaire
  carte: NumeroCarte
  /** The driver's settings. */
  params: ParametresEnregistres
  /** The driver's name. */
  nom: string
  fermer: () => void
}

const LONGUEUR_COMMENTAIRE = 4000

/** Lets the driver dispute a result: the support gets his explanation, with the records on which the result rests. */
export function SignalementInfraction({ evenement, carte, params, nom, fermer }: SignalementInfractionProps) {
  const { t, i18n } = useTranslation()
  const naviguer = useNaviguer()
  const { piece, erreur: erreurPreparation } = useDossier(evenement, carte, params)
  const [commentaire, setCommentaire] = useState('')
  const [erreur, setErreur] = useState('')
  const [etape, setEtape] = useState<'saisie' | 'envoi' | 'bloque'>('saisie')
  /** Set at once: a second click must not send a second report. */
  const verrou = useRef(false)

  const estAvis = estSignalementEvenement(evenement)
  const enEnvoi = etape === 'envoi'
  const tropGrande = piece !== null && piece.octets > TAILLE_MAX
  const texte = commentaire.trim()
  const valide = commentaireSignalementValide(texte)

  async function envoyer() {
    if (!piece || verrou.current || tropGrande || !valide) return
    verrou.current = true
    setEtape('envoi')
    setErreur('')
    try {
      await supportService.connect(nom, { reason: 'bug', problemDescription: texte, cardNumber: carte })
      // The support page then opens on this conversation, and adds no message of its own.
      enregistrerDemande({ reason: 'bug', displayName: nom, problemDescription: '' })
      noterPremierMessageEnvoye()
      // The support's server knows reports by the French words, in every language.
      const sujet = estAvis ? t('infractionReport.noticeSubject') : 'Signalement d’infraction'
      const message = `${texte}\n\n${sujet} : ${evenement.TypeEvenement}\n${evenement.DateHeureDebutLocale}`
      await supportService.sendInfractionReport(message, carte, {
        filename: `signalement-infraction-${evenement.CodeEvenement}-${Date.now()}.json`,
        content: piece.json,
        type: 'application/json',
      })
      fermer()
      void naviguer('/support')
    } catch (echec) {
      const existe = errorMessage(echec) === REPORT_EXISTS
      setEtape(existe ? 'bloque' : 'saisie')
      if (!existe) setErreur(`${t('infractionReport.sendError')} ${errorMessage(echec)}`)
    } finally {
      verrou.current = false
    }
  }

  return (
    <Dialog
      open
      onOpenChange={() => !enEnvoi && fermer()}
      keepsTyping={texte !== ''}
      title={t(estAvis ? 'infractionReport.noticeTitle' : 'infractionReport.title')}
      className="max-w-2xl"
      bodyClassName="space-y-4"
    >
      <p className="font-semibold">{nommer(evenement, i18n.language)}</p>
      {etape === 'bloque' ? (
        <DejaSignale commentaire={texte} fermer={fermer} />
      ) : (
        <>
          <p className="text-muted-foreground text-xs leading-relaxed">{t('infractionReport.privacy')}</p>
          <p className="text-xs">{t('infractionReport.limit')}</p>
          {!piece && !erreurPreparation && <p role="status">{t('infractionReport.loading')}</p>}
          {piece && (
            <>
              <Extrait piece={piece} />
              <Commentaire valeur={commentaire} valide={valide} disabled={enEnvoi} onChange={setCommentaire} />
            </>
          )}
          {tropGrande && <Alerte texte={t('infractionReport.tooLarge')} />}
          {(erreur || erreurPreparation) && <Alerte texte={erreur || erreurPreparation} />}
          <div className="flex justify-end gap-2">
            <Button variant="outline" disabled={enEnvoi} onClick={fermer}>
              {t('infractionReport.cancel')}
            </Button>
            <Button disabled={!piece || enEnvoi || tropGrande || !valide} onClick={envoyer}>
              {t(enEnvoi ? 'infractionReport.sending' : 'infractionReport.send')}
            </Button>
          </div>
        </>
      )}
    </Dialog>
  )
}

/** The analysis itself names its results in French only, but says more than the title on the page. */
const nommer = (evenement: EvenementReglementaire, langue: string) =>
  langueSupportee(langue) === 'fr' ? evenement.TypeEvenement : libelleEvenementRapport(evenement, langue)

/** What the driver has just written goes on in the chat. */
function DejaSignale({ commentaire, fermer }: { commentaire: string; fermer: () => void }) {
  const { t } = useTranslation()
  const naviguer = useNaviguer()
  const continuer = () => {
    rendreBrouillon({ texte: commentaire, reponseA: null })
    fermer()
    void naviguer('/support')
  }
  return (
    <>
      <p role="alert">{t('infractionReport.blocked')}</p>
      <Textarea
        readOnly
        value={commentaire}
        aria-label={t('infractionReport.comment')}
        className="min-h-28"
        onFocus={({ target }) => target.select()}
      />
      <div className="flex justify-end gap-2">
        <Button variant="outline" onClick={fermer}>
          {t('infractionReport.close')}
        </Button>
        <Button onClick={continuer}>{t('infractionReport.openSupport')}</Button>
      </div>
    </>
  )
}

function Extrait({ piece: { dossier, json, octets } }: { piece: PieceJointe }) {
  const { t, i18n } = useTranslation()
  const [ouvert, setOuvert] = useState(false)
  const { debutUtc, finUtc } = dossier.contexte
  const jour = (utc: string) => ecrireJour(utc, i18n.language, dossier)
  return (
    <section className="space-y-2">
      <p>
        {t('infractionReport.range', {
          start: jour(debutUtc),
          end: jour(finUtc),
          count: dossier.activites.length,
          size: Math.ceil(octets / 1024),
        })}
      </p>
      <p className="text-muted-foreground text-xs">{t('infractionReport.current')}</p>
      <details onToggle={({ currentTarget }) => setOuvert(currentTarget.open)}>
        <summary className="cursor-pointer text-primary">{t('infractionReport.preview')}</summary>
        {ouvert && <ApercuTexte texte={json} />}
      </details>
    </section>
  )
}

const ecrireJour = (utc: string, langue: string, { profil }: DossierSignalement) =>
  obtenirFormateur(langue, { dateStyle: 'short', timeZone: profil.fuseauHoraire }).format(new Date(utc))

interface CommentaireProps {
  valeur: string
  valide: boolean
  disabled: boolean
  onChange: (valeur: string) => void
}

function Commentaire({ valeur, valide, disabled, onChange }: CommentaireProps) {
  const { t } = useTranslation()
  const id = useId()
  return (
    <div className="space-y-2">
      <Label htmlFor={id}>{t('infractionReport.comment')}</Label>
      <Textarea
        id={id}
        // It appears after the dialog: until now the focus is on "close", which the first blank would press.
        autoFocus
        value={valeur}
        maxLength={LONGUEUR_COMMENTAIRE}
        placeholder={t('infractionReport.placeholder')}
        disabled={disabled}
        aria-invalid={valeur.trim() !== '' && !valide}
        aria-describedby={`${id}-aide`}
        className="min-h-28"
        onChange={({ target }) => onChange(target.value)}
      />
      <p id={`${id}-aide`} className="text-muted-foreground text-xs">
        {t('infractionReport.greeting')}
      </p>
    </div>
  )
}

const Alerte = ({ texte }: { texte: string }) => (
  <p role="alert" className="rounded-lg border border-error/40 bg-error/10 p-3 text-error">
    {texte}
  </p>
)
