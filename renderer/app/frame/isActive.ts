import type { CheminPage } from '../../controls/Lien'

/** Whether a route is the one on screen, or leads to it. */
export function isActive(route: CheminPage, pathname: string): boolean {
  return route === '/' ? pathname === '/' || pathname === '' : pathname.startsWith(route)
}
