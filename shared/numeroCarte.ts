declare const marque: unique symbol

/**
 * A checked card number. It names the driver's folder, so that paths are built from it alone.
 *
 * What a card, a file or the server says is text until `estNumeroCarte` or `verifierNumeroCarte` has let it pass.
 */
export type NumeroCarte = string & { readonly [marque]: 'NumeroCarte' }

/** Whatever is not exactly one folder name would reach the other drivers' files, or delete them all. */
export const estNumeroCarte = (valeur: unknown): valeur is NumeroCarte =>
  typeof valeur === 'string' && valeur.trim() !== '' && !/[/\\]|^\.+$/.test(valeur)

export function verifierNumeroCarte(valeur: unknown): NumeroCarte {
  if (!estNumeroCarte(valeur)) throw new Error('Numéro de carte invalide')
  return valeur
}
