export const settings = {
  title: 'Settings',
  tabs: {
    general: 'General',
    rules: 'Rules',
    appearance: 'Appearance',
    privacy: 'Privacy',
  },
  language: 'Interface Language',
  system: {
    title: 'System (background)',
    desc: 'Choose what Velmora does in the background.',
    autostart: 'Start automatically',
    autostart_desc: 'Start Velmora quietly in the background when the computer starts.',
    open_on_card: 'Open when a card is inserted',
    open_on_card_desc: 'Open the app automatically when a card is inserted in the reader.',
  },
  timezone: 'Driver’s time zone',
  timezone_desc: 'The card records activities in UTC. This time zone is used to convert them to local time.',
  timezone_scope: 'Applies to future card readings. Days already saved are not recalculated.',
  calculations: {
    title: 'Calculations and rules',
    desc: 'These settings decide which rules are applied to your days when infractions are detected.',
  },
  regime_transport: 'Passenger transport',
  regime_transport_desc: 'Chooses which national rules apply. Leave it off for goods transport.',
  service_voyageurs: 'Usual passenger service',
  services_voyageurs: {
    non_defini: 'Choose the service',
    regulier: 'Regular, non-urban (route over 50 km)',
    occasionnel: 'Occasional',
    demande: 'On demand',
  },
  service_save_error: 'Your choice could not be saved. Try again.',
  service_scope:
    'This driver profile applies immediately to all activities. It is only for drivers who always do the same non-urban work under the EU social rules; changes of job and mixed periods are not supported yet.',
  voyageurs_supported:
    'What is checked: daily driving (9 h, up to 10 h twice a week), driving in one week (56 h) and in two consecutive weeks (90 h), daily rest (11 h, reductions to 9 h, and 3 h + 9 h), the deadline for weekly rest (6 × 24 h; an event to verify for occasional services), the allocation of rests over two weeks with derogations to verify, breaks from driving (including the split allowed for occasional services since 22 May 2024), breaks from work, night work beyond 10 h, effective work beyond 12 h, and the duty span for each type of service. With a crew, the driving limits (daily, 56 h and 90 h), the daily rest (9 h within 30 h if the crew is confirmed) and the duty span are checked.',
  voyageurs_unsupported:
    'What is not checked: night driving limited to 4 h, whether the international derogation over four weeks applies, compensation linked to international or occasional derogations, long absences across more than two weeks, ferries and trains, proof for the 25 h passenger derogation, whether the 12-day derogation applies, quotas and authorisations for work between 10 and 12 h, authorisations to extend the duty span, and effective work and breaks with a crew. Even without an alert, these situations may not comply.',
  voyageurs_eu_limits:
    'Rest derogations for passenger transport, rests on a ferry or train, and long absences have to be verified case by case.',
  voyageurs_inactive:
    'Passenger checks are off: choose a service in the settings and make sure that your work comes under the EU social rules.',
  rse_exemption: 'Exempt from the EU social rules (RSE), e.g. milk collection',
  rse_exemption_desc: 'Hides infractions of the EU driving and rest rules if they do not apply to you',
  pause6h_strict: '30 min break required before the 6th hour',
  pause6h_strict_desc:
    'On: 30 min of breaks must be taken before 6 h of duty. Off (default): the 30 min can be spread anywhere over a duty span of up to 9 h (only breaks of 15 min or more count).',
  night_hours: {
    title: 'Night hours',
    desc: 'The hours that count as night work for pay, statistics and the timeline.',
    debut: 'Start of night (e.g. 21)',
    fin: 'End of night (e.g. 6)',
  },
  theme: 'Theme',
  dark_mode: 'Dark mode',
  vehicle_icon: {
    title: 'Vehicle icon',
    desc: 'Choose the icon that best represents the vehicle you drive (shown next to registrations).',
    options: {
      truck: 'Lorry',
      semi: 'Semi',
      bus: 'Coach',
      van: 'Tractor unit',
      car: 'Car',
    },
  },
  activity_colors: 'Activity colours',
  colors_autosave: 'Colours are saved automatically.',
  activities: {
    conduite: 'Driving',
    repos: 'Rest',
    longRepos: 'Long rest',
    longRepos_desc: 'with stripes',
    disponibilite: 'Availability',
    autreTravail: 'Other work',
    travail: 'Work',
  },
  preview_title: 'Live preview',
  success_msg: 'Saved',
  reset: 'Reset',
  privacy: 'Privacy',
  privacy_desc:
    'With your consent, Velmora sends the identifier of the installation, the card number of the driver profile and usage figures, including card readings, analysed days and XP. To count cards by country, Velmora sends the issuing country and a code derived from the card, so that it is counted only once.',
  stats_share: 'Share usage statistics',
  stats_share_desc: 'Take part in the worldwide XP ranking and in the count of cards by issuing country.',
}
