import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { nommerMois } from '../texts/nommerMois'
import { DateRangePicker } from './DateRangePicker'
import { ListePeriodes } from './ListePeriodes'
import { useNavigation } from './NavigationContext'
import { changerMoisCivil, type ModeVue } from './periode'

interface ModesPeriodeProps {
  /** Those that the driver can choose. */
  annees: readonly number[]
  /** The day that moves into the month or year he chooses: the selected one, unless the page names another. */
  repere?: Date
}

/** A day, a week, a month, a year or a period of the driver's own. */
export function ModesPeriode({ annees, repere }: ModesPeriodeProps) {
  const { t, i18n } = useTranslation()
  const { modeVue, dateSelectionnee, setModeVue, setDateSelectionnee } = useNavigation()
  const depart = repere ?? dateSelectionnee
  const [listeOuverte, setListeOuverte] = useState<ModeVue | null>(null)

  const bouton = (mode: ModeVue, texte: string) => (
    <Button
      variant={mode === modeVue ? 'default' : 'ghost'}
      aria-pressed={mode === modeVue}
      onClick={() => setModeVue(mode)}
    >
      {texte}
    </Button>
  )
  const liste = (mode: ModeVue) => ({
    open: listeOuverte === mode,
    onOpenChange: (open: boolean) => setListeOuverte((actuelle) => (open ? mode : actuelle === mode ? null : actuelle)),
  })
  const choisir = (mode: ModeVue, date: Date) => {
    setDateSelectionnee(date)
    setModeVue(mode)
  }

  return (
    <div className="flex rounded-lg border p-0.5 [&_button:not([role])]:h-8.5 [&_button:not([role])]:rounded-md">
      {bouton('Jour', t('pages.home.view_modes.day'))}
      {bouton('Semaine', t('pages.home.view_modes.week'))}
      <div className="relative flex">
        {bouton('Mois', t('pages.home.view_modes.month'))}
        <ListePeriodes
          {...liste('Mois')}
          label={t('a11y.chooseMonth')}
          options={Array.from({ length: 12 }, (_, mois) => ({ valeur: mois, texte: nommerMois(mois, i18n.language) }))}
          valeur={depart.getMonth()}
          onChoisir={(mois) => choisir('Mois', changerMoisCivil(depart, mois))}
          className="left-0 w-48"
        />
      </div>
      <div className="relative flex">
        {bouton('Annee', t('pages.home.view_modes.year'))}
        <ListePeriodes
          {...liste('Annee')}
          label={t('a11y.chooseYear')}
          options={annees.map((annee) => ({ valeur: annee, texte: String(annee) }))}
          valeur={depart.getFullYear()}
          onChoisir={(annee) => {
            const date = new Date(depart)
            date.setFullYear(annee)
            choisir('Annee', date)
          }}
          className="right-0 w-32 [&>*]:text-right"
        />
      </div>
      <DateRangePicker />
    </div>
  )
}
