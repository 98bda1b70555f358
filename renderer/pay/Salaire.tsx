import { Euro } from 'lucide-react'
import { type ReactNode, useEffectEvent, useLayoutEffect, useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { BoutonRafraichir } from '../controls/BoutonRafraichir'
import { Button } from '../controls/Button'
import { EnTetePage } from '../controls/EnTetePage'
import { Lien } from '../controls/Lien'
import { LoadingScreen } from '../controls/LoadingScreen'
import { joursEntre } from '../duties/jours'
import { useNavigation } from '../period/NavigationContext'
import { cleDateCivile } from '../period/periode'
import { useConducteur } from '../store/ConducteurContext'
import { Alerte } from './Alerte'
import { BarrePeriode } from './BarrePeriode'
import { CarteDonnees } from './CarteDonnees'
import { CarteProfils } from './CarteProfils'
import { CarteResultats } from './CarteResultats'
import { CongesModal } from './CongesModal'
import { calculerSalaire } from './calculerSalaire'
import { FormulaireGrille } from './FormulaireGrille'
import { useGrilleSalaire } from './useGrilleSalaire'
import { usePeriodeSalaire } from './usePeriodeSalaire'

/** Pay comes by the month: the page begins with one, and gives the other pages their period back. */
export function Salaire() {
  const carte = useConducteur().numeroCarteActuel
  const navigation = useNavigation()
  const passerAuMois = useEffectEvent(() => {
    const { modeVue, dateDebut, dateFin, setModeVue, setDateRange } = navigation
    setModeVue('Mois')
    return () => (modeVue === 'Personnalise' ? setDateRange(dateDebut, dateFin) : setModeVue(modeVue))
  })
  useLayoutEffect(() => passerAuMois(), [])
  return <SalaireConducteur key={carte ?? 'sans-conducteur'} carte={carte} />
}

function SalaireConducteur({ carte }: { carte: NumeroCarte | null }) {
  const { t } = useTranslation()
  const [congesOuverts, setCongesOuverts] = useState(false)
  const reglages = useGrilleSalaire(carte)
  const { grille, echecChargement, recommencer } = reglages
  const { donnees, conges, relireConges, sourceFrais, rafraichir } = usePeriodeSalaire(carte, grille)
  const resultat = useMemo(
    () => (grille && donnees ? calculerSalaire(grille, donnees, sourceFrais) : null),
    [grille, donnees, sourceFrais],
  )
  const { dateDebut, dateFin } = useNavigation()
  const adresseFrais = `/frais?date=${cleDateCivile(dateDebut)}` as const
  // Some employers count from the 21st to the 20th.
  const jours = joursEntre(dateDebut, dateFin).length

  if (!grille) {
    return (
      <div className="space-y-4 p-4">
        <EnteteSalaire />
        {echecChargement ? (
          <>
            <Alerte texte={echecChargement} />
            <Button onClick={recommencer}>{t('pages.salaire.retry')}</Button>
          </>
        ) : (
          <LoadingScreen fullScreen={false} className="h-64" />
        )}
      </div>
    )
  }
  return (
    <div className="@container space-y-4 p-4">
      <EnteteSalaire>
        <Button asChild variant="outline" size="sm">
          <Lien to={adresseFrais}>{t('common.navigation.items.expenses')}</Lien>
        </Button>
        <BoutonRafraichir onClick={rafraichir} />
        <BarrePeriode />
      </EnteteSalaire>
      {/* Whoever types a rate sees the net pay follow, in every window. */}
      <div className="grid items-start gap-4 @3xl:grid-cols-2 @6xl:grid-cols-3">
        <div className="space-y-4">
          <CarteProfils reglages={reglages} />
          <FormulaireGrille grille={grille} reglages={reglages} adresseFrais={adresseFrais} />
        </div>
        <div className="flex flex-col gap-4 @6xl:contents">
          <CarteDonnees donnees={donnees} onGererConges={() => setCongesOuverts(true)} />
          {resultat && donnees && (
            <div className="@3xl:order-first @6xl:sticky @6xl:top-4 @6xl:order-none">
              <CarteResultats
                grille={grille}
                donnees={donnees}
                resultat={resultat}
                estUnMois={28 <= jours && jours <= 31}
                onHeuresSupEnRecup={(heuresSupEnRecup) => reglages.mettreAJourConfig({ heuresSupEnRecup })}
              />
            </div>
          )}
        </div>
      </div>
      {carte && (
        <CongesModal
          isOpen={congesOuverts}
          onClose={() => setCongesOuverts(false)}
          numeroCarte={carte}
          conges={conges}
          onModified={relireConges}
        />
      )}
    </div>
  )
}

function EnteteSalaire({ children }: { children?: ReactNode }) {
  const { t } = useTranslation()
  return (
    <EnTetePage icone={Euro} titre={t('pages.salaire.title')} sousTitre={useNavigation().periodeCourante}>
      {children}
    </EnTetePage>
  )
}
