export const banned = {
  title: 'Zugang gesperrt',
  description: 'Der Zugang zu diesem Programm wurde für dieses Konto gesperrt.',
  admin_message: 'Nachricht des Administrators',
  quit: 'Programm beenden',
  error_code: 'Fehlercode',
}
