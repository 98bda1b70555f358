export const releaseNotes = {
  title: 'Nouveautés de Velmora {{version}}',
  continue: 'Continuer',
}
