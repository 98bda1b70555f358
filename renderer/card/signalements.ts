import type { IdentiteCarte } from '../../shared/identiteCarte'

/** Counts the country that issued a card, where the driver agrees. Nobody waits for it, and it never fails. */
export function signalerPaysCarte(identite: IdentiteCarte | null): void {
  import('../server/usage/paysCarte')
    .then(({ reportCardCountry }) => reportCardCountry(identite))
    .catch((erreur) => console.warn('[LectureCarte] Erreur tracking:', erreur))
}
