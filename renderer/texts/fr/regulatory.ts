export const regulatory = {
  error: 'Analyse indisponible : impossible de conclure. Réessayez après vérification des données.',
  loading: 'Calcul réglementaire en cours…',
  noData: 'Aucune activité disponible pour cette analyse.',
  noEvents: 'Aucune infraction détectée',
  observedOnly:
    'Ce résultat concerne les périodes observables et les contrôles pris en charge. Il ne valide pas les périodes sans données.',
}
