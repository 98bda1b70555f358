export const questionnaire = {
  welcome_title: 'Willkommen bei Velmora!',
  welcome_subtitle: 'Helfen Sie uns mit ein paar Antworten, das Programm zu verbessern',
  source: {
    title: '📍 Wie sind Sie auf Velmora gestoßen?',
    placeholder: 'Bitte wählen',
    options: {
      search: 'Suchmaschine (Google, Bing …)',
      referral: 'Empfehlung von Kollegen oder Freunden',
      forum: 'Fahrerforum',
      social: 'Soziale Netzwerke (Facebook, Instagram …)',
      discord: 'Discord',
      other: 'Anderes',
    },
  },
  profile: {
    title: '👤 Was trifft auf Sie zu?',
    placeholder: 'Bitte wählen',
    options: {
      international: 'Fahrer im internationalen Verkehr',
      regional: 'Fahrer im regionalen oder nationalen Verkehr',
      urban: 'Fahrer im Stadtverkehr',
      manager: 'Leitung eines Transportunternehmens',
      instructor: 'Ausbilder oder Lehrkraft',
      other: 'Anderes',
    },
  },
  stats: {
    title: '📊 Nutzungsstatistik',
    question: 'Möchten Sie Ihre Nutzungsstatistik mit Velmora teilen?',
    help_intro: 'Diese Daten helfen uns:',
    help_1: 'zu verstehen, wie wir das Programm verbessern können',
    help_2: 'zu entscheiden, welche neuen Funktionen zuerst kommen',
    help_3: 'die Karten nach Ausstellungsland zu zählen',
    privacy:
      'Die Statistik enthält die Kennung Ihrer Installation, die Kartennummer Ihres Fahrerprofils und die Anzahl Ihrer Kartenauslesungen, ausgewerteten Tage und XP. Für die Zählung nach Ländern sendet Velmora das Ausstellungsland und einen digitalen Fingerabdruck der Karte.',
    accept: 'Ja, einverstanden',
    decline: 'Nein, danke',
  },
  submit: 'Bestätigen und weiter',
  submitting: 'Wird gesendet …',
  settings_hint: 'Sie können das später auf der Seite „Einstellungen“ ändern',
  error: {
    select_source: 'Bitte wählen Sie, wie Sie auf Velmora gestoßen sind.',
    select_profile: 'Bitte wählen Sie, was auf Sie zutrifft.',
    send_failed:
      'Die Daten konnten nicht gesendet werden (keine Internetverbindung?). Sie können Velmora ganz normal weiter nutzen.',
    unknown: 'Ein Fehler ist aufgetreten. Sie können Velmora weiter nutzen.',
  },
}
