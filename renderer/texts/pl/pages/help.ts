export const help = {
  title: 'Centrum pomocy',
  subtitle: 'Odpowiedzi na pytania o program Velmora.',
  search_placeholder: 'Szukaj pytania…',
  all_categories: 'Wszystkie kategorie',
  no_results: 'Żadna odpowiedź nie pasuje do wyszukiwania.',
  questions_count_one: '{{count}} pytanie',
  questions_count_few: '{{count}} pytania',
  questions_count_many: '{{count}} pytań',
  questions_count_other: '{{count}} pytania',
  still_stuck: {
    title: 'Nadal masz problem?',
    description:
      'Jeśli żadna odpowiedź nie pomogła, skontaktuj się z pomocą techniczną. Pamiętaj o zasadach podanych na stronie kontaktu.',
    cta: 'Napisz do pomocy technicznej',
  },
  categories: {
    reader: {
      label: 'Czytnik kart',
      questions: [],
    },
    reading: {
      label: 'Odczyt karty',
      questions: [],
    },
    data: {
      label: 'Dane i aktywności',
      questions: [],
    },
    infractions: {
      label: 'Naruszenia',
      questions: [],
    },
    stats: {
      label: 'Statystyki i XP',
      questions: [],
    },
    salary: {
      label: 'Wynagrodzenie',
      questions: [],
    },
    drivers: {
      label: 'Zarządzanie kierowcami',
      questions: [],
    },
    pro: {
      label: 'Konto i synchronizacja',
      questions: [],
    },
    app: {
      label: 'Program i ustawienia',
      questions: [],
    },
    privacy: {
      label: 'Prywatność i dane',
      questions: [],
    },
  },
}
