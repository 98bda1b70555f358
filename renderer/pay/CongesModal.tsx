import { BookOpen, CalendarDays, Plus } from 'lucide-react'
import { type MouseEvent, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { BoutonSupprimer } from '../controls/BoutonSupprimer'
import { Button } from '../controls/Button'
import { Champ } from '../controls/Champ'
import { ChampDecimal, montrerChampInvalide } from '../controls/ChampDecimal'
import { Input } from '../controls/Input'
import { Dialog } from '../dialogs/Dialog'
import { ajouterConges, type PeriodeConges, supprimerConges } from '../store/conges'
import { formatDateString } from '../texts/datesCarte'
import { traduireEchec } from '../texts/traduireEchec'
import { Alerte } from './Alerte'

interface CongesModalProps {
  isOpen: boolean
  onClose: () => void
  numeroCarte: NumeroCarte
  conges: readonly PeriodeConges[]
  /** Called after each change. */
  onModified: () => void
}

/** Leave and training of the driver. What he has typed outlasts the dialog, as long as the page does. */
export function CongesModal({ isOpen, onClose, numeroCarte, conges, onModified }: CongesModalProps) {
  const { t } = useTranslation()
  const [ajout, setAjout] = useState(false)
  const [dateDebut, setDateDebut] = useState('')
  const [dateFin, setDateFin] = useState('')
  const [heuresParJour, setHeuresParJour] = useState(7)
  const [type, setType] = useState('CONGES')
  const [erreur, setErreur] = useState('')

  // The button that opens or closes the panel goes with it.
  const contenu = useRef<HTMLDivElement>(null)
  useEffect(() => {
    contenu.current?.querySelector<HTMLElement>(ajout ? 'input' : 'button')?.focus()
  }, [ajout])
  useEffect(() => {
    // Below a long list the button to save would be out of sight.
    if (ajout && isOpen) contenu.current?.querySelector('form')?.scrollIntoView?.({ block: 'nearest' })
  }, [ajout, isOpen])

  async function ajouter() {
    if (dateDebut > dateFin) return setErreur(t('a11y.invalidPeriod'))
    setErreur('')
    try {
      await ajouterConges(numeroCarte, dateDebut, dateFin, heuresParJour, type)
      onModified()
      setAjout(false)
      setDateDebut('')
      setDateFin('')
      setType('CONGES')
    } catch (echec) {
      console.error("Erreur lors de l'ajout des congés:", echec)
      setErreur(traduireEchec(echec))
    }
  }

  async function supprimer({ currentTarget }: MouseEvent<HTMLElement>, id: string) {
    const rangee = currentTarget.closest('li')
    const voisine = rangee?.nextElementSibling ?? rangee?.previousElementSibling
    setErreur('')
    try {
      await supprimerConges(numeroCarte, id)
      voisine?.querySelector('button')?.focus()
      onModified()
    } catch (echec) {
      console.error('Erreur lors de la suppression des congés:', echec)
      setErreur(traduireEchec(echec))
    }
  }

  return (
    <Dialog open={isOpen} onOpenChange={onClose} title={t('desktop.leave.title')} bodyClassName="space-y-4">
      <p className="text-muted-foreground">{t('desktop.leave.help')}</p>
      <div ref={contenu} className="space-y-4">
        <div className="flex h-9 items-center justify-between">
          <h3 className="font-semibold">{t('desktop.leave.saved')}</h3>
          {!ajout && (
            <Button variant="outline" size="sm" onClick={() => setAjout(true)}>
              <Plus aria-hidden="true" />
              {t('desktop.leave.add')}
            </Button>
          )}
        </div>
        {conges.length === 0 && !ajout && (
          <p className="rounded-lg border border-dashed p-4 text-center text-muted-foreground">
            {t('desktop.leave.empty')}
          </p>
        )}
        {conges.length > 0 && (
          <ul className="max-h-60 space-y-1 overflow-y-auto">
            {conges.map((periode) => (
              <Periode key={periode.id} periode={periode} onSupprimer={(clic) => void supprimer(clic, periode.id)} />
            ))}
          </ul>
        )}
        {ajout && (
          <form
            aria-label={t('desktop.leave.new')}
            className="space-y-4 rounded-lg border p-4"
            onSubmit={(evenement) => {
              evenement.preventDefault()
              if (!montrerChampInvalide(evenement.currentTarget)) void ajouter()
            }}
          >
            <h3 className="font-semibold">{t('desktop.leave.new')}</h3>
            <fieldset>
              <legend className="mb-1.5 font-medium">{t('desktop.leave.type')}</legend>
              <div className="grid grid-cols-2 gap-2">
                {['CONGES', 'FORMATION'].map((choix) => (
                  <Button
                    key={choix}
                    variant={choix === type ? 'default' : 'outline'}
                    aria-pressed={choix === type}
                    onClick={() => setType(choix)}
                  >
                    {choix === 'CONGES' ? t('desktop.leave.leave') : 'FIMO / FCO'}
                  </Button>
                ))}
              </div>
            </fieldset>
            <div className="grid grid-cols-2 gap-4">
              <Champ titre={t('desktop.leave.start')}>
                {(id) => (
                  <Input
                    id={id}
                    type="date"
                    required
                    value={dateDebut}
                    onChange={({ target }) => setDateDebut(target.value)}
                  />
                )}
              </Champ>
              <Champ titre={t('desktop.leave.end')}>
                {(id) => (
                  <Input
                    id={id}
                    type="date"
                    required
                    value={dateFin}
                    onChange={({ target }) => setDateFin(target.value)}
                  />
                )}
              </Champ>
              <Champ titre={t('desktop.leave.hours')}>
                {(id) => <ChampDecimal id={id} valeur={heuresParJour} onChange={setHeuresParJour} />}
              </Champ>
              <p className="self-end pb-2.5 text-muted-foreground">{t('desktop.leave.example')}</p>
            </div>
            <Alerte texte={erreur} />
            <div className="flex justify-end gap-2">
              <Button
                variant="outline"
                onClick={() => {
                  setAjout(false)
                  setErreur('')
                }}
              >
                {t('common.cancel')}
              </Button>
              <Button type="submit">{t('common.save')}</Button>
            </div>
          </form>
        )}
        {!ajout && <Alerte texte={erreur} />}
      </div>
      <div className="flex justify-end">
        <Button variant="outline" onClick={onClose}>
          {t('common.close')}
        </Button>
      </div>
    </Dialog>
  )
}

interface PeriodeProps {
  periode: PeriodeConges
  onSupprimer: (clic: MouseEvent<HTMLElement>) => void
}

function Periode({ periode, onSupprimer }: PeriodeProps) {
  const { t, i18n } = useTranslation()
  const { type, dateDebut, dateFin, heuresParJour } = periode
  const [Icone, titre] =
    type === 'FORMATION' ? [BookOpen, t('desktop.leave.training')] : [CalendarDays, t('desktop.leave.paid')]
  const jours = `${t('common.date.from')} ${formatDateString(dateDebut)} ${t('common.date.to')} ${formatDateString(dateFin)}`
  return (
    <li className="group flex items-center gap-3 rounded-lg border px-3 py-2">
      <Icone aria-hidden="true" className="size-5 shrink-0 text-primary" />
      <div className="min-w-0 flex-1">
        <p className="font-medium">{titre}</p>
        <p className="text-muted-foreground text-xs">{jours}</p>
        <p className="text-muted-foreground text-xs">
          {(heuresParJour || 0).toLocaleString(i18n.language)}
          {t('desktop.leave.hoursDaily')}
        </p>
      </div>
      <BoutonSupprimer
        nom={`${titre} · ${jours}`}
        onClick={onSupprimer}
        className="opacity-0 focus-visible:opacity-100 group-hover:opacity-100"
      />
    </li>
  )
}
