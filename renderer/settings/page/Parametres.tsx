import { Palette, Scale, Settings, ShieldCheck, SlidersHorizontal } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { EnTetePage } from '../../controls/EnTetePage'
import { LoadingScreen } from '../../controls/LoadingScreen'
import { Tabs, TabsContent, TabsList, TabsTrigger } from '../../controls/Tabs'
import { useParametres } from '../ParametresContext'
import { OngletApparence } from './OngletApparence'
import { OngletConfidentialite } from './OngletConfidentialite'
import { OngletGeneral } from './OngletGeneral'
import { OngletReglementation } from './OngletReglementation'

const ONGLETS = [
  { valeur: 'general', texte: 'pages.settings.tabs.general', Icone: SlidersHorizontal, Contenu: OngletGeneral },
  { valeur: 'reglementation', texte: 'pages.settings.tabs.rules', Icone: Scale, Contenu: OngletReglementation },
  { valeur: 'apparence', texte: 'pages.settings.tabs.appearance', Icone: Palette, Contenu: OngletApparence },
  {
    valeur: 'confidentialite',
    texte: 'pages.settings.tabs.privacy',
    Icone: ShieldCheck,
    Contenu: OngletConfidentialite,
  },
]

/** Every preference, stored as soon as it changes. */
export function Parametres({ historyRepair }: { historyRepair?: ReactNode }) {
  const { t } = useTranslation()
  const { isLoading } = useParametres()
  if (isLoading) return <LoadingScreen fullScreen={false} className="h-full" />
  return (
    <div className="@container mx-auto max-w-5xl space-y-4 p-4">
      <EnTetePage icone={Settings} titre={t('pages.settings.title')} />
      <Tabs defaultValue="general">
        <TabsList>
          {ONGLETS.map(({ valeur, texte, Icone }) => (
            <TabsTrigger key={valeur} value={valeur}>
              <Icone className="hidden @2xl:block" aria-hidden="true" />
              {t(texte)}
            </TabsTrigger>
          ))}
        </TabsList>
        {ONGLETS.map(({ valeur, Contenu }) => (
          // All of them live as long as the page: a change that waits to be stored outlasts a look at another tab.
          <TabsContent
            key={valeur}
            value={valeur}
            forceMount
            tabIndex={-1}
            className="space-y-4 data-[state=inactive]:hidden"
          >
            {valeur === 'general' && historyRepair}
            <Contenu />
          </TabsContent>
        ))}
      </Tabs>
    </div>
  )
}
