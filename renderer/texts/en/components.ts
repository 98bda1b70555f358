export const components = {
  activity_timeline: {
    menu: {
      modify_block: 'Edit the activity',
      reset_block: 'Reset the activity',
      add_activity: 'Add a manual activity',
      add_note: 'Add / edit the note',
      add_decouche: 'Mark as a night away',
      remove_decouche: 'Remove the night away',
    },
  },
  stats_avancees: {
    infractions: 'infractions',
  },
}
