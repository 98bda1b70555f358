export const expenseCategories = {
  repas: 'Refeição',
  repasUnique: 'Refeição única',
  repasUniqueNuit: 'Refeição única noturna',
  indemniteSpeciale: 'Subsídio especial',
  casseCroute: 'Lanche',
  grandDeplacement1Repas: '1 refeição + 1 pernoita',
  grandDeplacement2Repas: '2 refeições + 1 pernoita',
  decoucher: 'Só pernoita',
  petitDejeuner: 'Pequeno-almoço',
}
