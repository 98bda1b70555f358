export const help = {
  title: 'Centro de ayuda',
  subtitle: 'Encuentre respuesta a sus preguntas sobre Velmora.',
  search_placeholder: 'Buscar una pregunta…',
  all_categories: 'Todas las categorías',
  no_results: 'Ninguna respuesta coincide con su búsqueda.',
  questions_count_one: '{{count}} pregunta',
  questions_count_many: '{{count}} preguntas',
  questions_count_other: '{{count}} preguntas',
  still_stuck: {
    title: '¿Sigue con dudas?',
    description:
      'Si ninguna respuesta le sirve, póngase en contacto con el soporte respetando las condiciones que se indican en la página de contacto.',
    cta: 'Contactar con el soporte',
  },
  categories: {
    reader: {
      label: 'Lector de tarjetas',
      questions: [],
    },
    reading: {
      label: 'Lectura de la tarjeta',
      questions: [],
    },
    data: {
      label: 'Datos y actividades',
      questions: [],
    },
    infractions: {
      label: 'Infracciones',
      questions: [],
    },
    stats: {
      label: 'Estadísticas y XP',
      questions: [],
    },
    salary: {
      label: 'Salario',
      questions: [],
    },
    drivers: {
      label: 'Gestión de conductores',
      questions: [],
    },
    pro: {
      label: 'Cuenta y sincronización',
      questions: [],
    },
    app: {
      label: 'Aplicación y ajustes',
      questions: [],
    },
    privacy: {
      label: 'Privacidad y datos',
      questions: [],
    },
  },
}
