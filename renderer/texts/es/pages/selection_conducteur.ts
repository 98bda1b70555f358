export const selection_conducteur = {
  title: 'Seleccione su perfil',
  subtitle: 'Se han detectado varios conductores en este ordenador',
  no_driver: 'No se ha encontrado ningún conductor',
  select_error: 'No se ha podido seleccionar el conductor: {{error}}',
  delete_error: 'No se ha podido eliminar el conductor: {{error}}',
  add_driver: 'Añadir un conductor',
  delete_hint: 'Eliminar este perfil',
  delete_title: 'Eliminar el perfil',
  delete_item: '¿Eliminar el perfil de {{name}}?',
  delete_detail:
    'Todo el historial, con sus notas, dietas y archivos de tarjeta, se borrará de este ordenador de forma definitiva. Lo que hay en el servidor se queda allí.',
  delete_confirm: 'Eliminar',
  delete_cancel: 'Cancelar',
}
