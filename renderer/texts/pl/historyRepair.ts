export const historyRepair = {
  evidence: 'Zachowany odczyt: {{file}}',
  noEvidence: 'brak',
  timeTypes: {
    '0': 'Odpoczynek',
    '1': 'Dyspozycyjność',
    '2': 'Inna praca',
    '3': 'Jazda',
  },
  reasons: {
    borne_suivante: 'Odtworzono na podstawie następnych zapisów',
    changement_heure: 'Korekta zmiany czasu',
    lecture_conservee: 'Aktywność potwierdzona zachowanym odczytem',
    marqueur_minuit: 'Znacznik północy',
    decalage_un_jour: 'Przesunięcie o jeden dzień',
  },
  title: 'Naprawa godzin w historii',
  available: 'Można poprawić historię',
  offer: 'Niektóre dawne godziny można poprawić. Obejrzyj zmiany, zanim je zastosujesz.',
  review: 'Pokaż zmiany',
  later: 'Później',
  noHistory: 'Brak przetworzonej historii tego kierowcy.',
  working: 'Trwa analiza lub zapisywanie…',
  repaired:
    'Naprawa została zapisana, a dane na tym komputerze wczytano ponownie. Możesz tu wrócić i cofnąć naprawę, dopóki nie nastąpi nowy odczyt lub zmiana.',
  restored: 'Przywrócono wersję sprzed naprawy.',
  summary: 'Aktywności do naprawy: {{count}}. Liczba dni: {{days}}.',
  remaining: 'Nierozwiązane niezgodności godzin: {{count}}. Nie są to naruszenia.',
  guarantees:
    'Dni, kilometry i ręczne poprawki zostają zachowane. Uzasadnione zmiany czasu trwania lub aktywności są opisane poniżej. Przed każdym zapisem powstaje osobna kopia zapasowa.',
  metric: 'Na tym komputerze',
  before: 'Przed',
  after: 'Po',
  events: 'Naruszenia i zdarzenia do sprawdzenia',
  score: 'VelmoScore na tym komputerze',
  recalculation:
    'Naruszenia są obliczane ponownie według zasad tej wersji, tak jak po odczycie karty. Punktacja na tym komputerze może się zmienić. Ta operacja nie poprawia dawnych wyników w rankingu internetowym.',
  dates: 'Zmieniane dni i przykłady',
  local: 'Czas lokalny',
  undoDescription:
    'Kopia zapasowa sprzed ostatniej naprawy jest dostępna. Cofnięcie przywraca też poprzednie naruszenia. Jest możliwe tylko wtedy, gdy dane i ustawienia nie zmieniły się od tamtej pory.',
  undo: 'Cofnij ostatnią naprawę',
  apply: 'Utwórz kopię i napraw',
  analyse: 'Przeanalizuj historię',
  close: 'Zamknij',
  settings:
    'Przeanalizuj dawne godziny, obejrzyj proponowane zmiany lub cofnij ostatnią naprawę. Analiza nie zmienia żadnego pliku.',
}
