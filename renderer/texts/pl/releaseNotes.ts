export const releaseNotes = {
  title: 'Velmora {{version}} – co nowego',
  continue: 'Dalej',
}
