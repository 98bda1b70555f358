/**
 * Stands in a document where it may be cut and printed part by part, each on pages of its own. What comes from a driver
 * cannot hold it: his texts are escaped.
 */
export const COUPURE = '<!-- velmora: coupure -->'
