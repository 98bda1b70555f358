export const help = {
  title: 'Hilfe',
  subtitle: 'Hier finden Sie Antworten auf Ihre Fragen zu Velmora.',
  search_placeholder: 'Frage suchen …',
  all_categories: 'Alle Themen',
  no_results: 'Keine Antwort passt zu Ihrer Suche.',
  questions_count_one: '{{count}} Frage',
  questions_count_other: '{{count}} Fragen',
  still_stuck: {
    title: 'Kommen Sie nicht weiter?',
    description:
      'Wenn keine Antwort passt, schreiben Sie dem Support. Beachten Sie dabei die Bedingungen auf der Kontaktseite.',
    cta: 'Support kontaktieren',
  },
  categories: {
    reader: {
      label: 'Lesegerät',
      questions: [],
    },
    reading: {
      label: 'Karte auslesen',
      questions: [],
    },
    data: {
      label: 'Daten und Aktivitäten',
      questions: [],
    },
    infractions: {
      label: 'Verstöße',
      questions: [],
    },
    stats: {
      label: 'Statistik und XP',
      questions: [],
    },
    salary: {
      label: 'Lohn',
      questions: [],
    },
    drivers: {
      label: 'Fahrer verwalten',
      questions: [],
    },
    pro: {
      label: 'Konto und Synchronisierung',
      questions: [],
    },
    app: {
      label: 'Programm und Einstellungen',
      questions: [],
    },
    privacy: {
      label: 'Datenschutz',
      questions: [],
    },
  },
}
