/** The kinds of expense, on the pages as in the reports. */
export const expenseCategories = {
  repas: 'Repas',
  repasUnique: 'Repas unique',
  repasUniqueNuit: 'Repas unique de nuit',
  indemniteSpeciale: 'Indemnité spéciale',
  casseCroute: 'Casse-croûte',
  grandDeplacement1Repas: '1 repas + 1 découcher',
  grandDeplacement2Repas: '2 repas + 1 découcher',
  decoucher: 'Découcher seul',
  petitDejeuner: 'Petit déjeuner',
}
