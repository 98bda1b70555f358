export const questionnaire = {
  welcome_title: 'Welcome to Velmora!',
  welcome_subtitle: 'Help us improve the app by answering a few questions',
  source: {
    title: '📍 How did you find out about Velmora?',
    placeholder: 'Select an option',
    options: {
      search: 'Search engine (Google, Bing…)',
      referral: 'Recommended by a colleague or friend',
      forum: 'Drivers’ forum',
      social: 'Social media (Facebook, Instagram…)',
      discord: 'Discord',
      other: 'Other',
    },
  },
  profile: {
    title: '👤 What describes you best?',
    placeholder: 'Select your profile',
    options: {
      international: 'International driver',
      regional: 'Regional or domestic driver',
      urban: 'Urban driver',
      manager: 'Transport company manager',
      instructor: 'Instructor or teacher',
      other: 'Other',
    },
  },
  stats: {
    title: '📊 Usage statistics',
    question: 'Do you agree to share your usage statistics with Velmora?',
    help_intro: 'They help us to:',
    help_1: 'Understand how to improve the app',
    help_2: 'Decide which new features come first',
    help_3: 'Count the cards by issuing country',
    privacy:
      'The statistics include the identifier of your installation, the card number of your driver profile, and how many card readings, analysed days and XP you have. To count cards by country, Velmora sends the issuing country and a code derived from the card.',
    accept: 'Yes, I agree',
    decline: 'No, thank you',
  },
  submit: 'Confirm and continue',
  submitting: 'Sending…',
  settings_hint: 'You can change this later on the Settings page',
  error: {
    select_source: 'Please select how you found out about Velmora.',
    select_profile: 'Please select your profile.',
    send_failed: 'The answers could not be sent (no internet connection?). You can go on using Velmora as normal.',
    unknown: 'An error has occurred. You can go on using Velmora.',
  },
}
