export const expenseCategories = {
  repas: 'Meal',
  repasUnique: 'Single meal',
  repasUniqueNuit: 'Single night meal',
  indemniteSpeciale: 'Special allowance',
  casseCroute: 'Snack',
  grandDeplacement1Repas: '1 meal + 1 night away',
  grandDeplacement2Repas: '2 meals + 1 night away',
  decoucher: 'Overnight stay only',
  petitDejeuner: 'Breakfast',
}
