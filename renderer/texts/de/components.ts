export const components = {
  activity_timeline: {
    menu: {
      modify_block: 'Aktivität ändern',
      reset_block: 'Aktivität zurücksetzen',
      add_activity: 'Aktivität manuell nachtragen',
      add_note: 'Notiz hinzufügen / ändern',
      add_decouche: 'Übernachtung auswärts eintragen',
      remove_decouche: 'Übernachtung auswärts entfernen',
    },
  },
  stats_avancees: {
    infractions: 'Verstöße',
  },
}
