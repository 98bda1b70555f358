export const components = {
  manual_activity: {
    title: 'Add a manual activity',
    desc: 'Enter an activity for {{date}} by hand. This is useful when you drove a light vehicle or forgot your card.',
    type: 'Type',
    start: 'Start',
    end: 'End',
    invalid_time: 'Write the times as 08:30, from 00:00 to 24:00.',
    end_before_start: 'The activity must end after it begins, on the same day.',
    save: 'Add',
  },
  activity_override: {
    title: 'Edit the activity',
    desc: 'Choose the new type for this activity. Your change is kept even after another card reading.',
    new_type: 'Activity',
    save: 'Save',
    delete: 'Reset',
  },
  activity_types: {
    conduite: 'Driving',
    travail: 'Other work',
    repos: 'Rest',
    disponibilite: 'Availability',
  },
}
