export const historyRepair = {
  evidence: 'Lecture conservée : {{file}}',
  noEvidence: 'aucune disponible',
  timeTypes: {
    '0': 'Repos',
    '1': 'Disponibilité',
    '2': 'Travail',
    '3': 'Conduite',
  },
  reasons: {
    borne_suivante: 'Reconstruction depuis les bornes suivantes',
    changement_heure: 'Correction du changement d’heure',
    lecture_conservee: 'Activité confirmée par la lecture conservée',
    marqueur_minuit: 'Marqueur de minuit',
    decalage_un_jour: 'Décalage d’un jour',
  },
  title: 'Réparer les horaires de l’historique',
  available: 'Une correction de l’historique est disponible',
  offer: 'Certains anciens horaires peuvent être corrigés. Consultez les changements avant de les appliquer.',
  review: 'Voir la correction',
  later: 'Plus tard',
  noHistory: 'Aucun historique traité pour ce conducteur.',
  working: 'Analyse ou sauvegarde en cours…',
  repaired:
    'La réparation est enregistrée. Les données locales ont été rechargées. Vous pouvez revenir ici pour annuler la réparation tant qu’aucune nouvelle lecture ou modification n’est intervenue.',
  restored: 'La version précédant la réparation a été restaurée.',
  summary: '{{count}} activité(s) réparable(s) sur {{days}} date(s).',
  remaining: '{{count}} désaccord(s) horaire(s) restent non résolus. Ils ne constituent pas des infractions.',
  guarantees:
    'Les journées, kilomètres et corrections manuelles sont conservés. Les changements de durée ou d’activité justifiés sont détaillés ci-dessous. Une sauvegarde dédiée précède toute écriture.',
  metric: 'Résultat local',
  before: 'Avant',
  after: 'Après',
  events: 'Infractions et avertissements',
  score: 'VelmoScore local',
  recalculation:
    'Les infractions sont recalculées avec les règles de cette version, comme après une lecture de carte. Le score local peut évoluer. Cette opération ne répare pas les anciens scores du classement en ligne.',
  dates: 'Dates concernées et exemples',
  local: 'Heure locale',
  undoDescription:
    'La sauvegarde de la dernière réparation est disponible. L’annulation restaure aussi les infractions précédentes. Elle est possible uniquement si les données et les paramètres n’ont pas changé depuis.',
  undo: 'Annuler la dernière réparation',
  apply: 'Sauvegarder et réparer',
  analyse: 'Analyser l’historique',
  close: 'Fermer',
  settings:
    'Analyser les anciens horaires, consulter une correction ou annuler la dernière réparation. L’analyse ne modifie aucun fichier.',
}
