export const community = {
  invitation_title: 'Lust auf Austausch?',
  invitation_description: 'Hier treffen Sie andere Fahrer und die Velmora-Community.',
  dismiss: 'Einladung zu den Communitys schließen',
  later: 'Später',
  never: 'Nicht mehr anzeigen',
  help_title: 'Die Communitys',
  help_description: 'Zwei Orte zum Austausch, je nachdem, was Sie suchen.',
  facebook: {
    platform: 'Facebook',
    title: 'Fahrer helfen Fahrern',
    short_description: 'Fahrer helfen Fahrern, in einer von Velmora betreuten Gruppe.',
    description:
      'Eine allgemeine Gruppe, in der Fahrer einander helfen, betreut von Velmora: Fragen zum Beruf, Tipps und Austausch unter Kollegen.',
    join: 'Der Gruppe beitreten',
  },
  discord: {
    platform: 'Discord',
    title: 'Velmora-Community',
    short_description: 'Fragen zum Programm, Ideen und Austausch mit dem Entwickler.',
    description:
      'Ein Ort nur für Velmora: Stellen Sie Fragen zum Programm, schlagen Sie Ideen vor und tauschen Sie sich mit dem Entwickler aus.',
    join: 'Discord beitreten',
  },
}
