import { Navigate, Outlet, Route, Routes } from 'react-router'
import { useConducteur } from '../store/ConducteurContext'
import { Layout } from './frame/Layout'
import { PleineFenetre } from './frame/PleineFenetre'
import { PAGES, type PageProps } from './pages'

// Nearly every start ends on this page: its code comes while the start-up still asks its questions.
void import('../home/Home')

const pages = Object.entries(PAGES).map(([chemin, page]) => ({ chemin, ...page }))

/** Which page stands at which path. */
export function Pages(props: PageProps) {
  const conducteur = useConducteur().numeroCarteActuel ?? 'sans-conducteur'
  const route = ({ chemin, Composant, parConducteur }: (typeof pages)[number]) => (
    <Route key={chemin} path={chemin} element={<Composant key={parConducteur && conducteur} {...props} />} />
  )
  return (
    <Routes>
      <Route
        element={
          <Layout>
            <Outlet />
          </Layout>
        }
      >
        {pages.filter(({ sansCadre }) => !sansCadre).map(route)}
      </Route>
      <Route
        element={
          <PleineFenetre>
            <Outlet />
          </PleineFenetre>
        }
      >
        {pages.filter(({ sansCadre }) => sansCadre).map(route)}
      </Route>
      <Route path="*" element={<Navigate to="/" replace />} />
    </Routes>
  )
}
