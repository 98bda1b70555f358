export const help = {
  title: 'Help centre',
  subtitle: 'Find answers to your questions about Velmora.',
  search_placeholder: 'Search for a question…',
  all_categories: 'All categories',
  no_results: 'No answer matches your search.',
  questions_count_one: '{{count}} question',
  questions_count_other: '{{count}} questions',
  still_stuck: {
    title: 'Still stuck?',
    description: 'If no answer helps, contact support; please keep to the conditions shown on the contact page.',
    cta: 'Contact support',
  },
  categories: {
    reader: {
      label: 'Card reader',
      questions: [],
    },
    reading: {
      label: 'Card reading',
      questions: [],
    },
    data: {
      label: 'Data and activities',
      questions: [],
    },
    infractions: {
      label: 'Infractions',
      questions: [],
    },
    stats: {
      label: 'Statistics and XP',
      questions: [],
    },
    salary: {
      label: 'Pay',
      questions: [],
    },
    drivers: {
      label: 'Managing drivers',
      questions: [],
    },
    pro: {
      label: 'Account and sync',
      questions: [],
    },
    app: {
      label: 'App and settings',
      questions: [],
    },
    privacy: {
      label: 'Privacy and data',
      questions: [],
    },
  },
}
