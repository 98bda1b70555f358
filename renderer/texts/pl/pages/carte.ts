export const carte = {
  title: 'Mapa pozycji',
  empty_title: 'Brak zapisanych sesji',
  empty_desc: 'Odczytaj kartę kierowcy, aby pobrać miejsca rozpoczęcia i zakończenia służby.',
  sessions_count_one: '{{count}} sesja',
  sessions_count_few: '{{count}} sesje',
  sessions_count_many: '{{count}} sesji',
  sessions_count_other: '{{count}} sesji',
  positions_count_one: '{{count}} pozycja',
  positions_count_few: '{{count}} pozycje',
  positions_count_many: '{{count}} pozycji',
  positions_count_other: '{{count}} pozycji',
  session_open: 'karta wciąż włożona',
  session_start: 'Rozpoczęcie służby',
  session_end: 'Zakończenie służby',
  sampling_note:
    'Pozycja jest zapisywana co 3 h łącznej jazdy. Punkty nie są połączone: trasa między dwoma zapisami jest nieznana.',
  session_sans_position: 'Brak pozycji w tej sesji',
  session_sans_position_desc:
    'Pozycja jest zapisywana tylko co 3 h łącznej jazdy, a współrzędne rozpoczęcia i zakończenia służby zapisują wyłącznie tachografy 2. generacji.',
  gen1_title: 'Karta 1. generacji: pozycje niedostępne',
  gen1_desc:
    'Twoja karta zapisuje sesje i kilometry, ale bez współrzędnych GPS. Zawierają je tylko karty do tachografów inteligentnych.',
}
