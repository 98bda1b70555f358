export const releaseNotes = {
  title: 'What’s new in Velmora {{version}}',
  continue: 'Continue',
}
