export const releaseNotes = {
  title: 'Novedades de Velmora {{version}}',
  continue: 'Continuar',
}
