export const regulatoryTracking = {
  title: 'Suivi des prolongations et des repos',
  observedUntil: 'Activités enregistrées jusqu’au {{date}}',
  driving: 'Prolongations de conduite',
  weekFrom: 'Plus de 9 h de conduite · Semaine du {{date}}',
  rest: 'Repos journaliers réduits (9 h à moins de 11 h)',
  weeklyRestOngoing: 'Repos hebdomadaire en cours',
  restFrom: 'Depuis le dernier repos hebdomadaire ({{date}})',
  restCycle: 'Entre deux repos hebdomadaires',
  total: '{{nombre}} / {{limite}}',
  minimum: 'Au moins {{nombre}} / {{limite}}',
  partial: 'Décompte partiel',
}
