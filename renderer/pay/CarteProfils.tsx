import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { Champ } from '../controls/Champ'
import { montrerChampInvalide } from '../controls/ChampDecimal'
import { Input } from '../controls/Input'
import { Select, SelectItem } from '../controls/Select'
import { valeurPropre } from '../store/fusionParCle'
import { Alerte } from './Alerte'
import { CarteTitree } from './CarteTitree'
import type { ReglagesSalaire } from './useGrilleSalaire'

/** Pay grids under names of the driver's own: one for each employer, say. */
export function CarteProfils({ reglages }: { reglages: ReglagesSalaire }) {
  const { t } = useTranslation()
  const { profils, setGrille, enregistrerProfil, effacerProfil, echecProfils } = reglages
  const [choisi, setChoisi] = useState('')
  const [nouveau, setNouveau] = useState('')
  const nom = nouveau.trim()
  const profil = valeurPropre(profils, choisi)

  async function enregistrer() {
    if (!nom || !(await enregistrerProfil(nom))) return
    setChoisi(nom)
    setNouveau('')
  }
  async function effacer() {
    if (await effacerProfil(choisi)) setChoisi('')
  }

  return (
    <CarteTitree titre={t('pages.salaire.profiles.title')}>
      {Object.keys(profils).length > 0 && (
        <div className="flex items-end gap-2">
          <Champ titre={t('pages.salaire.profiles.saved_label')} className="flex-1">
            {(id) => (
              <Select id={id} value={choisi} onChange={({ target }) => setChoisi(target.value)}>
                <SelectItem value="">{t('pages.salaire.profiles.placeholder')}</SelectItem>
                {Object.keys(profils).map((nom) => (
                  <SelectItem key={nom} value={nom}>
                    {nom}
                  </SelectItem>
                ))}
              </Select>
            )}
          </Champ>
          <Button variant="outline" disabled={!profil} onClick={() => profil && setGrille({ ...profil })}>
            {t('pages.salaire.profiles.apply')}
          </Button>
          <Button
            variant="outline"
            size="icon"
            aria-label={t('a11y.deleteSalaryProfile')}
            title={t('a11y.deleteSalaryProfile')}
            disabled={!profil}
            onClick={() => void effacer()}
          >
            <Trash2 aria-hidden="true" />
          </Button>
        </div>
      )}
      <form
        className="flex items-end gap-2"
        onSubmit={(evenement) => {
          evenement.preventDefault()
          // A profile is what the fields of the grid hold, in the form below.
          if (!montrerChampInvalide(document)) void enregistrer()
        }}
      >
        <Champ titre={t('pages.salaire.profiles.new_label')} className="flex-1">
          {(id) => (
            <Input
              id={id}
              autoComplete="off"
              placeholder={t('pages.salaire.profiles.new_placeholder')}
              value={nouveau}
              onChange={({ target }) => setNouveau(target.value)}
            />
          )}
        </Champ>
        <Button type="submit" variant="outline" disabled={!nom}>
          {t('pages.salaire.profiles.save')}
        </Button>
      </form>
      <Alerte texte={echecProfils} />
    </CarteTitree>
  )
}
