export const selection_conducteur = {
  title: 'Wählen Sie Ihr Profil',
  subtitle: 'Auf diesem Gerät gespeicherte Fahrer',
  no_driver: 'Kein Fahrer gefunden',
  select_error: 'Der Fahrer konnte nicht geöffnet werden: {{error}}',
  delete_error: 'Der Fahrer konnte nicht gelöscht werden: {{error}}',
  add_driver: 'Neuen Fahrer hinzufügen',
  delete_hint: 'Diesen Fahrer löschen',
  delete_title: 'Fahrer löschen',
  delete_item: '{{name}} löschen?',
  delete_detail:
    'Der ganze Verlauf wird mit Notizen, Spesen und Kartendateien endgültig von diesem Computer gelöscht. Was auf dem Server liegt, bleibt dort.',
  delete_confirm: 'Löschen',
  delete_cancel: 'Abbrechen',
}
