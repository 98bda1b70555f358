export const components = {
  manual_activity: {
    title: 'Aktivität manuell nachtragen',
    desc: 'Tragen Sie eine Aktivität für den {{date}} nach, zum Beispiel Fahrten mit dem Pkw oder Zeiten ohne eingesteckte Karte.',
    type: 'Art',
    start: 'Beginn',
    end: 'Ende',
    invalid_time: 'Schreiben Sie die Uhrzeiten wie 08:30, von 00:00 bis 24:00.',
    end_before_start: 'Die Aktivität muss nach ihrem Beginn enden, am selben Tag.',
    save: 'Hinzufügen',
  },
  activity_override: {
    title: 'Aktivität ändern',
    desc: 'Wählen Sie die neue Art dieser Aktivität. Die Änderung bleibt erhalten, auch wenn die Karte neu ausgelesen wird.',
    new_type: 'Aktivität',
    save: 'Speichern',
    delete: 'Zurücksetzen',
  },
  activity_types: {
    conduite: 'Lenkzeit',
    travail: 'Andere Arbeiten',
    repos: 'Ruhezeit',
    disponibilite: 'Bereitschaft',
  },
}
