import { Check, Palette, SunMoon, Truck } from 'lucide-react'
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../controls/Button'
import { cn } from '../../controls/classes'
import { Interrupteur } from '../../controls/LigneReglage'
import { SectionCarte } from '../../controls/SectionCarte'
import { VEHICLE_ICON_OPTIONS, VehicleIcon } from '../../controls/VehicleIcon'
import { useParametres } from '../ParametresContext'
import { Alerte } from './Alerte'
import { ApercuJournee } from './ApercuJournee'
import { ACTIVITES, remplissage } from './couleurs'
import { useCouleurs } from './useCouleurs'
import { useEnregistrement } from './useEnregistrement'

export function OngletApparence() {
  return (
    <>
      <Theme />
      <Vehicule />
      <Couleurs />
    </>
  )
}

function Theme() {
  const { t } = useTranslation()
  const { theme, appliquerTheme } = useParametres()
  return (
    <SectionCarte icone={SunMoon} titre={t('pages.settings.theme')}>
      <Interrupteur
        titre={t('pages.settings.dark_mode')}
        checked={theme === 'Dark'}
        onCheckedChange={(sombre) => void appliquerTheme(sombre ? 'Dark' : 'Light')}
      />
    </SectionCarte>
  )
}

function Vehicule() {
  const { t } = useTranslation()
  const { iconeVehicule, mettreAJourIconeVehicule } = useParametres()
  const { echec, enregistrer } = useEnregistrement()
  return (
    <SectionCarte
      icone={Truck}
      titre={t('pages.settings.vehicle_icon.title')}
      description={t('pages.settings.vehicle_icon.desc')}
    >
      <div className="grid grid-cols-3 gap-2 @xl:grid-cols-5">
        {VEHICLE_ICON_OPTIONS.map(({ value, label }) => (
          <Button
            key={value}
            variant="outline"
            aria-pressed={value === iconeVehicule}
            className={cn('h-auto flex-col py-3', value === iconeVehicule && 'border-primary bg-primary/15')}
            onClick={() => void enregistrer(mettreAJourIconeVehicule(value))}
          >
            <VehicleIcon icone={value} size={20} className="size-5" />
            {t(label)}
          </Button>
        ))}
      </div>
      {echec && <Alerte />}
    </SectionCarte>
  )
}

function Couleurs() {
  const { t } = useTranslation()
  const { couleurs, resultat, handleCouleurChange, handleReinitialiser } = useCouleurs()
  const id = useId()
  return (
    <SectionCarte
      icone={Palette}
      titre={t('pages.settings.activity_colors')}
      description={t('pages.settings.colors_autosave')}
    >
      <div className="grid gap-8 @3xl:grid-cols-2">
        <div className="space-y-3">
          {ACTIVITES.map((activite) => (
            <div key={activite} className="flex items-center gap-3">
              <label htmlFor={id + activite} className="min-w-0 flex-1 truncate">
                {t(`pages.settings.activities.${activite}`)}
                {activite === 'longRepos' && (
                  <span className="text-muted-foreground text-xs">
                    {' '}
                    ({t('pages.settings.activities.longRepos_desc')})
                  </span>
                )}
              </label>
              <span
                className="h-8 w-16 shrink-0 rounded-md border border-input"
                style={{ background: remplissage(couleurs, activite, 10) }}
                aria-hidden="true"
              />
              <input
                id={id + activite}
                type="color"
                value={couleurs[activite]}
                onChange={({ target }) => handleCouleurChange(activite, target.value)}
                className="h-8 w-10 shrink-0 cursor-pointer rounded-md border border-input bg-background p-1"
              />
            </div>
          ))}
          <div className="flex items-center justify-between pt-1">
            <p role="status" className="flex items-center gap-1.5 text-success">
              {resultat === 'enregistre' && (
                <>
                  <Check className="size-4" aria-hidden="true" />
                  {t('pages.settings.success_msg')}
                </>
              )}
            </p>
            <Button variant="outline" size="sm" onClick={handleReinitialiser}>
              {t('pages.settings.reset')}
            </Button>
          </div>
        </div>
        <ApercuJournee couleurs={couleurs} />
      </div>
      {resultat === 'echec' && <Alerte />}
    </SectionCarte>
  )
}
