export const exportPreferences = {
  title: 'Relatórios exportados',
  description: 'Preferências guardadas para este condutor e aplicadas aos relatórios PDF e Excel.',
  decimal: 'Horas em centésimas',
  decimalDescription: 'Mostrar as durações em horas decimais: 7 h 30 min passa a 7,50 h. Desativado: horas e minutos.',
  fees: 'Incluir as despesas no relatório',
  feesDescription:
    'Acrescentar ao relatório PDF as refeições, as pernoitas e os outros subsídios do condutor, com o respetivo total.',
  error: 'Não foi possível guardar estas preferências. Tente novamente.',
}
