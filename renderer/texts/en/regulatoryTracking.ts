export const regulatoryTracking = {
  title: 'Extended driving days and reduced rests',
  observedUntil: 'Activities recorded up to {{date}}',
  driving: 'Extended driving days',
  weekFrom: 'More than 9 h of driving · Week beginning {{date}}',
  rest: 'Reduced daily rests (from 9 h to under 11 h)',
  weeklyRestOngoing: 'Weekly rest in progress',
  restFrom: 'Since the last weekly rest ({{date}})',
  restCycle: 'Between two weekly rests',
  total: '{{nombre}} / {{limite}}',
  minimum: 'At least {{nombre}} / {{limite}}',
  partial: 'Partial count',
}
