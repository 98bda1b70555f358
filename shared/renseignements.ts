/**
 * The words by which a stored record tells where the card was, what nobody knows and what was typed in.
 *
 * Histories of every age hold them, in French and in English. Readers of one fact stand side by side, named by what sets
 * them apart. They stay apart: with each other's words they would judge records anew whose infractions, duties and
 * repairs a driver already knows.
 */

// The card, in `StatutCarte`.

export const CARTE_RETIREE = /retir|withdrawn|not inserted/i
/** "not inserted" says so too: whoever must tell the two apart asks for `CARTE_RETIREE` first. */
export const CARTE_INSEREE = /ins[ée]r[ée]e|\binserted\b/i
export const CARTE_INSEREE_OU_INSERE = /ins[ée]r[ée]|\binserted\b/i
export const CARTE_INSEREE_EN_FRANCAIS = /carte insérée/i
/** Nothing but "withdrawn": not even whether the time was filled in later. */
export const CARTE_RETIREE_SANS_PRECISION = /^\s*carte retir[ée]e?\s*$/i
/** As the decoder of cards writes it, letter by letter. */
export const STATUT_DU_DECODEUR = /^Carte (insérée|retirée)( \(.*\))?$/

// What nobody knows, in `StatutCarte` or `Activite`.

export const NON_RENSEIGNE = /non renseign|unknown/i
export const NON_RENSEIGNE_OU_INCONNU = /non renseign|unknown|inconnu/i
export const NON_RENSEIGNE_TOUS_MOTS = /non renseign|unknown|inconnu|unrecorded/i

// What was typed in, into the tachograph or into the program.

/** In `StatutCarte` or `Activite`. */
export const SAISIE_MANUELLE = /saisie manuelle|manual entry|manually entered/i

/** The mark before a label: "Saisie manuelle : Conduite", "Hors carte : Travail". */
export const MARQUE_MANUELLE = /^saisie manuelle\s*:\s*/i
export const MARQUE_HORS_CARTE = /^hors carte\s*:/i
export const MARQUE_MANUELLE_SANS_DEUX_POINTS = /^saisie manuelle/i
export const MARQUE_QUELCONQUE_SANS_DEUX_POINTS = /^(hors carte|saisie manuelle)/i
