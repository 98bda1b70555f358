export const expenseCategories = {
  repas: 'Posiłek',
  repasUnique: 'Pojedynczy posiłek',
  repasUniqueNuit: 'Pojedynczy posiłek nocny',
  indemniteSpeciale: 'Ryczałt specjalny',
  casseCroute: 'Przekąska',
  grandDeplacement1Repas: '1 posiłek + 1 nocleg',
  grandDeplacement2Repas: '2 posiłki + 1 nocleg',
  decoucher: 'Sam nocleg',
  petitDejeuner: 'Śniadanie',
}
