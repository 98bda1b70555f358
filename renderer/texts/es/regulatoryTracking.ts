export const regulatoryTracking = {
  title: 'Seguimiento de prolongaciones y descansos',
  observedUntil: 'Actividades registradas hasta el {{date}}',
  driving: 'Prolongaciones de la conducción',
  weekFrom: 'Más de 9 h de conducción · Semana del {{date}}',
  rest: 'Descansos diarios reducidos (de 9 h a menos de 11 h)',
  weeklyRestOngoing: 'Descanso semanal en curso',
  restFrom: 'Desde el último descanso semanal ({{date}})',
  restCycle: 'Entre dos descansos semanales',
  total: '{{nombre}} / {{limite}}',
  minimum: 'Al menos {{nombre}} / {{limite}}',
  partial: 'Recuento parcial',
}
