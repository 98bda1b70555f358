/** Whether a route is the one on screen, or leads to it. */
export function isActive(route: string, pathname: string): boolean {
  return route === '/' ? pathname === '/' || pathname === '' : pathname.startsWith(route)
}
