export const community = {
  invitation_title: '¿Charlamos?',
  invitation_description: 'Únase a otros conductores y a la comunidad de Velmora.',
  dismiss: 'Cerrar la invitación a las comunidades',
  later: 'Más tarde',
  never: 'No volver a mostrar',
  help_title: 'Las comunidades',
  help_description: 'Dos espacios para intercambiar, según lo que busque.',
  facebook: {
    platform: 'Facebook',
    title: 'Ayuda entre conductores',
    short_description: 'Ayuda entre conductores, en un grupo gestionado por Velmora.',
    description:
      'Un grupo de ayuda general entre conductores, gestionado por Velmora: dudas del oficio, consejos y charla entre compañeros.',
    join: 'Unirse al grupo',
  },
  discord: {
    platform: 'Discord',
    title: 'Comunidad de Velmora',
    short_description: 'Preguntas sobre la aplicación, ideas y contacto con su creador.',
    description:
      'Un espacio dedicado a Velmora para hacer preguntas sobre la aplicación, proponer ideas y hablar con su creador.',
    join: 'Unirse a Discord',
  },
}
