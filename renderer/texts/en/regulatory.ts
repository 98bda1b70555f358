export const regulatory = {
  error: 'Analysis unavailable: no conclusion is possible. Check the data, then try again.',
  loading: 'Checking your days against the rules…',
  noData: 'No activity available for this analysis.',
  noEvents: 'No infraction detected',
  observedOnly:
    'This result covers the periods with data and the checks that Velmora carries out. It says nothing about periods without data.',
}
