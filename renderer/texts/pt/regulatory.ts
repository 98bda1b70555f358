export const regulatory = {
  error: 'Análise indisponível: não é possível tirar conclusões. Verifique os dados e tente novamente.',
  loading: 'A verificar as regras…',
  noData: 'Não há atividades disponíveis para esta análise.',
  noEvents: 'Nenhuma infração detetada',
  observedOnly:
    'Este resultado abrange apenas os períodos com dados e as regras que o Velmora verifica. Não valida os períodos sem dados.',
}
