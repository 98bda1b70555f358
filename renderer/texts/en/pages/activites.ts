export const activites = {
  title: 'Activities',
  no_driver: 'No driver selected',
  select_driver_help: 'Select a driver in the menu or read a card',
  filter_activity_type: 'Type of activity',
  filter_vehicle: 'Vehicle',
  filter_all: 'All',
  types: {
    conduite: 'Driving',
    repos: 'Rest',
    travail: 'Other work',
    disponibilite: 'Availability',
  },
  summary_subtitle: 'Summary of the period',
  no_data: 'No activity during this period',
  view: {
    compact: 'Compact',
    grouped: 'Grouped by day',
  },
  sort: {
    newest_first: 'Newest first',
    oldest_first: 'Oldest first',
  },
  list: {
    activity: 'activity',
    activities: 'activities',
    total: 'total',
  },
  export: {
    excel: 'Excel',
    pdf: 'PDF',
    no_data_msg: 'No activity to export.',
  },
  details: {
    title: 'Activity details',
    type: 'Type',
    date: 'Date',
    start: 'Start',
    end: 'End',
    duration: 'Duration',
    vehicle: 'Vehicle',
    close: 'Close',
  },
}
