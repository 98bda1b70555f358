export const regulatoryTracking = {
  title: 'Verlängerte Lenkzeiten und reduzierte Ruhezeiten',
  observedUntil: 'Aktivitäten erfasst bis {{date}}',
  driving: 'Verlängerte Tageslenkzeiten',
  weekFrom: 'Mehr als 9 h Lenkzeit · Woche vom {{date}}',
  rest: 'Reduzierte tägliche Ruhezeiten (9 h bis unter 11 h)',
  weeklyRestOngoing: 'Wöchentliche Ruhezeit läuft',
  restFrom: 'Seit der letzten wöchentlichen Ruhezeit ({{date}})',
  restCycle: 'Zwischen zwei wöchentlichen Ruhezeiten',
  total: '{{nombre}} / {{limite}}',
  minimum: 'Mindestens {{nombre}} / {{limite}}',
  partial: 'Zählung unvollständig',
}
