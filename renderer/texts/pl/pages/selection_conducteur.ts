export const selection_conducteur = {
  title: 'Wybierz kierowcę',
  subtitle: 'Kierowcy zapisani na tym urządzeniu',
  no_driver: 'Nie znaleziono kierowcy',
  select_error: 'Nie udało się wybrać kierowcy: {{error}}',
  delete_error: 'Nie udało się usunąć kierowcy: {{error}}',
  add_driver: 'Dodaj nowego kierowcę',
  delete_hint: 'Usuń tego kierowcę',
  delete_title: 'Usuwanie kierowcy',
  delete_item: 'Usunąć profil „{{name}}”?',
  delete_detail:
    'Cała historia, wraz z notatkami, dietami i plikami karty, zostanie trwale usunięta z tego komputera. To, co jest na serwerze, tam pozostanie.',
  delete_confirm: 'Usuń',
  delete_cancel: 'Anuluj',
}
