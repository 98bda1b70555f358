import { Info } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { appliquerReglesFrancaisesPourPays } from '../../shared/pays'
import { Lien } from '../controls/Lien'
import { useParametres } from '../settings/ParametresContext'
import { useConducteur } from '../store/ConducteurContext'

/** What the checks cover, and what they leave to the driver. */
export function Avis() {
  const { t } = useTranslation()
  const { regimeTransport } = useParametres()
  const { conducteurActuel } = useConducteur()
  const estFrancais = appliquerReglesFrancaisesPourPays(conducteurActuel?.PaysEmission)
  return (
    <div className="grid gap-x-6 gap-y-3 rounded-xl border bg-card px-4 py-3 text-muted-foreground text-xs @6xl:grid-cols-2">
      <Note titre={t('infractionReport.warningTitle')}>
        <p>{t('infractionReport.warning')}</p>
        {!estFrancais && <p>{t('infractionReport.foreignCardScope')}</p>}
      </Note>
      {regimeTransport === 'voyageurs' ? <Voyageurs estFrancais={estFrancais} /> : estFrancais && <Marchandises />}
    </div>
  )
}

function Marchandises() {
  const { t } = useTranslation()
  const { categorieMarchandises } = useParametres()
  const inactif = categorieMarchandises === 'non_defini' || categorieMarchandises === 'hors_champ'
  return (
    <Note titre={`${t('weeklyWork.category')} : ${t(`weeklyWork.categories.${categorieMarchandises}`)}`}>
      {inactif && (
        <p>
          {t('weeklyWork.inactive')}{' '}
          <Lien to="/parametres" className="cursor-pointer font-medium text-primary hover:underline">
            {t('weeklyWork.settings')}
          </Lien>
        </p>
      )}
      <p>{t('weeklyWork.calculation')}</p>
    </Note>
  )
}

function Voyageurs({ estFrancais }: { estFrancais: boolean }) {
  const { t } = useTranslation()
  const { serviceVoyageurs, exemptRSE } = useParametres()
  const etendue = estFrancais ? ['voyageurs_supported', 'voyageurs_unsupported'] : ['voyageurs_eu_limits']
  const textes = [
    ...(serviceVoyageurs === 'non_defini' || exemptRSE ? ['voyageurs_inactive'] : []),
    'service_scope',
    ...etendue,
  ]
  return (
    <Note
      titre={`${t('pages.settings.service_voyageurs')} : ${t(`pages.settings.services_voyageurs.${serviceVoyageurs}`)}`}
    >
      {textes.map((texte) => (
        <p key={texte}>{t(`pages.settings.${texte}`)}</p>
      ))}
    </Note>
  )
}

function Note({ titre, children }: { titre: string; children: ReactNode }) {
  return (
    <div className="flex gap-2">
      <Info aria-hidden="true" className="mt-px size-3.5 shrink-0 text-primary" />
      <div className="space-y-0.5">
        <p className="font-medium text-foreground">{titre}</p>
        {children}
      </div>
    </div>
  )
}
