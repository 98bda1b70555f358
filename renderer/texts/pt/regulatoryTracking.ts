export const regulatoryTracking = {
  title: 'Acompanhamento dos prolongamentos e dos repousos',
  observedUntil: 'Atividades registadas até {{date}}',
  driving: 'Prolongamentos da condução',
  weekFrom: 'Mais de 9 h de condução · Semana de {{date}}',
  rest: 'Repousos diários reduzidos (de 9 a menos de 11 h)',
  weeklyRestOngoing: 'Repouso semanal em curso',
  restFrom: 'Desde o último repouso semanal ({{date}})',
  restCycle: 'Entre dois repousos semanais',
  total: '{{nombre}} / {{limite}}',
  minimum: 'Pelo menos {{nombre}} / {{limite}}',
  partial: 'Contagem parcial',
}
