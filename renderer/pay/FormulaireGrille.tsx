import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { Champ } from '../controls/Champ'
import { ChampDecimal, montrerChampInvalide } from '../controls/ChampDecimal'
import { type AdressePage, Lien } from '../controls/Lien'
import type { GrilleSalaire } from '../store/salaire'
import { Alerte } from './Alerte'
import { CarteTitree } from './CarteTitree'
import type { ReglagesSalaire } from './useGrilleSalaire'

type ChampGrille = Exclude<keyof GrilleSalaire, 'heuresSupEnRecup'>

const BASE: [ChampGrille, string][] = [
  ['tauxHoraire', 'hourly_rate'],
  ['heuresBase', 'base_hours'],
  ['heuresEquivalence', 'equiv_hours'],
  ['majorationEquivalence', 'equiv_bonus'],
  ['seuilHeuresSupp50', 'seuil_50'],
]
const NUIT_ET_DIMANCHE: [ChampGrille, string][] = [
  ['primeNuitParHeure', 'night_bonus'],
  ['primeDimancheMoins3h', 'sunday_less_3h'],
  ['primeDimanchePlus3h', 'sunday_more_3h'],
]
const AUTRES: [ChampGrille, string][] = [['autresPrimes', 'other_primes']]

interface FormulaireGrilleProps {
  grille: GrilleSalaire
  reglages: ReglagesSalaire
  adresseFrais: AdressePage
}

/** The driver's contract. Each change shows in the estimate at once, and is kept when he saves. */
export function FormulaireGrille({ grille, reglages, adresseFrais }: FormulaireGrilleProps) {
  const { t } = useTranslation()
  const { mettreAJourConfig, sauvegarder, reinitialiser, modifiee, enCours, echecChargement, echecGrille } = reglages

  const champs = (groupe: 'base' | 'night_sunday' | 'others', liste: [ChampGrille, string][]) => (
    <CarteTitree titre={t(`pages.salaire.config.${groupe}.title`)}>
      <div className="grid grid-cols-2 items-end gap-4">
        {liste.map(([champ, texte]) => (
          <Champ key={champ} titre={t(`pages.salaire.config.${groupe}.${texte}`)}>
            {(id) => (
              <ChampDecimal
                id={id}
                placeholder={champ === 'seuilHeuresSupp50' ? '0' : undefined}
                valeur={grille[champ]}
                onChange={(valeur) => mettreAJourConfig({ [champ]: valeur })}
              />
            )}
          </Champ>
        ))}
      </div>
    </CarteTitree>
  )

  return (
    <form
      // A card put into the reader leaves the page open while something is not saved.
      data-editor={modifiee || undefined}
      // What takes the focus shows above the button to save.
      className="space-y-4 [&_:not([type=submit])]:scroll-mb-20"
      onSubmit={(evenement) => {
        evenement.preventDefault()
        if (!montrerChampInvalide(evenement.currentTarget)) void sauvegarder()
      }}
    >
      {champs('base', BASE)}
      {champs('night_sunday', NUIT_ET_DIMANCHE)}
      <CarteTitree titre={t('desktop.salary.travel')}>
        <p className="text-muted-foreground">{t('desktop.salary.rates')}</p>
        <Button asChild variant="outline">
          <Lien to={adresseFrais}>{t('desktop.salary.manage')}</Lien>
        </Button>
      </CarteTitree>
      {champs('others', AUTRES)}
      <Alerte texte={echecGrille || echecChargement} />
      {/* At the left, away from the button to save: it asks nothing. */}
      <Button variant="outline" disabled={enCours} onClick={() => void reinitialiser()}>
        {t('pages.salaire.reset_btn')}
      </Button>
      {/* Always in sight: what is not saved is lost with the page. */}
      <div className="sticky bottom-0 flex justify-end bg-background py-3">
        <Button type="submit" disabled={enCours}>
          {t('pages.salaire.save_btn')}
        </Button>
      </div>
    </form>
  )
}
