/**
 * Writes in the colour that an element's `--couleur` holds. Drivers choose activity colours for large blocks: small
 * figures take some of the page's own text colour, to be read on it.
 */
export const texteCouleur =
  'text-[color-mix(in_srgb,var(--couleur)_75%,var(--foreground))] light:text-[color-mix(in_srgb,var(--couleur)_65%,var(--foreground))]'
