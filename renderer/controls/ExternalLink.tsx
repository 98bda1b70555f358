import type { ComponentProps, MouseEvent } from 'react'

/** A link that opens in the system's browser. */
export function ExternalLink({ href, onClick, ...props }: ComponentProps<'a'>) {
  async function ouvrir(event: MouseEvent<HTMLAnchorElement>) {
    event.preventDefault()
    if (href) {
      try {
        await hostBridge.openExternalUrl(href)
      } catch (erreur) {
        console.error('[ExternalLink] openExternalUrl failed:', erreur)
        window.open(href, '_blank', 'noopener,noreferrer')
      }
    }
    onClick?.(event)
  }
  return <a href={href} target="_blank" rel="noopener noreferrer" onClick={ouvrir} {...props} />
}
