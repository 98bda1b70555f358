export const releaseNotes = {
  title: 'Neu in Velmora {{version}}',
  continue: 'Weiter',
}
