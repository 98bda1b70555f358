export const components = {
  activity_timeline: {
    menu: {
      modify_block: 'Edytuj aktywność',
      reset_block: 'Cofnij zmianę aktywności',
      add_activity: 'Dodaj aktywność ręcznie',
      add_note: 'Dodaj / edytuj notatkę',
      add_decouche: 'Oznacz nocleg poza bazą',
      remove_decouche: 'Usuń nocleg poza bazą',
    },
  },
  stats_avancees: {
    // After any number above one, and Polish has two plurals.
    infractions: 'narusz.',
  },
}
