import { ShieldCheck } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Interrupteur } from '../../controls/LigneReglage'
import { SectionCarte } from '../../controls/SectionCarte'
import { useParametres } from '../ParametresContext'
import { Alerte } from './Alerte'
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
