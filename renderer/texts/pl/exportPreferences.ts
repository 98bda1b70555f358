export const exportPreferences = {
  title: 'Eksportowane zestawienia',
  description: 'Ustawienia zapisane dla tego kierowcy, stosowane w zestawieniach PDF i Excel.',
  decimal: 'Godziny dziesiętne',
  decimalDescription:
    'Pokazuje czas trwania w godzinach dziesiętnych: 7 h 30 min to 7,50 h. Wyłączone: godziny i minuty.',
  fees: 'Diety w zestawieniu',
  feesDescription: 'Dodaje do zestawienia PDF posiłki, noclegi i inne ryczałty kierowcy wraz z ich sumą.',
  error: 'Nie udało się zapisać tych ustawień. Spróbuj ponownie.',
}
