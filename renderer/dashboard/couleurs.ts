/**
 * Writes in the colour that an element's `--couleur` holds. Drivers choose activity colours for a dark page: on a white
 * one the text takes some of the page's own colour.
 */
export const texteCouleur = 'text-(--couleur) light:text-[color-mix(in_srgb,var(--couleur)_65%,var(--foreground))]'
