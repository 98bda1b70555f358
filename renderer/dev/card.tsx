/*
 * Mounts the real card-reading page over a pretended reader and puts it into a chosen state by
 * writing that state directly. A button or the address hash names the state; `montrer` first sets
 * what the reader will answer, then the page's state, then adds report lines for the two finished
 * cases. The bridge must be imported before the page's own modules, so that the global exists when
 * they are evaluated.
 */
import { verifierNumeroCarte } from '../../shared/numeroCarte'
import './hostBridge'
import { createRoot } from 'react-dom/client'
import type { HostBridge } from '../../shared/bridge/contract'
import { LecteurAnimation } from '../card/animation/LecteurAnimation'
import { type EtatPage, modifierEtat, rapportPage } from '../card/etatPage'
import { LectureCarte } from '../card/LectureCarte'
import { Button } from '../controls/Button'
import { DialogProvider } from '../dialogs/DialogProvider'
import { ParametresProvider } from '../settings/ParametresContext'
import { ConducteurProvider } from '../store/ConducteurContext'
import i18n from '../texts'

/** The card-reading page in each of its states, without a reader: card.html#sansCarte shows one of them. */

const LECTEUR = 'Virtual PCD 00 00'
/**
 * The state with a card in a connected reader. Several entries below spread it first and then
 * override single fields, so the order inside them matters.
 */
const connecte = { lecteurs: [LECTEUR], lecteurSelectionne: LECTEUR, estConnecte: true, cartePresente: true }
const conducteurLu = {
  Id: 1,
  NumeroCarteConduite: verifierNumeroCarte('TEST0000000012'),
  Nom: 'DUPONT',
  Prenom: 'JEAN',
  DateNaissance: '1985-07-14',
  PaysEmission: 'FR',
  DateDelivranceCarte: '2021-03-01',
  DateExpirationCarte: '2026-02-28',
  DateCreation: '',
  DateModification: '',
}

/**
 * Only what differs from the neutral values in `montrer`. The keys are also the button texts and
 * the accepted hashes; 'erreur' has no entry because `montrer` builds it.
 */
const ETATS: Record<string, Partial<EtatPage>> = {
  sansLecteur: { lecteurs: [], estConnecte: false },
  attente: { ...connecte, estConnecte: false },
  sansCarte: { ...connecte, cartePresente: false },
  connecte,
  enCours: { ...connecte, operation: 'lecture', progression: 96, messageProgression: 'Lecture des activités...' },
  fichier: {
    ...connecte,
    estConnecte: false,
    operation: 'fichier',
    progression: 25,
    messageProgression: 'Lecture de G1 EF_Driver_Activity_Data (0504)…',
  },
  terminee: { ...connecte, conducteurLu },
}

const oui = async () => true
const lecteur = {
  isConnected: oui,
  connect: oui,
  checkCardPresence: async () => presente,
  getSituation: async () => [{ name: LECTEUR, insertion: presente ? 1 : null, connected: presente }],
}
/**
 * Declared after the functions that use it, which works because they read it when called, not when
 * defined. Each call thus follows the state last shown.
 */
let presente = true
// The double cast is needed because just a few of the reader's methods exist here.
hostBridge.cardReader = lecteur as unknown as HostBridge['cardReader']

function montrer(nom: string) {
  presente = nom !== 'sansCarte'
  // Clears what the previous state left behind: going from 'enCours' to 'connecte' takes the
  // progress from 96 back to 0. A name without an entry spreads nothing and gives these values
  // alone.
  const neuf = { operation: null, conducteurLu: null, lignes: [], progression: 0, messageProgression: '' }
  modifierEtat({ ...neuf, ...ETATS[nom] })
  if (nom !== 'terminee' && nom !== 'erreur') return
  for (const cle of ['reading_start', 'df_success', 'ef_success']) {
    rapportPage.ajouterLog('Info', i18n.t(`pages.lecture_carte.logs.${cle}`))
  }
  if (nom === 'terminee') rapportPage.ajouterLog('Success', i18n.t('pages.lecture_carte.logs.read_success'))
  else {
    modifierEtat({ ...connecte, conducteurLu })
    // One short of the expected count; both numbers are filled into the two messages below.
    const manque = { read: 5547, expected: 5548 }
    rapportPage.ajouterLog('Warning', i18n.t('pages.lecture_carte.logs.truncated_vehicles', manque))
    rapportPage.ajouterLog('Error', i18n.t('pages.lecture_carte.logs.truncated_activities', manque))
    rapportPage.ajouterLog('Error', i18n.t('pages.lecture_carte.logs.truncated_retry'))
  }
}

createRoot(document.getElementById('root')!).render(
  <ConducteurProvider>
    <ParametresProvider>
      <DialogProvider>
        <nav className="flex flex-wrap gap-2 border-b p-3">
          {[...Object.keys(ETATS), 'erreur'].map((nom) => (
            <Button key={nom} variant="outline" size="sm" onClick={() => montrer(nom)}>
              {nom}
            </Button>
          ))}
        </nav>
        <LectureCarte />
        <div className="flex items-end gap-6 p-6">
          {(['reussi', 'echoue'] as const).map((etat) => (
            <div key={etat} className="flex w-full items-end gap-6">
              <div className="w-40">
                <LecteurAnimation etat={etat} />
              </div>
              <div className="w-60">
                <LecteurAnimation etat={etat} scene="fichier" extension="DDD" />
              </div>
            </div>
          ))}
        </div>
      </DialogProvider>
    </ParametresProvider>
  </ConducteurProvider>,
)
// `render` returns before React has mounted the page, so the state is written a little later.
// '#sansCarte' loses its first character; an empty hash gives 'connecte'.
setTimeout(() => montrer(location.hash.slice(1) || 'connecte'), 200)
