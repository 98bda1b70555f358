import { Headset } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { EnTetePage } from '../../controls/EnTetePage'
import { LoadingScreen } from '../../controls/LoadingScreen'
import { useConducteur } from '../../store/ConducteurContext'
import type { SupportStatus } from '../conversations'
import { nomComplet } from '../SupportNotificationContext'
import { supportService } from '../SupportService'
import { prendreBrouillon } from './brouillon'
import { Discussion } from './Discussion'
import {
  enregistrerDemande,
  estPremierMessageEnvoye,
  lireDemande,
  oublierDemande,
  type SupportFormData,
} from './demande'
import { FormulaireContact } from './FormulaireContact'

type Vue =
  /** What the driver did here before still has to be compared with what the server knows. */
  | { nom: 'verification'; demande: SupportFormData }
  | { nom: 'formulaire' }
  | { nom: 'discussion'; demande: SupportFormData; statut: SupportStatus | null }

/** Where the driver asks the support for help: first a form, then a chat. */
export function Support() {
  const { t } = useTranslation()
  const { conducteurActuel: conducteur } = useConducteur()
  const nomConducteur = conducteur ? nomComplet(conducteur) : ''
  const [vue, setVue] = useState(choisirVue)
  /** What he has changed in the form, in which his own name stands. */
  const [saisi, setSaisi] = useState(commencee)
  const saisie = { ...DEMANDE_VIDE, displayName: nomConducteur, ...saisi }

  /** The answer may be late: the driver has gone on meanwhile. */
  const recevoir = useEffectEvent((trouvee: SupportStatus | 'supprimee' | null) => {
    if (vue.nom === 'discussion') return
    const demande = lireDemande()
    if (trouvee === 'supprimee') oublierDemande()
    else if (demande) {
      // One that has not left yet is newer than what the server knows: it opens a conversation of its own.
      return setVue({ nom: 'discussion', demande, statut: estPremierMessageEnvoye() ? trouvee : null })
    }
    // A closed conversation can be read again, but not in place of a request that he has begun to write.
    else if (trouvee === 'closed' && !saisie.problemDescription) {
      return setVue({ nom: 'discussion', demande: saisie, statut: 'closed' })
    }
    setVue({ nom: 'formulaire' })
  })
  const verifier = useEffectEvent(() => {
    if (vue.nom !== 'discussion' && supportService.getUserId()) void chercherConversation().then(recevoir)
  })
  useEffect(() => verifier(), [])

  function saisir(champs: Partial<SupportFormData>) {
    commencee = champs
    setSaisi(champs)
  }

  function recommencer() {
    oublierDemande()
    supportService.disconnect()
    // What he was writing when the support ended the conversation begins the new request.
    saisir({ problemDescription: prendreBrouillon() })
    setVue({ nom: 'formulaire' })
  }

  function envoyer(saisie: SupportFormData) {
    const demande = { ...saisie, displayName: saisie.displayName.trim() || nomConducteur || 'Utilisateur' }
    enregistrerDemande(demande)
    saisir({})
    setVue({ nom: 'discussion', demande, statut: null })
  }

  switch (vue.nom) {
    case 'verification':
      return (
        <div className="p-4">
          <EnTetePage icone={Headset} titre={t('pages.support.title')} />
          <LoadingScreen fullScreen={false} className="py-16" />
        </div>
      )
    case 'formulaire':
      return (
        <FormulaireContact
          saisie={saisie}
          nomConducteur={nomConducteur}
          onSaisie={(champs) => saisir({ ...saisi, ...champs })}
          onEnvoyer={envoyer}
        />
      )
    case 'discussion':
      return <Discussion demande={vue.demande} statutInitial={vue.statut} onNouvelleDemande={recommencer} />
    default:
      return vue satisfies never
  }
}

/** What he has typed outlives the page, as it does in the chat: the form itself sends him to the help first. */
let commencee: Partial<SupportFormData> = {}

const DEMANDE_VIDE: SupportFormData = { reason: '', displayName: '', problemDescription: '' }

function choisirVue(): Vue {
  const demande = lireDemande()
  if (!demande || !supportService.getUserId()) return { nom: 'formulaire' }
  // Followed in the background, the conversation is as the server has it.
  if (!supportService.getIsConnected()) return { nom: 'verification', demande }
  return { nom: 'discussion', demande, statut: supportService.getConversationStatus() }
}

/** Null also when the service does not answer: then what this computer remembers counts. */
async function chercherConversation(): Promise<SupportStatus | 'supprimee' | null> {
  try {
    const conversations = await supportService.listConversations()
    if (conversations.length === 0) return estPremierMessageEnvoye() ? 'supprimee' : null
    return conversations.some(({ status }) => status === 'active') ? 'active' : 'closed'
  } catch {
    return null
  }
}
