import type { ComponentProps } from 'react'
import { type NavigateOptions, useLinkClickHandler, useNavigate } from 'react-router'

/** Where the program's pages stand. */
export type CheminPage =
  | '/'
  | '/activites'
  | '/aide'
  | '/carte'
  | '/frais'
  | '/infractions'
  | '/lecture-carte'
  | '/parametres'
  | '/salaire'
  | '/selection-conducteur'
  | '/soutien'
  | '/statistiques'
  | '/support'
  | '/synchronisation'

/** A page, with what it is asked to show. */
export type AdressePage = CheminPage | `${CheminPage}?${string}`

/** A link to another page. It has no address of its own: Chromium would write that over the foot of the sidebar. */
export function Lien({ to, ...props }: ComponentProps<'button'> & { to: AdressePage }) {
  // biome-ignore lint/a11y/useSemanticElements: see above
  return <button type="button" role="link" onClick={useLinkClickHandler<HTMLButtonElement>(to)} {...props} />
}

/** Opens another page from code. */
export const useNaviguer: () => (to: AdressePage, options?: NavigateOptions) => void | Promise<void> = useNavigate
