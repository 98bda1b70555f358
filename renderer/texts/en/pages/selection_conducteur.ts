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
  delete_detail: 'The profile and all its export folders will be deleted permanently. This cannot be undone.',
  delete_confirm: 'Delete',
  delete_cancel: 'Cancel',
}
