const MARGE = 8
const ECART = 4
const TAILLE = 280

type Bords = Pick<DOMRect, 'left' | 'right' | 'top' | 'bottom'>

/** Where a panel stands below its button, or above it when there is more room; always beside the sidebar. */
export function placerPanneau(
  bouton: Bords,
  page: Pick<Bords, 'left' | 'right'>,
  fenetre: { largeur: number; hauteur: number },
) {
  const gauche = Math.max(MARGE, page.left + MARGE)
  const droite = Math.min(fenetre.largeur - MARGE, page.right - MARGE)
  const width = Math.min(TAILLE, droite - gauche)
  const dessous = fenetre.hauteur - bouton.bottom - MARGE
  const dessus = bouton.top - MARGE
  const auDessus = dessous < 180 && dessus > dessous
  return {
    left: Math.max(gauche, Math.min(bouton.left, droite - width)),
    width,
    maxHeight: Math.max(96, Math.min(TAILLE, auDessus ? dessus : dessous)),
    ...(auDessus ? { bottom: fenetre.hauteur - bouton.top + ECART } : { top: bouton.bottom + ECART }),
  }
}
