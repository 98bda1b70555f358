export const monthlyInfractionReport = {
  title: 'Relatório de infrações',
  exporting: 'A gerar o relatório…',
  saved: 'O relatório do mês selecionado foi guardado em PDF.',
  error: 'Não foi possível guardar o relatório. Tente novamente.',
}
