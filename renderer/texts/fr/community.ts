export const community = {
  invitation_title: 'Et si on échangeait ?',
  invitation_description: 'Retrouvez d’autres routiers et la communauté Velmora.',
  dismiss: 'Fermer l’invitation aux communautés',
  later: 'Plus tard',
  never: 'Ne plus me proposer',
  help_title: 'Les communautés',
  help_description: 'Deux espaces pour échanger, selon ce que vous recherchez.',
  facebook: {
    platform: 'Facebook',
    title: 'Entraide entre routiers',
    short_description: 'Entraide entre routiers, dans un groupe animé par Velmora.',
    description:
      'Un groupe d’entraide général entre routiers, animé par Velmora : questions métier, conseils et échanges entre collègues.',
    join: 'Rejoindre le groupe',
  },
  discord: {
    platform: 'Discord',
    title: 'Communauté Velmora',
    short_description: 'Questions sur l’app, idées et échanges avec son créateur.',
    description:
      'Un espace dédié à Velmora pour poser vos questions sur l’app, proposer des idées et échanger avec son créateur.',
    join: 'Rejoindre le Discord',
  },
}
