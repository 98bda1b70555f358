export const components = {
  activity_timeline: {
    menu: {
      modify_block: 'Modificar la actividad',
      reset_block: 'Restablecer la actividad',
      add_activity: 'Añadir una actividad manual',
      add_note: 'Añadir o modificar la nota',
      add_decouche: 'Marcar pernocta',
      remove_decouche: 'Quitar la pernocta',
    },
  },
  stats_avancees: {
    infractions: 'infracciones',
  },
}
