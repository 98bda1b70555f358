export const components = {
  activity_timeline: {
    menu: {
      modify_block: 'Alterar a atividade',
      reset_block: 'Repor a atividade',
      add_activity: 'Adicionar uma atividade manual',
      add_note: 'Adicionar / editar a nota',
      add_decouche: 'Marcar a pernoita',
      remove_decouche: 'Retirar a pernoita',
    },
  },
  stats_avancees: {
    infractions: 'infrações',
  },
}
