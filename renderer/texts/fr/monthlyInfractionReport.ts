export const monthlyInfractionReport = {
  title: 'Rapport d’infraction',
  exporting: 'Génération du rapport…',
  saved: 'Le rapport du mois sélectionné a été enregistré en PDF.',
  error: 'Impossible d’enregistrer le rapport. Veuillez réessayer.',
}
