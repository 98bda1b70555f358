export const regulatory = {
  error: 'Auswertung nicht möglich, daher kein Ergebnis. Prüfen Sie die Daten und versuchen Sie es erneut.',
  loading: 'Lenk- und Ruhezeiten werden ausgewertet …',
  noData: 'Keine Aktivitäten für diese Auswertung vorhanden.',
  noEvents: 'Kein Verstoß erkannt',
  observedOnly:
    'Dieses Ergebnis gilt nur für Zeiträume mit Daten und für die Regeln, die Velmora prüft. Über Zeiträume ohne Daten sagt es nichts aus.',
}
