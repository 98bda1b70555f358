export const community = {
  invitation_title: 'Talk to other drivers',
  invitation_description: 'Join fellow drivers and the Velmora community.',
  dismiss: 'Close the community invitation',
  later: 'Later',
  never: 'Don’t ask again',
  help_title: 'Communities',
  help_description: 'Two places to talk, depending on what you are looking for.',
  facebook: {
    platform: 'Facebook',
    title: 'Drivers helping drivers',
    short_description: 'Drivers helping drivers, in a group run by Velmora.',
    description:
      'A general group, run by Velmora, where drivers help each other: questions about the job, advice and conversation.',
    join: 'Join the group',
  },
  discord: {
    platform: 'Discord',
    title: 'Velmora community',
    short_description: 'Questions about the app, ideas and contact with its creator.',
    description: 'A place just for Velmora: ask questions about the app, suggest ideas and talk to its creator.',
    join: 'Join on Discord',
  },
}
