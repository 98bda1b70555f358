export const banned = {
  title: 'Access denied',
  description: 'Access to this app has been suspended for this account.',
  admin_message: 'Message from the administrator',
  quit: 'Quit the app',
  error_code: 'Error code',
}
