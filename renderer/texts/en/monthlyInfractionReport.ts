export const monthlyInfractionReport = {
  title: 'Infraction report',
  exporting: 'Creating the report…',
  saved: 'The report for the selected month has been saved as a PDF.',
  error: 'The report could not be saved. Please try again.',
}
