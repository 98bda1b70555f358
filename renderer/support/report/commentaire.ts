const SALUTATIONS = [
  'bonjour|bonsoir',
  'hello|good (?:morning|afternoon|evening)',
  'hallo|guten (?:morgen|tag|abend)',
  'dzień dobry|dobry wieczór|witam|cześć',
  'olá|bom dia|boa tarde|boa noite',
  '¡?(?:hola|buenos días|buenas (?:tardes|noches))',
].join('|')

const SALUTATION = new RegExp(`^(?:${SALUTATIONS})(?=$|[\\s,!.:;]|👋)`, 'iu')

/** The support answers whoever greets it, and says something. */
export function commentaireSignalementValide(commentaire: string): boolean {
  // The same letter can be written as one sign or as a letter with its accent.
  const texte = commentaire.trim().normalize('NFC')
  const salutation = SALUTATION.exec(texte)
  return salutation !== null && /\p{L}/u.test(texte.slice(salutation[0].length))
}
