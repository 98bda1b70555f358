import {
  type CategorieFrais,
  type LigneFrais,
  type RegistreFrais,
  totalFraisCentimes,
  type ZoneFrais,
} from '../../store/expenses/modele'
import { revisionsFraisActives } from '../../store/expenses/registre'
import { langueSupportee } from '../../texts'
import { expenseCategories } from '../../texts/fr/expenseCategories'
import { traduireEchec } from '../../texts/traduireEchec'

/** The categories in French. */
export const libellesFrais: Readonly<Record<CategorieFrais, string>> = expenseCategories

export interface EntreeFrais {
  id: string
  /** What an edit of the line replaces. */
  parents: string[]
  valeur: LigneFrais
}

/** The lines in force from the first to the last day, both included, by day. A line in conflict has no value. */
export function lignesFraisPeriode(registre: RegistreFrais, premierJour: string, dernierJour: string): EntreeFrais[] {
  return Object.entries(registre.lignes)
    .flatMap(([id, historique]) => {
      const parents = revisionsFraisActives(historique)
      const valeur = parents.length === 1 ? historique[parents[0]!]?.valeur : null
      return valeur && premierJour <= valeur.date && valeur.date <= dernierJour ? { id, parents, valeur } : []
    })
    .sort((a, b) => (a.valeur.date + a.id < b.valeur.date + b.id ? -1 : 1))
}

/** Cents of an amount as a driver types it; raises with what he has to change. */
export function eurosVersCentimes(texte: string): number {
  const [, euros, decimales = ''] = /^(\d+)(?:[.,](\d{1,2}))?\s*€?$/.exec(texte.trim()) ?? []
  if (!euros) throw new Error('Saisissez un montant positif avec deux décimales au maximum.')
  const centimes = Number(euros) * 100 + Number(decimales.padEnd(2, '0'))
  if (!Number.isSafeInteger(centimes)) throw new Error('Montant trop élevé.')
  return centimes
}

/** A failure as the expenses page shows it. */
export const ecrireEchec = (echec: unknown) => `Error: ${traduireEchec(echec)}`

/** The amount as the editors show it: with a point in every language. */
export const centimesVersEuros = (centimes: number) => (centimes / 100).toFixed(2)

/** The texts of the expense file. */
export interface TextesCsv {
  /** Of the seven columns, in their order. */
  entetes: readonly string[]
  nomCategorie: (categorie: CategorieFrais) => string
  nomZone: (zone: ZoneFrais) => string
  commentaire?: (ligne: LigneFrais, id: string) => string
  /** Spreadsheets expect the separators of their user's country. */
  langue?: string
}

export const francaisCsv: TextesCsv = {
  entetes: ['Date', 'Frais', 'Zone', 'Quantité', 'Tarif unitaire EUR', 'Total EUR', 'Commentaire'],
  nomCategorie: (categorie) => libellesFrais[categorie] ?? categorie,
  nomZone: (zone) => (zone === 'national' ? 'National' : 'International'),
}

/** The lines of a period as a text for spreadsheets, with a mark that tells them its encoding. */
export function exporterFraisCsv(
  registre: RegistreFrais,
  premierJour: string,
  dernierJour: string,
  textes: TextesCsv = francaisCsv,
): string {
  const { entetes, nomCategorie, nomZone, commentaire = (ligne) => ligne.commentaire, langue } = textes
  const [separateur, virgule] = langueSupportee(langue) === 'en' ? [',', '.'] : [';', ',']
  const montant = (centimes: number) => centimesVersEuros(centimes).replace('.', virgule)
  const lignes = lignesFraisPeriode(registre, premierJour, dernierJour).map(({ id, valeur }) => [
    valeur.date,
    nomCategorie(valeur.categorie),
    nomZone(valeur.zone),
    String(valeur.quantite),
    montant(valeur.tarifUnitaireCentimes),
    montant(totalFraisCentimes(valeur.quantite, valeur.tarifUnitaireCentimes)),
    // A spreadsheet would compute what looks like a formula.
    commentaire(valeur, id).replace(/^[=+\-@\t\r]/, "'$&"),
  ])
  // Some spreadsheets first propose to cut at commas, semicolons and tabs alike: an amount would lose its cents.
  const ecrire = (cellule: string) => (/[",;\t\r\n]/.test(cellule) ? `"${cellule.replaceAll('"', '""')}"` : cellule)
  return `\uFEFF${[entetes, ...lignes].map((ligne) => `${ligne.map(ecrire).join(separateur)}\r\n`).join('')}`
}
