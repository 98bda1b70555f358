import type { ComponentProps } from 'react'
import { type To, useLinkClickHandler } from 'react-router'

/** A link to another page. It has no address of its own: Chromium would write that over the foot of the sidebar. */
export function Lien({ to, ...props }: ComponentProps<'button'> & { to: To }) {
  // biome-ignore lint/a11y/useSemanticElements: see above
  return <button type="button" role="link" onClick={useLinkClickHandler<HTMLButtonElement>(to)} {...props} />
}
