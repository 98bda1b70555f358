export const exportPreferences = {
  title: 'Exported reports',
  description: 'These preferences are saved for this driver and apply to PDF and Excel reports.',
  decimal: 'Decimal hours',
  decimalDescription: 'Show durations as decimal hours: 7 h 30 becomes 7.50 h. Off: hours and minutes.',
  fees: 'Include expenses in the report',
  feesDescription: 'Add the driver’s meals, nights away and other allowances, with their total, to the PDF report.',
  error: 'These preferences could not be saved. Please try again.',
}
