import type { ReactNode } from 'react'
import { ADRESSES } from '../../shared/adresses'
import { ExternalLink } from '../controls/ExternalLink'

const DOMAINE = new URL(ADRESSES.site).host.replaceAll('.', '\\.')
/** A web address, or a page of our own site written without "https://". */
const URL_PATTERN = `https?://[^\\s)]+|${DOMAINE}/[^\\s)]+`
/** Two expressions: one with the flag "g" remembers its place, and would miss every other address. */
const ADRESSES_DU_TEXTE = new RegExp(`(${URL_PATTERN})`, 'g')
const EST_ADRESSE = new RegExp(`^(?:${URL_PATTERN})$`)

/** A text whose web addresses are links. */
export function renderTextWithLinks(texte: string): ReactNode[] {
  return texte.split(ADRESSES_DU_TEXTE).map((morceau, i) =>
    EST_ADRESSE.test(morceau) ? (
      <ExternalLink
        key={i}
        href={morceau.startsWith('http') ? morceau : `https://${morceau}`}
        className="text-primary underline"
      >
        {morceau}
      </ExternalLink>
    ) : (
      morceau
    ),
  )
}
