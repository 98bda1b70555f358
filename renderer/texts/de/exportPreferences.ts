export const exportPreferences = {
  title: 'Exportierte Aufstellungen',
  description: 'Für diesen Fahrer gespeichert; gilt für Aufstellungen als PDF und Excel.',
  decimal: 'Stunden als Dezimalzahl',
  decimalDescription: 'Zeiten in Dezimalstunden ausgeben: Aus 7:30 h wird 7,50 h. Ausgeschaltet: Stunden und Minuten.',
  fees: 'Spesen in die Aufstellung aufnehmen',
  feesDescription:
    'Mahlzeiten, Übernachtungen auswärts und andere Pauschalen des Fahrers mit ihrer Summe in die PDF-Aufstellung aufnehmen.',
  error: 'Diese Einstellungen konnten nicht gespeichert werden. Versuchen Sie es erneut.',
}
