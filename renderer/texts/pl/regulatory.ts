export const regulatory = {
  error: 'Analiza niedostępna: nie można wyciągnąć wniosków. Sprawdź dane i spróbuj ponownie.',
  loading: 'Trwa sprawdzanie przepisów…',
  noData: 'Brak aktywności do tej analizy.',
  noEvents: 'Nie wykryto naruszeń',
  observedOnly:
    'Ten wynik dotyczy tylko okresów, z których są dane, i przepisów, które program sprawdza. O okresach bez danych nic nie mówi.',
}
