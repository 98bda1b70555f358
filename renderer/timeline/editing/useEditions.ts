import { useTranslation } from 'react-i18next'
import type { ActiviteCarte } from '../../../shared/activiteCarte'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import { useDialog } from '../../dialogs/DialogProvider'
import { estActiviteManuelle } from '../../store/activiteManuelle'
import { sauvegarderActiviteManuelle, sauvegarderOverride, supprimerOverride } from '../../store/corrections'
import { sauvegarderNote } from '../../store/notes'
import { traduireEchec } from '../../texts/traduireEchec'

/** What the driver writes into his days. Each operation answers whether it was stored, and tells him when it failed. */
export function useEditions(carte: NumeroCarte, onRefresh: (() => void) | undefined) {
  const { t } = useTranslation()
  const { showNotification } = useDialog()

  async function ecrire(echec: string, ecriture: Promise<void>): Promise<boolean> {
    try {
      await ecriture
    } catch (erreur) {
      console.error(echec, erreur)
      const titre = t('common.error')
      showNotification({ type: 'error', title: titre, message: `${titre} : ${traduireEchec(erreur)}` })
      return false
    }
    onRefresh?.()
    return true
  }

  return {
    /** Times as HH:MM; an activity that does not end after its start on the same day is refused. */
    async ajouterActivite(jour: string, type: string, debut: string, fin: string): Promise<boolean> {
      const duree = lireMinutes(fin) - lireMinutes(debut)
      if (!(duree > 0)) return false
      return ecrire('Erreur manuelle:', sauvegarderActiviteManuelle(carte, jour, lireMinutes(debut), duree, type))
    },
    changerType(activite: ActiviteCarte, type: string): Promise<boolean> {
      const [jour, minute, ...laquelle] = cleCorrection(activite)
      return ecrire('Erreur override:', sauvegarderOverride(carte, jour, minute, type, ...laquelle))
    },
    reinitialiser(activite: ActiviteCarte): Promise<boolean> {
      return ecrire('Erreur suppression override:', supprimerOverride(carte, ...cleCorrection(activite)))
    },
    noter: (jour: string, texte: string) => ecrire('Erreur note:', sauvegarderNote(carte, jour, texte)),
  }
}

const lireMinutes = (heure: string) => {
  const [heures = NaN, minutes = NaN] = heure.split(':').map(Number)
  return heures * 60 + minutes
}

/**
 * Corrections name the stored record by its local start, whatever piece of it was clicked. Of the driver's own several may
 * start there.
 */
const cleCorrection = (activite: ActiviteCarte) => {
  const manuelle = estActiviteManuelle(activite)
  return [
    activite.Date || (activite.DateTimeLocal ?? '').slice(0, 10),
    activite.MinutesDepuisMinuit,
    manuelle,
    manuelle ? (activite.DureeMinutes ?? undefined) : undefined,
  ] as const
}
