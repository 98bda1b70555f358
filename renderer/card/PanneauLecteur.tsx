import { CreditCard, FileUp, RefreshCw } from 'lucide-react'
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import type { FicheConducteur } from '../../shared/conducteurs'
import { Button } from '../controls/Button'
import { Card, CardContent, CardHeader, CardTitle } from '../controls/Card'
import { Progress } from '../controls/Progress'
import { Select, SelectItem } from '../controls/Select'
import { formatDateString } from '../texts/datesCarte'
import { LecteurAnimation } from './animation/LecteurAnimation'
import { connecter, deconnecter, verifierStatutLecteur } from './connexion'
import { type EtatPage, lireEtatMateriel, modifierEtat } from './etatPage'
import { nomComplet } from './rapport'
import type { OperationsCarte } from './useOperationsCarte'

interface PanneauLecteurProps {
  etat: EtatPage
  operations: OperationsCarte
}

/** The reader as it is now, and the one thing to do next. */
export function PanneauLecteur({ etat, operations }: PanneauLecteurProps) {
  const { t } = useTranslation()
  const { operation, lecteurs, estConnecte, conducteurLu } = etat
  const libre = operation === null
  const materiel = lireEtatMateriel(etat)
  const ext = operations.extensionAttendue
  const { titre, detail } = operation === 'import' ? HEROS.import : HEROS[materiel]
  const heros =
    operation === 'fichier'
      ? { titre: t('readerMessages.creating', { ext }), detail: t('readerMessages.leaveCard') }
      : { titre: t(titre), detail: t(detail) }
  return (
    <Card>
      <CardHeader>
        <CardTitle>
          <CreditCard aria-hidden="true" />
          {t('pages.lecture_carte.config.title')}
        </CardTitle>
      </CardHeader>
      <CardContent className="flex flex-col items-center text-center">
        {operation === 'fichier' ? (
          <div className="w-88 max-w-full">
            <LecteurAnimation etat="enCours" scene="fichier" extension={ext} />
          </div>
        ) : (
          // On a low window the buttons below stay in sight.
          <div className="-mt-4 w-56 [@media(max-height:54rem)]:w-36">
            <LecteurAnimation etat={materiel} />
          </div>
        )}
        {/* The readers are known a moment after the page is drawn: no wrong word before. */}
        <div className={lecteurs ? '' : 'invisible'}>
          <h3 className="font-semibold text-lg">{heros.titre}</h3>
          <p className="mt-1 @max-xl:min-h-10 text-balance text-muted-foreground">{heros.detail}</p>
        </div>

        {/* As high while the card is read as before and after: nothing below moves. */}
        <div className="flex min-h-27 w-full flex-col items-center">
          {operation && operation !== 'liaison' && (
            <div className="mt-5 w-full">
              <div className="mb-2 flex justify-between gap-4 text-xs">
                <span className="truncate text-muted-foreground">{etat.messageProgression}</span>
                <span className="whitespace-nowrap font-medium tabular-nums">{etat.progression} %</span>
              </div>
              <Progress value={etat.progression} aria-label={heros.titre} />
            </div>
          )}
          {libre && (materiel === 'attente' || materiel === 'echoue') && (
            <Button
              variant="gradient"
              size="lg"
              className="mt-5"
              disabled={!etat.lecteurSelectionne}
              onClick={connecter}
            >
              {t('pages.lecture_carte.config.connect')}
            </Button>
          )}
          {libre && materiel === 'connecte' && (
            <Button variant="gradient" size="lg" className="mt-5" onClick={operations.lireCarte}>
              {t('pages.lecture_carte.config.read_btn_simple')}
            </Button>
          )}
          {libre && estConnecte && (
            <Button variant="ghost" size="sm" className="mt-2 text-muted-foreground" onClick={deconnecter}>
              {t('pages.lecture_carte.config.disconnect')}
            </Button>
          )}
          {!estConnecte && lecteurs && <ChoixLecteur etat={etat} lecteurs={lecteurs} />}
        </div>

        <div className="mt-5 w-full border-t pt-3">
          <Button variant="link" disabled={!libre} onClick={operations.importerFichier}>
            <FileUp aria-hidden="true" />
            {t('pages.lecture_carte.import.select_btn')}
          </Button>
        </div>
        {conducteurLu && <ConducteurLu conducteur={conducteurLu} />}
      </CardContent>
    </Card>
  )
}

const HEROS = {
  sansLecteur: { titre: 'readerMessages.plugIn', detail: 'readerMessages.notDetected' },
  attente: { titre: 'pages.lecture_carte.progression.card_detected', detail: 'readerMessages.connectToCheck' },
  sansCarte: { titre: 'readerMessages.insert', detail: 'readerMessages.insertHint' },
  connecte: { titre: 'readerMessages.ready', detail: 'readerMessages.readHint' },
  enCours: { titre: 'readerMessages.reading', detail: 'readerMessages.leaveCard' },
  import: { titre: 'readerMessages.reading', detail: 'readerMessages.readHint' },
  echoue: { titre: 'readerMessages.cardSilent', detail: 'readerMessages.insertHint' },
}

const aides = () =>
  hostBridge.platform === 'linux' ? ['usb', 'reconnect', 'linux'] : ['usb', 'service', 'manager', 'reconnect']

function ChoixLecteur({ etat, lecteurs }: { etat: EtatPage; lecteurs: readonly string[] }) {
  const { lecteurSelectionne, operation } = etat
  const { t } = useTranslation()
  const id = useId()
  const occupe = operation !== null
  return (
    <div className="mt-5 w-full text-left">
      <div className="mb-1.5 flex items-center justify-between">
        <label htmlFor={id} className="font-medium">
          {t('pages.lecture_carte.config.reader')}
        </label>
        <Button
          variant="ghost"
          size="sm"
          title={t('desktop.reader.refresh')}
          disabled={occupe}
          onClick={() => void verifierStatutLecteur()}
        >
          <RefreshCw aria-hidden="true" />
          {t('pages.lecture_carte.config.refresh')}
        </Button>
      </div>
      <Select
        id={id}
        value={lecteurSelectionne}
        disabled={occupe}
        onChange={({ target }) => modifierEtat({ lecteurSelectionne: target.value })}
      >
        {lecteurs.length === 0 && <SelectItem value="">{t('pages.lecture_carte.status.no_reader')}</SelectItem>}
        {lecteurs.map((lecteur) => (
          <SelectItem key={lecteur}>{lecteur}</SelectItem>
        ))}
      </Select>
      {lecteurs.length === 0 && (
        <div className="mt-4 rounded-lg bg-muted p-4">
          <p className="font-medium text-warning">{t('pages.lecture_carte.status.no_reader')}</p>
          <p className="mt-2 font-medium">{t('pages.lecture_carte.config.reader_help.title')}</p>
          <ul className="mt-1 list-disc space-y-1 pl-5 text-muted-foreground">
            {aides().map((aide) => (
              <li key={aide}>{t(`pages.lecture_carte.config.reader_help.${aide}`)}</li>
            ))}
          </ul>
        </div>
      )}
    </div>
  )
}

const DATES = [
  { champ: 'DateNaissance', texte: 'pages.lecture_carte.driver_info.born' },
  { champ: 'DateDelivranceCarte', texte: 'pages.lecture_carte.driver_info.issued' },
  { champ: 'DateExpirationCarte', texte: 'pages.lecture_carte.driver_info.expires' },
] as const

function ConducteurLu({ conducteur }: { conducteur: FicheConducteur }) {
  const { t } = useTranslation()
  return (
    <section className="mt-3 w-full rounded-lg border border-success/40 bg-success/5 p-4 text-left">
      <h3 className="font-medium text-success text-xs">{t('pages.lecture_carte.driver_info.title')}</h3>
      <p className="mt-1 font-semibold text-base">{nomComplet(conducteur)}</p>
      <p className="text-muted-foreground tabular-nums">
        {t('pages.lecture_carte.driver_info.card_num')}: {conducteur.NumeroCarteConduite}
      </p>
      <p className="mt-1 flex flex-wrap gap-x-4 text-muted-foreground tabular-nums">
        {DATES.filter(({ champ }) => conducteur[champ]).map(({ champ, texte }) => (
          <span key={champ}>
            {t(texte)}: {formatDateString(conducteur[champ])}
          </span>
        ))}
      </p>
    </section>
  )
}
