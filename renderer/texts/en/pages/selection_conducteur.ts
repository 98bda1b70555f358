export const selection_conducteur = {
  title: 'Choose your profile',
  subtitle: 'Several drivers found on this device',
  no_driver: 'No driver found',
  select_error: 'The driver could not be opened: {{error}}',
  delete_error: 'The driver could not be deleted: {{error}}',
  add_driver: 'Add a new driver',
  delete_hint: 'Delete this driver',
  delete_title: 'Delete the driver',
  delete_item: 'Delete {{name}}?',
  delete_detail:
    'The whole history, with its notes, expenses and card files, will be deleted from this computer for good. What is on the server stays there.',
  delete_confirm: 'Delete',
  delete_cancel: 'Cancel',
}
