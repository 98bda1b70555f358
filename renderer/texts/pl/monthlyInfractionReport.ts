export const monthlyInfractionReport = {
  title: 'Raport o naruszeniach',
  exporting: 'Tworzenie raportu…',
  saved: 'Raport za wybrany miesiąc zapisano jako PDF.',
  error: 'Nie udało się zapisać raportu. Spróbuj ponownie.',
}
