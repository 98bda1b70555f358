import { ShieldCheck } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useParametres } from '../ParametresContext'
import { Alerte } from './Alerte'
import { Interrupteur } from './LigneReglage'
import { SectionCarte } from './SectionCarte'
import { useEnregistrement } from './useEnregistrement'

export function OngletConfidentialite() {
  const { t } = useTranslation()
  const { accepteStatistiques, mettreAJourStatistiques } = useParametres()
  const { echec, enregistrer } = useEnregistrement()
  return (
    <SectionCarte
      icone={ShieldCheck}
      titre={t('pages.settings.privacy')}
      description={t('pages.settings.privacy_desc')}
    >
      <Interrupteur
        titre={t('pages.settings.stats_share')}
        description={t('pages.settings.stats_share_desc')}
        checked={accepteStatistiques}
        onCheckedChange={(accepte) => void enregistrer(mettreAJourStatistiques(accepte), 'Erreur stats:')}
      />
      {echec && <Alerte />}
    </SectionCarte>
  )
}
