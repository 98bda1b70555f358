export const exportPreferences = {
  title: 'Relevés exportés',
  description: 'Préférences enregistrées pour ce conducteur, appliquées aux relevés PDF et Excel.',
  decimal: 'Heures en centièmes',
  decimalDescription: 'Afficher les durées en heures décimales : 7 h 30 devient 7,50 h. Désactivé : heures et minutes.',
  fees: 'Inclure les frais dans le relevé',
  feesDescription: 'Ajouter les repas, découchers et autres indemnités du conducteur, avec leur total, au relevé PDF.',
  error: 'Impossible d’enregistrer ces préférences. Veuillez réessayer.',
}
