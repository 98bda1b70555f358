import { Activity } from 'lucide-react'
import { type ReactNode, useCallback, useId, useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { BoutonRafraichir } from '../controls/BoutonRafraichir'
import { EnTetePage } from '../controls/EnTetePage'
import { Label } from '../controls/Label'
import { LoadingScreen } from '../controls/LoadingScreen'
import { MessagePage } from '../controls/MessagePage'
import { SansConducteur } from '../controls/SansConducteur'
import { Select, SelectItem } from '../controls/Select'
import { ExportsActivites } from '../exports/ExportsActivites'
import { DeplacementPeriode } from '../period/DeplacementPeriode'
import { ModesPeriode } from '../period/ModesPeriode'
import { useNavigation } from '../period/NavigationContext'
import { useParametres } from '../settings/ParametresContext'
import { useConducteur } from '../store/ConducteurContext'
import { DetailsActivite } from './DetailsActivite'
import { PictogrammeVehicule } from './LignesActivites'
import { BarreListe, ListeCompacte, ListeParJour, type VueListe } from './ListeActivites'
import { CLES_TYPES, grouperParJour, type LigneActivite, totaliserParType } from './lignes'
import { ResumePeriode } from './ResumePeriode'
import { useActivites } from './useActivites'

/** Every activity of a driver, found by its day, its type and its vehicle. Another driver gets a new page. */
export function Activites() {
  const { t } = useTranslation()
  if (useConducteur().conducteurActuel) return <ActivitesConducteur />
  return <SansConducteur titre={t('pages.activites.no_driver')} />
}

const TOUS = 'tous'

function ActivitesConducteur() {
  const { t } = useTranslation()
  const { iconeVehicule } = useParametres()
  const { dateDebut } = useNavigation()
  const { etat, activites, lignes, plaques, annees, rafraichir } = useActivites()
  const [filtreType, setFiltreType] = useState(TOUS)
  const [filtreVehicule, setFiltreVehicule] = useState(TOUS)
  const [vueMode, setVueMode] = useState<VueListe>('compact')
  const [ordreDecroissant, setOrdreDecroissant] = useState(true)
  const [joursDeplies, setJoursDeplies] = useState<ReadonlySet<string>>(new Set())
  const [activiteSelectionnee, setActiviteSelectionnee] = useState<LigneActivite | null>(null)

  const filtrees = useMemo(
    () =>
      lignes.filter(
        ({ cleType, activite }) =>
          (filtreType === TOUS || cleType === filtreType) &&
          (filtreVehicule === TOUS || activite.Vehicule?.Immatriculation === filtreVehicule),
      ),
    [lignes, filtreType, filtreVehicule],
  )
  const totaux = useMemo(() => totaliserParType(filtrees), [filtrees])
  const groupes = useMemo(() => grouperParJour(filtrees), [filtrees])
  const jours = useMemo(() => (ordreDecroissant ? groupes.toReversed() : groupes), [groupes, ordreDecroissant])

  const toggleJour = useCallback(
    (jour: string) =>
      setJoursDeplies((avant) => {
        const apres = new Set(avant)
        if (!apres.delete(jour)) apres.add(jour)
        return apres
      }),
    [],
  )

  function dessinerListe(): ReactNode {
    if (etat === 'en_cours') return <LoadingScreen fullScreen={false} className="py-16" />
    if (etat === 'echec') {
      return (
        <p role="alert" className="rounded-xl bg-muted px-6 py-16 text-center text-error">
          {t('desktop.loadingActivitiesError')}
        </p>
      )
    }
    if (filtrees.length === 0) {
      return <MessagePage Icone={Activity} titre={t('pages.activites.no_data')} className="rounded-xl bg-muted py-16" />
    }
    return (
      <>
        <ResumePeriode totaux={totaux} />
        <BarreListe vue={vueMode} onVue={setVueMode} decroissant={ordreDecroissant} onOrdre={setOrdreDecroissant} />
        {vueMode === 'compact' ? (
          <ListeCompacte jours={jours} onChoisir={setActiviteSelectionnee} />
        ) : (
          <ListeParJour
            jours={jours}
            deplies={joursDeplies}
            onDeplier={toggleJour}
            onChoisir={setActiviteSelectionnee}
          />
        )}
      </>
    )
  }

  return (
    <div className="@container space-y-4 p-4">
      <div className="flex flex-wrap items-center justify-end gap-2">
        <ExportsActivites activites={activites} enErreur={etat === 'echec'} disabled={etat === 'en_cours'} />
        {/* Beside a period of the driver's own, "April" is the one of that year. */}
        <ModesPeriode annees={annees} repere={dateDebut} />
        <DeplacementPeriode />
      </div>
      <EnTetePage icone={Activity} titre={t('pages.activites.title')}>
        <BoutonRafraichir onClick={rafraichir} enCours={etat === 'en_cours'} />
      </EnTetePage>
      <div className="grid gap-4 @2xl:grid-cols-2">
        <Filtre titre={t('pages.activites.filter_activity_type')} valeur={filtreType} onChange={setFiltreType}>
          {CLES_TYPES.map((cle) => (
            <SelectItem key={cle} value={cle}>
              {t(cle)}
            </SelectItem>
          ))}
        </Filtre>
        <Filtre titre={t('pages.activites.filter_vehicle')} valeur={filtreVehicule} onChange={setFiltreVehicule}>
          {/* The chosen vehicle stays in the list, also over a period without it: there is nothing to see because of it. */}
          {[...new Set(filtreVehicule === TOUS ? plaques : [...plaques, filtreVehicule])].map((plaque) => (
            <SelectItem key={plaque}>{plaque}</SelectItem>
          ))}
        </Filtre>
      </div>
      <PictogrammeVehicule icone={iconeVehicule} />
      {dessinerListe()}
      {activiteSelectionnee && (
        <DetailsActivite ligne={activiteSelectionnee} onFermer={() => setActiviteSelectionnee(null)} />
      )}
    </div>
  )
}

interface FiltreProps {
  titre: string
  valeur: string
  onChange: (valeur: string) => void
  children: ReactNode
}

function Filtre({ titre, valeur, onChange, children }: FiltreProps) {
  const { t } = useTranslation()
  const id = useId()
  return (
    <div className="space-y-1.5">
      <Label htmlFor={id}>{titre}</Label>
      <Select id={id} value={valeur} onChange={({ target }) => onChange(target.value)}>
        <SelectItem value={TOUS}>{t('pages.activites.filter_all')}</SelectItem>
        {children}
      </Select>
    </div>
  )
}
