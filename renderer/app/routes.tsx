import { type ComponentType, lazy } from 'react'
import { useTranslation } from 'react-i18next'
import { Navigate, Outlet, Route, Routes } from 'react-router'
import { HistoryRepairSettings } from '../repair/HistoryRepair'
import { useConducteur } from '../store/ConducteurContext'
import { Layout } from './frame/Layout'

/** A page whose code is fetched when it is first shown. */
const page = <P,>(charger: () => Promise<ComponentType<P>>) => lazy(async () => ({ default: await charger() }))

/** Nearly every start ends on this page: its code comes while the start-up still asks its questions. */
const accueil = import('../home/Home')
const Home = page(async () => (await accueil).Home)
const LectureCarte = page(async () => (await import('../card/LectureCarte')).LectureCarte)
const Parametres = page(async () => (await import('../settings/page/Parametres')).Parametres)
const SelectionConducteur = page(async () => (await import('./SelectionConducteur')).SelectionConducteur)

/** Which page stands at which path; those of the driver are created anew for each of them. */
export function Pages({ communityInvitationAllowed }: { communityInvitationAllowed: boolean }) {
  const conducteur = useConducteur().numeroCarteActuel ?? 'sans-conducteur'
  return (
    <Routes>
      <Route
        element={
          <Layout>
            <Outlet />
          </Layout>
        }
      >
        <Route path="/" element={<Home key={conducteur} communityInvitationAllowed={communityInvitationAllowed} />} />
        <Route path="/activites" element={<PageAVenir titre="common.navigation.items.activities" />} />
        <Route path="/carte" element={<PageAVenir titre="common.navigation.items.carte" />} />
        <Route path="/infractions" element={<PageAVenir titre="common.navigation.items.infractions" />} />
        <Route path="/lecture-carte" element={<LectureCarte />} />
        <Route path="/statistiques" element={<PageAVenir titre="common.navigation.items.stats" />} />
        <Route path="/frais" element={<PageAVenir titre="common.navigation.items.expenses" />} />
        <Route path="/salaire" element={<PageAVenir titre="common.navigation.items.salary" />} />
        <Route path="/aide" element={<PageAVenir titre="common.navigation.items.help" />} />
        <Route path="/support" element={<PageAVenir titre="common.navigation.items.support" />} />
        <Route path="/soutien" element={<PageAVenir titre="common.titlebar.donate" />} />
        <Route path="/synchronisation" element={<PageAVenir titre="common.sidebar.sync.title" />} />
        <Route path="/parametres" element={<Parametres historyRepair={<HistoryRepairSettings />} />} />
      </Route>
      <Route path="/selection-conducteur" element={<SelectionConducteur />} />
      <Route path="*" element={<Navigate to="/" replace />} />
    </Routes>
  )
}

/** A page that this version does not have yet. */
function PageAVenir({ titre }: { titre: string }) {
  const { t } = useTranslation()
  return <h1 className="p-6 font-title text-2xl">{t(titre)}</h1>
}
