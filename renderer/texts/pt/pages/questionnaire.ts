export const questionnaire = {
  welcome_title: 'Damos-lhe as boas-vindas ao Velmora!',
  welcome_subtitle: 'Ajude-nos a melhorar a aplicação respondendo a algumas perguntas',
  source: {
    title: '📍 Como descobriu o Velmora?',
    placeholder: 'Selecione uma opção',
    options: {
      search: 'Motor de pesquisa (Google, Bing…)',
      referral: 'Recomendação de um colega ou de um amigo',
      forum: 'Fórum de motoristas',
      social: 'Redes sociais (Facebook, Instagram…)',
      discord: 'Discord',
      other: 'Outra',
    },
  },
  profile: {
    title: '👤 Qual é o seu perfil?',
    placeholder: 'Selecione o seu perfil',
    options: {
      international: 'Motorista internacional',
      regional: 'Motorista regional/nacional',
      urban: 'Motorista urbano',
      manager: 'Gerente de empresa de transportes',
      instructor: 'Formador/Instrutor',
      other: 'Outro',
    },
  },
  stats: {
    title: '📊 Estatísticas de utilização',
    question: 'Aceita partilhar as suas estatísticas de utilização com o Velmora?',
    help_intro: 'Estes dados ajudam-nos a:',
    help_1: 'Perceber como melhorar a aplicação',
    help_2: 'Definir prioridades para as novas funcionalidades',
    help_3: 'Contar os cartões por país de emissão',
    privacy:
      'As estatísticas incluem o identificador da sua instalação, o número de cartão do seu perfil de condutor e os seus contadores de leituras, de dias analisados e de XP. Para a contagem por país, o Velmora envia o país de emissão e um resumo criptográfico do cartão.',
    accept: 'Sim, aceito',
    decline: 'Não aceito',
  },
  submit: 'Confirmar e continuar',
  submitting: 'A enviar…',
  settings_hint: 'Estas opções podem ser alteradas mais tarde na página Definições',
  error: {
    select_source: 'Indique como descobriu o Velmora.',
    select_profile: 'Selecione o seu perfil.',
    send_failed:
      'Não foi possível enviar os dados (sem ligação à Internet?). Pode continuar a utilizar o Velmora normalmente.',
    unknown: 'Ocorreu um erro. Pode continuar a utilizar o Velmora.',
  },
}
