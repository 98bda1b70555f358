export const banned = {
  title: 'Brak dostępu',
  description: 'Dostęp do programu został zablokowany dla tego konta.',
  admin_message: 'Wiadomość od administratora',
  quit: 'Zakończ program',
  error_code: 'Kod błędu',
}
