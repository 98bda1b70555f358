import { postJson } from '../../server/fetchService'
import { setUsageStatisticsConsent } from '../../server/usage/consentement'
import { getOrCreateInstallationId } from '../../server/usage/installation'
import { APP_VERSION } from '../../server/version'
import { sauvegarderParametresGlobaux } from '../../store/parametres'

/** The values sent, in French whatever the interface speaks; the list shows the text of the key. */
export const SOURCES_DISPONIBLES = {
  search: 'Moteur de recherche (Google, Bing...)',
  referral: "Recommandation d'un collègue/ami",
  forum: 'Forum routier',
  social: 'Réseaux sociaux (Facebook, Instagram...)',
  discord: 'Discord',
  other: 'Autre',
}

export const PROFILS_DISPONIBLES = {
  international: 'Conducteur routier international',
  regional: 'Conducteur régional/national',
  urban: 'Conducteur urbain',
  manager: "Gérant d'entreprise de transport",
  instructor: 'Formateur/Enseignant',
  other: 'Autre',
}

/** Stores that the questions were answered and, with the driver's consent, sends the answers. False when either failed. */
export async function envoyerQuestionnaire(
  sourceDecouverte: string,
  profil: string,
  accepteStatistiques: boolean,
): Promise<boolean> {
  try {
    const installationUuid = await getOrCreateInstallationId()
    await setUsageStatisticsConsent(accepteStatistiques)
    await sauvegarderParametresGlobaux({ installationUuid, questionnaireRempli: true, accepteStatistiques })
    if (!accepteStatistiques) {
      console.log("[Questionnaire] L'utilisateur a refusé les statistiques anonymes")
      return true
    }
    const donnees = {
      type: 'questionnaire',
      uuid: installationUuid,
      source: sourceDecouverte,
      profil,
      version: APP_VERSION,
      os: navigator.platform,
      timestamp: new Date().toISOString(),
      accepteStatistiques,
    }
    console.log('[Questionnaire] Envoi des données:', donnees)
    const { ok, status } = await postJson('api', '/api/analytics/questionnaire', donnees)
    if (ok) console.log('[Questionnaire] Questionnaire envoyé avec succès')
    else console.warn("[Questionnaire] Échec de l'envoi: ", status)
    return ok
  } catch (erreur) {
    console.error("[Questionnaire] Erreur lors de l'envoi:", erreur)
    return false
  }
}
