import { ChevronRight, Info } from 'lucide-react'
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
    <div className="space-y-2 rounded-xl border bg-card px-4 py-3 text-muted-foreground text-xs">
      <div className="flex gap-2">
        <Info aria-hidden="true" className="mt-px size-3.5 shrink-0 text-primary" />
        <div className="space-y-0.5">
          <p className="font-medium text-foreground">{t('infractionReport.warningTitle')}</p>
          <p>{t('infractionReport.warning')}</p>
          {!estFrancais && <p>{t('infractionReport.foreignCardScope')}</p>}
        </div>
      </div>
      {regimeTransport === 'voyageurs' ? <Voyageurs estFrancais={estFrancais} /> : estFrancais && <Marchandises />}
    </div>
  )
}

function Marchandises() {
  const { t } = useTranslation()
  const { categorieMarchandises } = useParametres()
  const inactif = categorieMarchandises === 'non_defini' || categorieMarchandises === 'hors_champ'
  return (
    <Profil
      titre={`${t('weeklyWork.category')} : ${t(`weeklyWork.categories.${categorieMarchandises}`)}`}
      portee={['weeklyWork.calculation']}
    >
      {inactif && (
        <p>
          {t('weeklyWork.inactive')}{' '}
          <Lien to="/parametres" className="cursor-pointer font-medium text-primary underline">
            {t('weeklyWork.settings')}
          </Lien>
        </p>
      )}
    </Profil>
  )
}

function Voyageurs({ estFrancais }: { estFrancais: boolean }) {
  const { t } = useTranslation()
  const { serviceVoyageurs, exemptRSE } = useParametres()
  const controles = estFrancais ? ['voyageurs_supported', 'voyageurs_unsupported'] : ['voyageurs_eu_limits']
  return (
    <Profil
      titre={`${t('pages.settings.service_voyageurs')} : ${t(`pages.settings.services_voyageurs.${serviceVoyageurs}`)}`}
      portee={['service_scope', ...controles].map((texte) => `pages.settings.${texte}`)}
    >
      {(serviceVoyageurs === 'non_defini' || exemptRSE) && <p>{t('pages.settings.voyageurs_inactive')}</p>}
    </Profil>
  )
}

interface ProfilProps {
  titre: string
  /** Keys of the texts that say what is checked: half a page for passenger transport, so they open on demand. */
  portee: readonly string[]
  children: ReactNode
}

function Profil({ titre, portee, children }: ProfilProps) {
  const { t } = useTranslation()
  return (
    <div className="space-y-0.5">
      <details className="group">
        <summary className="flex min-h-6 cursor-pointer list-none items-center gap-2 font-medium text-foreground hover:underline">
          <ChevronRight
            aria-hidden="true"
            className="size-3.5 shrink-0 text-primary transition-transform group-open:rotate-90"
          />
          {titre}
        </summary>
        {portee.map((texte) => (
          <p key={texte} className="mt-0.5 pl-5.5">
            {t(texte)}
          </p>
        ))}
      </details>
      <div className="pl-5.5">{children}</div>
    </div>
  )
}
