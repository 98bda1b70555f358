import type { ComponentProps, MouseEvent } from 'react'

/** Some addresses come from the network: one that starts a local program must not even be offered in our name. */
const estPage = (adresse: string | undefined) => /^(https?|mailto):/i.test(adresse ?? '')

/** A link that opens in the system's browser. */
export function ExternalLink({ href: adresse, onClick, ...props }: ComponentProps<'a'>) {
  const href = estPage(adresse) ? adresse : undefined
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
