export const releaseNotes = {
  title: 'Novidades do Velmora {{version}}',
  continue: 'Continuar',
}
