/*
 * Prepares the activities of the driver's card for an application, and gives them out only for the
 * period he has agreed to. The rows of the card are loaded, a period is proposed from them unless
 * the driver has chosen one, and the file is built from both. Consent is stored as the period it
 * was given for, not as a yes or no, so it lapses by itself when the period in force moves.
 */
import { useEffect, useMemo, useState } from 'react'
import type { FicheConducteur } from '../../../shared/conducteurs'
import { ecouter } from '../../store/evenements'
import { useChargement } from '../../store/useChargement'
import {
  dernieresActivites,
  type FichierCampagne,
  type LigneCampagne,
  loadCampaignActivities,
  type Periode,
  prepareCampaignActivities,
} from './activitesCampagne'

export interface Candidature {
  enChargement: boolean
  /** Days of the driver's history; null without activities. */
  bornes: Periode | null
  periode: Periode
  fichier: FichierCampagne
  accord: boolean
  /** What may be sent: the driver has agreed to it. */
  piece: string | null
  /** Another period needs another consent. */
  choisirPeriode: (periode: Periode) => void
  accorder: (accord: boolean) => void
}

const AUCUNE_PERIODE: Periode = { du: '', au: '' }

/** The activities that a driver sends with his application. */
export function useActivitesCandidature(conducteur: FicheConducteur | null): Candidature {
  const carte = conducteur?.NumeroCarteConduite
  // Counts the refreshes of this card's data; a new number makes useChargement read the activities
  // again. Refreshes of other cards, or of extras alone, are ignored.
  const [revision, setRevision] = useState(0)
  useEffect(
    () =>
      ecouter('velmora:data-refreshed', ({ detail }) => {
        if (detail.numeroCarte === carte && !detail.extrasSeulement) setRevision((avant) => avant + 1)
      }),
    [carte],
  )
  // Memoised so that the request keeps its identity between renders; null means that there is no
  // card to read.
  const demande = useMemo(() => (carte ? { carte } : null), [carte])
  const chargement = useChargement(
    demande,
    ({ carte }) => loadCampaignActivities(carte),
    '[Campagnes] Activités illisibles:',
    revision,
  )
  const lignes = chargement.etat === 'pret' ? chargement.valeur : AUCUNE

  const [choisie, setChoisie] = useState<Periode | null>(null)
  /** The period to which the driver has agreed: new activities may move the one that is proposed. */
  const [accordee, setAccordee] = useState<Periode | null>(null)
  const proposee = useMemo(() => dernieresActivites(lignes), [lignes])
  const periode = choisie ?? proposee ?? AUCUNE_PERIODE
  const { du, au } = periode
  // Depends on the two dates and not on the period object, so an equal period in a new object does
  // not rebuild the file.
  const fichier = useMemo(() => prepareCampaignActivities(lignes, { du, au }), [lignes, du, au])
  // Without consent this compares undefined with a string, which is false. Consent for the 1st to
  // the 28th no longer holds once the proposal becomes the 2nd to the 29th.
  const accord = accordee?.du === du && accordee.au === au
  return {
    enChargement: demande !== null && chargement.etat === 'en_cours',
    bornes: useMemo(() => calculerBornes(lignes), [lignes]),
    periode,
    fichier,
    accord,
    piece: accord ? fichier.content : null,
    choisirPeriode(periode) {
      setChoisie(periode)
      setAccordee(null)
    },
    accorder: (accord) => setAccordee(accord ? periode : null),
  }
}

/**
 * One shared empty list: a new [] at each render would make the memos above run again every time.
 */
const AUCUNE: LigneCampagne[] = []

function calculerBornes(lignes: readonly LigneCampagne[]): Periode | null {
  // Sorted as text, which gives the right order as long as the days are written year first. An
  // empty list leaves both ends undefined, hence null.
  const jours = lignes.map(({ Date: jour }) => jour).sort()
  const [du, au] = [jours[0], jours.at(-1)]
  return du && au ? { du, au } : null
}
