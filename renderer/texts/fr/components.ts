export const components = {
  activity_timeline: {
    menu: {
      modify_block: "Modifier l'activité",
      reset_block: "Réinitialiser l'activité",
      add_activity: 'Ajouter une activité manuelle',
      add_note: 'Ajouter / Modifier la note',
      add_decouche: 'Marquer découché',
      remove_decouche: 'Retirer le découché',
    },
  },
  stats_avancees: {
    infractions: 'Infractions',
  },
}
