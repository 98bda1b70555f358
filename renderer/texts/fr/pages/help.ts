export const help = {
  title: "Centre d'aide",
  subtitle: 'Trouvez les réponses à vos questions sur Velmora.',
  search_placeholder: 'Rechercher une question...',
  all_categories: 'Toutes les catégories',
  no_results: 'Aucune réponse ne correspond à votre recherche.',
  questions_count_one: '{{count}} question',
  questions_count_other: '{{count}} questions',
  still_stuck: {
    title: 'Toujours bloqué ?',
    description:
      'Si aucune réponse ne convient, contactez le support en respectant les conditions indiquées sur la page contact.',
    cta: 'Contacter le support',
  },
  categories: {
    reader: {
      label: 'Lecteur de carte',
      questions: [],
    },
    reading: {
      label: 'Lecture de carte',
      questions: [],
    },
    data: {
      label: 'Données & activités',
      questions: [],
    },
    infractions: {
      label: 'Infractions',
      questions: [],
    },
    stats: {
      label: 'Statistiques & XP',
      questions: [],
    },
    salary: {
      label: 'Salaire',
      questions: [],
    },
    drivers: {
      label: 'Gestion des conducteurs',
      questions: [],
    },
    pro: {
      label: 'Compte et synchronisation',
      questions: [],
    },
    app: {
      label: 'App & paramètres',
      questions: [],
    },
    privacy: {
      label: 'Confidentialité & données',
      questions: [],
    },
  },
}
