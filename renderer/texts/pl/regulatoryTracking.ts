export const regulatoryTracking = {
  title: 'Wydłużona jazda i skrócone odpoczynki',
  observedUntil: 'Aktywności zapisane do {{date}}',
  driving: 'Dni z wydłużonym czasem jazdy',
  weekFrom: 'Ponad 9 h jazdy · Tydzień od {{date}}',
  rest: 'Skrócone odpoczynki dzienne (od 9 h do niespełna 11 h)',
  weeklyRestOngoing: 'Trwa odpoczynek tygodniowy',
  restFrom: 'Od ostatniego odpoczynku tygodniowego ({{date}})',
  restCycle: 'Między dwoma odpoczynkami tygodniowymi',
  total: '{{nombre}} / {{limite}}',
  minimum: 'Co najmniej {{nombre}} / {{limite}}',
  partial: 'Niepełne dane',
}
