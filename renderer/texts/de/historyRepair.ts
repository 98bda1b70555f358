export const historyRepair = {
  evidence: 'Gespeicherte Kartenauslesung: {{file}}',
  noEvidence: 'keine vorhanden',
  timeTypes: {
    '0': 'Ruhezeit',
    '1': 'Bereitschaft',
    '2': 'Andere Arbeiten',
    '3': 'Lenkzeit',
  },
  reasons: {
    borne_suivante: 'Aus den späteren Einträgen rekonstruiert',
    changement_heure: 'Zeitumstellung berichtigt',
    lecture_conservee: 'Aktivität durch die gespeicherte Kartenauslesung bestätigt',
    marqueur_minuit: 'Markierung um Mitternacht',
    decalage_un_jour: 'Um einen Tag verschoben',
  },
  title: 'Uhrzeiten im Verlauf reparieren',
  available: 'Ihr Verlauf kann repariert werden',
  offer: 'Einige ältere Uhrzeiten lassen sich berichtigen. Sehen Sie sich die Änderungen an, bevor Sie sie übernehmen.',
  review: 'Änderungen ansehen',
  later: 'Später',
  noHistory: 'Für diesen Fahrer gibt es noch keinen ausgewerteten Verlauf.',
  working: 'Prüfung oder Sicherung läuft …',
  repaired:
    'Die Reparatur ist gespeichert, und die Daten auf diesem Computer wurden neu geladen. Sie können die Reparatur hier rückgängig machen, solange weder die Karte neu ausgelesen noch etwas geändert wurde.',
  restored: 'Der Stand vor der Reparatur wurde wiederhergestellt.',
  summary: 'Reparierbare Aktivitäten: {{count}}, betroffene Tage: {{days}}.',
  remaining: 'Weiterhin ungeklärte Abweichungen bei den Uhrzeiten: {{count}}. Sie gelten nicht als Verstöße.',
  guarantees:
    'Tage, Kilometer und Ihre eigenen Änderungen bleiben erhalten. Begründete Änderungen an Dauer oder Art einer Aktivität stehen unten im Einzelnen. Vor jedem Schreiben wird eine eigene Sicherung angelegt.',
  metric: 'Lokales Ergebnis',
  before: 'Vorher',
  after: 'Nachher',
  events: 'Verstöße und Hinweise',
  score: 'Lokaler VelmoScore',
  recalculation:
    'Die Verstöße werden mit den Regeln dieser Version neu berechnet, wie nach dem Auslesen einer Karte. Der lokale Score kann sich ändern. Frühere Werte in der Online-Rangliste werden dabei nicht berichtigt.',
  dates: 'Betroffene Tage und Beispiele',
  local: 'Ortszeit',
  undoDescription:
    'Die Sicherung der letzten Reparatur ist vorhanden. Beim Rückgängigmachen werden auch die früheren Verstöße wiederhergestellt. Das geht nur, wenn sich Daten und Einstellungen seither nicht geändert haben.',
  undo: 'Letzte Reparatur rückgängig machen',
  apply: 'Sichern und reparieren',
  analyse: 'Verlauf prüfen',
  close: 'Schließen',
  settings:
    'Ältere Uhrzeiten prüfen, eine Reparatur ansehen oder die letzte Reparatur rückgängig machen. Die Prüfung ändert keine Datei.',
}
