export const selection_conducteur = {
  title: 'Selecione o seu perfil',
  subtitle: 'Há vários condutores neste dispositivo',
  no_driver: 'Nenhum condutor encontrado',
  select_error: 'Não foi possível selecionar o condutor: {{error}}',
  delete_error: 'Não foi possível eliminar o condutor: {{error}}',
  add_driver: 'Adicionar um novo condutor',
  delete_hint: 'Eliminar este condutor',
  delete_title: 'Eliminar o condutor',
  delete_item: 'Eliminar {{name}}?',
  delete_detail:
    'Esta ação elimina definitivamente o perfil e todas as pastas de exportação associadas. Não pode ser anulada.',
  delete_confirm: 'Eliminar',
  delete_cancel: 'Cancelar',
}
