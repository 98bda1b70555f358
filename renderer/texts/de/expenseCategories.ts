export const expenseCategories = {
  repas: 'Mahlzeit',
  repasUnique: 'Einzelne Mahlzeit',
  repasUniqueNuit: 'Einzelne Mahlzeit nachts',
  indemniteSpeciale: 'Sonderpauschale',
  casseCroute: 'Imbiss',
  grandDeplacement1Repas: '1 Mahlzeit + 1 Übernachtung auswärts',
  grandDeplacement2Repas: '2 Mahlzeiten + 1 Übernachtung auswärts',
  decoucher: 'Nur Übernachtung auswärts',
  petitDejeuner: 'Frühstück',
}
