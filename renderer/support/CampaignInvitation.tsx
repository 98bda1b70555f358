import { Megaphone } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { FicheConducteur } from '../../shared/conducteurs'
import { Button } from '../controls/Button'
import { langueSupportee } from '../texts'
import { CampaignForm } from './campaigns/CampaignForm'
import type { IssueFinale } from './campaigns/campagnes'
import {
  eligibleCampaigns,
  finishCampaign,
  markCampaignsOffered,
  nextCampaignToAnnounce,
  wasCampaignShownThisSession,
} from './campaigns/decisions'
import type { Campaign } from './campaigns/modele'
import { canPresentCampaign, useFenetreLibre } from './campaigns/presentation'
import { ResultatCampagne } from './campaigns/ResultatCampagne'
import { type ListeCampagnes, refreshIntervalMs, useListeCampagnes } from './campaigns/useListeCampagnes'

interface CampaignInvitationProps {
  driver: FicheConducteur | null
  /** Campaigns may be loaded. */
  ready: boolean
  /** An invitation may show now. */
  allowed: boolean
  /** Told whether no campaign stands in the way of the community's own invitation. */
  onCommunityAllowedChange: (allowed: boolean) => void
}

interface CampagneOuverte {
  campagne: Campaign
  issue: IssueFinale | null
  /** Interface language in which it was opened. */
  langue: string
  /** The maker has changed it since. */
  modifiee: boolean
}

/** Asks the driver for his opinion or his help, when it does not disturb him: one question by itself in each run. */
export function CampaignInvitation({ driver, ready, allowed, onCommunityAllowedChange }: CampaignInvitationProps) {
  const { t, i18n } = useTranslation()
  const langue = langueSupportee(i18n.language)
  const [ouverte, setOuverte] = useState<CampagneOuverte | null>(null)
  const { liste, essayee, rafraichir } = useListeCampagnes(langue, ready, (recue) =>
    setOuverte((avant) => avant && actualiser(avant, recue)),
  )

  const enAttente = eligibleCampaigns(liste?.campagnes ?? []).filter(({ id }) => id !== ouverte?.campagne.id)
  const invitable = ready && allowed
  const libre = useFenetreLibre(invitable && (enAttente.length > 0 || ouverte !== null))
  const peutOuvrir = invitable && libre

  function ouvrir(campagne: Campaign | undefined) {
    if (!campagne) return
    markCampaignsOffered(enAttente)
    setOuverte({ campagne, issue: null, langue, modifiee: false })
  }

  function terminer(decision: 'done' | 'later' | 'prepare') {
    if (ouverte && !ouverte.issue && decision !== 'prepare') finishCampaign(ouverte.campagne.id, decision)
    setOuverte(null)
  }

  useEffect(() => {
    if (ouverte || !peutOuvrir || !liste) return
    const age = Date.now() - liste.recueLe
    const annoncee = nextCampaignToAnnounce(enAttente)
    if (annoncee && age >= 0 && age < refreshIntervalMs && canPresentCampaign()) ouvrir(annoncee)
  })

  const communaute = essayee && enAttente.length === 0 && !ouverte && !wasCampaignShownThisSession()
  useEffect(() => onCommunityAllowedChange(communaute), [communaute, onCommunityAllowedChange])

  if (!ouverte) {
    return (
      peutOuvrir &&
      enAttente.length > 0 && (
        <Button className="fixed right-5 bottom-5 z-30 shadow-lg" onClick={() => ouvrir(enAttente[0])}>
          <Megaphone aria-hidden="true" />
          {t('campaigns.available', { count: enAttente.length })}
        </Button>
      )
    )
  }

  const { campagne, modifiee } = ouverte
  const resultat = calculerResultat(ouverte, liste)
  if (resultat) {
    return (
      <ResultatCampagne
        open={peutOuvrir}
        titre={campagne.title}
        resultat={resultat}
        onFermer={() => terminer(resultat === 'unavailable' ? 'prepare' : 'done')}
        onActualiser={rafraichir}
        onSuivante={enAttente.length > 0 ? () => ouvrir(enAttente[0]) : undefined}
      />
    )
  }
  const carte = campagne.kind === 'driver_request' && driver?.NumeroCarteConduite
  return (
    <CampaignForm
      // Another text, or another driver's activities, are another answer.
      key={[campagne.id, campagne.revision, carte].join()}
      campaign={campagne}
      driver={driver}
      open={peutOuvrir}
      edited={modifiee}
      onDismiss={terminer}
      onResult={(issue) => {
        setOuverte((avant) => avant && recevoirIssue(avant, campagne, issue))
        if (issue === 'changed') rafraichir()
      }}
    />
  )
}

const revisionDe = ({ revision = 1 }: Campaign) => revision

/** The open campaign after a new list: its newest text, or gone with the language in which it stood. */
function actualiser(ouverte: CampagneOuverte, { campagnes, langue }: ListeCampagnes): CampagneOuverte | null {
  const recue = campagnes.find(({ id }) => id === ouverte.campagne.id)
  if (!recue) return ouverte.langue === langue || ouverte.issue ? ouverte : null
  const changee = revisionDe(recue) !== revisionDe(ouverte.campagne)
  return {
    ...ouverte,
    campagne: recue,
    modifiee: ouverte.modifiee || changee,
    issue: changee && ouverte.issue === 'changed' ? null : ouverte.issue,
  }
}

/** An answer may come back when another campaign, or a newer text, is already open. */
function recevoirIssue(ouverte: CampagneOuverte, envoyee: Campaign, issue: IssueFinale): CampagneOuverte {
  const memeTexte = revisionDe(ouverte.campagne) === revisionDe(envoyee)
  if (ouverte.campagne.id !== envoyee.id || (issue === 'changed' && !memeTexte)) return ouverte
  return { ...ouverte, issue }
}

function calculerResultat({ campagne, issue }: CampagneOuverte, liste: ListeCampagnes | null) {
  if (issue === 'sent' || issue === 'closed') return issue
  if (liste && !liste.campagnes.some(({ id }) => id === campagne.id)) {
    // Every campaign stands in the French list: one that is missing there is over.
    return liste.langue === 'fr' ? 'closed' : 'unavailable'
  }
  return issue === 'changed' ? 'unavailable' : null
}
