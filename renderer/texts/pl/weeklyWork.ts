export const weeklyWork = {
  category: 'Kategoria w przewozie rzeczy (pracownik)',
  categories: {
    non_defini: 'Do określenia',
    grand_routier: 'Kierowca dalekobieżny – 56 h',
    autre_roulant: 'Inny pracownik w trasie – 52 h',
    messagerie_fonds: 'Przesyłki kurierskie / konwojowanie gotówki – 48 h',
    hors_champ: 'Własna działalność / poza tym systemem',
  },
  scope:
    'Ustal swoją kategorię zawodową z pracodawcą. Limit dotyczy pracowników objętych francuskim systemem z art. R3312-34. Wybór od razu obejmuje całą historię; program nie uwzględnia zmian kategorii w przeszłości.',
  calculation:
    'Program sprawdza limit w tygodniu od poniedziałku do niedzieli na podstawie potwierdzonego minimum: jazdy i innej pracy. Nie wlicza dyspozycyjności ani towarzyszenia kierowcy, więc brak ostrzeżenia nie potwierdza sumy. Nie sprawdza średnich z kilku miesięcy ani wyjątkowych odstępstw.',
  inactive: 'Tygodniowy czas służby nie jest sprawdzany dla tego profilu.',
  settings: 'Ustawienia',
  week: 'Tydzień od {{date}}',
}
