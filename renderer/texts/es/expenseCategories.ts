export const expenseCategories = {
  repas: 'Comida',
  repasUnique: 'Comida única',
  repasUniqueNuit: 'Comida única nocturna',
  indemniteSpeciale: 'Complemento especial',
  casseCroute: 'Tentempié',
  grandDeplacement1Repas: '1 comida + 1 pernocta',
  grandDeplacement2Repas: '2 comidas + 1 pernocta',
  decoucher: 'Solo pernocta',
  petitDejeuner: 'Desayuno',
}
