export const help = {
  title: 'Centro de ajuda',
  subtitle: 'Encontre respostas às suas perguntas sobre o Velmora.',
  search_placeholder: 'Procurar uma pergunta…',
  all_categories: 'Todas as categorias',
  no_results: 'Nenhuma resposta corresponde à sua pesquisa.',
  questions_count_one: '{{count}} pergunta',
  questions_count_many: '{{count}} perguntas',
  questions_count_other: '{{count}} perguntas',
  still_stuck: {
    title: 'Ainda precisa de ajuda?',
    description:
      'Se nenhuma resposta resolver o seu problema, contacte o suporte, respeitando as condições indicadas na página de contacto.',
    cta: 'Contactar o suporte',
  },
  categories: {
    reader: {
      label: 'Leitor de cartões',
      questions: [],
    },
    reading: {
      label: 'Leitura do cartão',
      questions: [],
    },
    data: {
      label: 'Dados e atividades',
      questions: [],
    },
    infractions: {
      label: 'Infrações',
      questions: [],
    },
    stats: {
      label: 'Estatísticas e XP',
      questions: [],
    },
    salary: {
      label: 'Salário',
      questions: [],
    },
    drivers: {
      label: 'Gestão dos condutores',
      questions: [],
    },
    pro: {
      label: 'Conta e sincronização',
      questions: [],
    },
    app: {
      label: 'Aplicação e definições',
      questions: [],
    },
    privacy: {
      label: 'Privacidade e dados',
      questions: [],
    },
  },
}
