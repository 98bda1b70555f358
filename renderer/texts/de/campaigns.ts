export const campaigns = {
  edited: 'Dieser Beitrag wurde geändert. Lesen Sie ihn noch einmal, bevor Sie antworten.',
  unavailable:
    'Diese Fassung ist nicht mehr verfügbar. Aktualisieren Sie, um zu sehen, ob es den Beitrag in Ihrer Sprache gibt.',
  prepareCard: 'Erst meine Karte auslesen',
  shareActivities: 'Für die Teilnahme nötige Aktivitäten meiner Karte',
  noDriver:
    'Wählen Sie in Velmora Ihr Fahrerprofil. Wurde Ihre Karte noch nicht ausgelesen, holen Sie das nach und kehren Sie dann zu diesem Aufruf zurück.',
  selectedDriver: '{{name}} · Karte mit den Endziffern {{card}}',
  loadingActivities: 'Die auf diesem PC gespeicherten Aktivitäten werden geladen …',
  noActivities:
    'Auf diesem PC gibt es keine Aktivitäten zu dieser Karte. Lesen Sie Ihre Karte aus und kehren Sie dann zu diesem Aufruf zurück.',
  from: 'Von',
  to: 'Bis',
  noPeriod: 'Wählen Sie einen Zeitraum mit Aktivitäten.',
  activitiesSelected: 'Ausgewählte Aktivitäten: {{total}}.',
  tooLarge: 'Die Datei ist größer als 2 MiB. Verkürzen Sie den Zeitraum.',
  shareConsent:
    'Ich bin einverstanden, dass dem Velmora-Team für die in diesem Aufruf beschriebene Auswertung Folgendes aus diesem Zeitraum gesendet wird: Tage, Uhrzeiten, Art und Dauer der Aktivitäten, Strecken, Rolle als Fahrer oder Beifahrer und Zustand der Karte.',
  conflict: 'Von diesem PC liegt für diesen Aufruf bereits eine andere Antwort vor.',
  attachmentUnavailable:
    'Die Datei mit den Aktivitäten konnte nicht gesendet werden. Versuchen Sie es später erneut, damit Ihre Antwort ankommt.',
  poll: 'Umfrage',
  driver_request: 'Aufruf an Fahrer',
  tester_request: 'Tester gesucht',
  choose: 'Wählen Sie eine Antwort',
  method: 'Wie möchten Sie kontaktiert werden?',
  email: 'E-Mail-Adresse',
  phone: 'Telefonnummer',
  note: 'Nachricht an das Team (freiwillig)',
  consent:
    'Ich bin einverstanden, dass meine Kontaktdaten und meine Nachricht an das Velmora-Team übermittelt werden, damit es mich zu diesem Aufruf kontaktieren kann.',
  decline: 'Ablehnen',
  later: 'Später',
  vote: 'Antwort senden',
  volunteer: 'Ich mache mit',
  sending: 'Wird gesendet …',
  failed: 'Das Senden wurde nicht bestätigt. Prüfen Sie Ihre Verbindung und versuchen Sie es erneut.',
  invalid: 'Prüfen Sie Ihre Antwort und versuchen Sie es erneut.',
  sent: 'Danke, Ihre Antwort wurde gespeichert.',
  closed: 'Diese Aktion ist beendet.',
  next: 'Nächste ansehen',
  available: 'Mitmachen ({{count}})',
}
