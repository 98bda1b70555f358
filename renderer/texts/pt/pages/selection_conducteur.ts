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
    'Todo o histórico, com as notas, as despesas e os ficheiros do cartão, será eliminado definitivamente deste computador. O que está no servidor fica lá.',
  delete_confirm: 'Eliminar',
  delete_cancel: 'Cancelar',
}
