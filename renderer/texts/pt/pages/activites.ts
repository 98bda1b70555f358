export const activites = {
  title: 'Atividades',
  no_driver: 'Nenhum condutor selecionado',
  select_driver_help: 'Selecione um condutor no menu ou leia um cartão',
  filter_activity_type: 'Tipo de atividade',
  filter_vehicle: 'Veículo',
  filter_all: 'Todos',
  types: {
    conduite: 'Condução',
    repos: 'Repouso',
    travail: 'Outro trabalho',
    disponibilite: 'Disponibilidade',
  },
  summary_subtitle: 'Resumo do período',
  no_data: 'Nenhuma atividade neste período',
  view: {
    compact: 'Compacto',
    grouped: 'Agrupado por dia',
  },
  sort: {
    newest_first: 'Mais recentes primeiro',
    oldest_first: 'Mais antigas primeiro',
  },
  list: {
    activity: 'atividade',
    activities: 'atividades',
    total: 'no total',
  },
  export: {
    excel: 'Excel',
    pdf: 'PDF',
    no_data_msg: 'Não há atividades para exportar.',
  },
  details: {
    title: 'Detalhes da atividade',
    type: 'Tipo',
    date: 'Data',
    start: 'Início',
    end: 'Fim',
    duration: 'Duração',
    vehicle: 'Veículo',
    close: 'Fechar',
  },
}
