import { CreditCard } from 'lucide-react'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { cn } from '../controls/classes'
import { EnTetePage } from '../controls/EnTetePage'
import { ArchiveSignee } from './ArchiveSignee'
import { AvisPremiereVisite } from './AvisPremiereVisite'
import { ConsoleLecture, useConsoleOuverte } from './ConsoleLecture'
import { suivreLecteurs } from './connexion'
import { type EtatPage, reinitialiserPage, useEtatPage } from './etatPage'
import { PanneauLecteur } from './PanneauLecteur'
import { useOperationsCarte } from './useOperationsCarte'

/** Reads the driver's card, or a card file, and has the card sign an archive of its data. */
export function LectureCarte() {
  const { t } = useTranslation()
  const etat = useEtatPage()
  const operations = useOperationsCarte()
  const [consoleOuverte, setConsoleOuverte] = useConsoleOuverte(etat.lignes)
  useSuiviLecteur()

  return (
    <div data-card-reader aria-busy={etat.operation !== null} className="@container p-4">
      <AvisPremiereVisite />
      <div className={cn('mx-auto space-y-4', consoleOuverte ? 'max-w-6xl' : 'max-w-[660px]')}>
        <EnTetePage
          icone={CreditCard}
          titre={t('pages.lecture_carte.title')}
          sousTitre={t('pages.lecture_carte.subtitle')}
        >
          <StatutLecteur etat={etat} />
        </EnTetePage>
        <div className={cn('grid items-start gap-4', consoleOuverte && '@3xl:grid-cols-2')}>
          <div className="grid min-w-0 gap-4">
            <PanneauLecteur etat={etat} operations={operations} />
            <ArchiveSignee etat={etat} operations={operations} />
          </div>
          <ConsoleLecture lignes={etat.lignes} ouverte={consoleOuverte} onOuvrir={setConsoleOuverte} />
        </div>
      </div>
    </div>
  )
}

const SONDAGE_MS = 1000

/** Follows readers and cards for as long as the page is open. */
function useSuiviLecteur(): void {
  useEffect(() => {
    let enCours = false
    const suivre = async () => {
      if (enCours) return
      enCours = true
      await suivreLecteurs().catch(console.error)
      enCours = false
    }
    void suivre()
    const sondage = setInterval(suivre, SONDAGE_MS)
    return () => {
      clearInterval(sondage)
      reinitialiserPage()
    }
  }, [])
}

function StatutLecteur({ etat: { lecteurs, cartePresente } }: { etat: EtatPage }) {
  const { t } = useTranslation()
  const { texte, couleur } =
    lecteurs?.length === 0 ? STATUTS.PasDeLecteur : STATUTS[cartePresente ? 'LecteurAvecCarte' : 'LecteurSansCarte']
  return (
    <p
      role="status"
      className={cn(
        'flex items-center gap-2.5 rounded-full border bg-card py-1.5 pr-4 pl-3 font-medium text-xs',
        !lecteurs && 'invisible',
      )}
    >
      <span className={cn('relative flex size-2.5 rounded-full', couleur)}>
        <span className={cn('absolute inset-0 animate-ping rounded-full opacity-60', couleur)} />
      </span>
      {t(texte)}
    </p>
  )
}

const STATUTS = {
  PasDeLecteur: { texte: 'pages.lecture_carte.status.no_reader', couleur: 'bg-gray-400' },
  LecteurSansCarte: { texte: 'pages.lecture_carte.status.no_card', couleur: 'bg-orange-500' },
  LecteurAvecCarte: { texte: 'pages.lecture_carte.status.with_card', couleur: 'bg-green-500' },
}
