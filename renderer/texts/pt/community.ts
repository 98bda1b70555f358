export const community = {
  invitation_title: 'Vamos trocar ideias?',
  invitation_description: 'Junte-se a outros motoristas e à comunidade Velmora.',
  dismiss: 'Fechar o convite para as comunidades',
  later: 'Mais tarde',
  never: 'Não voltar a sugerir',
  help_title: 'As comunidades',
  help_description: 'Dois espaços para conversar, consoante o que procura.',
  facebook: {
    platform: 'Facebook',
    title: 'Entreajuda entre motoristas',
    short_description: 'Entreajuda entre motoristas, num grupo dinamizado pelo Velmora.',
    description:
      'Um grupo geral de entreajuda entre motoristas, dinamizado pelo Velmora: perguntas sobre a profissão, conselhos e conversas entre colegas.',
    join: 'Entrar no grupo',
  },
  discord: {
    platform: 'Discord',
    title: 'Comunidade Velmora',
    short_description: 'Perguntas sobre a aplicação, ideias e conversas com o seu criador.',
    description:
      'Um espaço dedicado ao Velmora para fazer perguntas sobre a aplicação, propor ideias e conversar com o seu criador.',
    join: 'Entrar no Discord',
  },
}
