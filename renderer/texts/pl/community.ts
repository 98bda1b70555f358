export const community = {
  invitation_title: 'Może porozmawiamy?',
  invitation_description: 'Poznaj innych kierowców i społeczność Velmora.',
  dismiss: 'Zamknij zaproszenie do społeczności',
  later: 'Później',
  never: 'Nie proponuj więcej',
  help_title: 'Społeczności',
  help_description: 'Dwa miejsca do rozmowy, zależnie od tego, czego szukasz.',
  facebook: {
    platform: 'Facebook',
    title: 'Kierowcy pomagają kierowcom',
    short_description: 'Kierowcy pomagają kierowcom w grupie, którą prowadzi Velmora.',
    description:
      'Grupa wzajemnej pomocy kierowców, którą prowadzi Velmora: pytania o zawód, porady i rozmowy między kolegami po fachu.',
    join: 'Dołącz do grupy',
  },
  discord: {
    platform: 'Discord',
    title: 'Społeczność Velmora',
    short_description: 'Pytania o program, pomysły i rozmowy z jego twórcą.',
    description:
      'Miejsce poświęcone programowi Velmora: tu możesz pytać o program, proponować pomysły i rozmawiać z jego twórcą.',
    join: 'Dołącz na Discordzie',
  },
}
