export const carte = {
  title: 'Positionen auf der Landkarte',
  empty_title: 'Noch keine Einsätze gespeichert',
  empty_desc: 'Lesen Sie Ihre Fahrerkarte aus, um zu sehen, wo Ihre Dienste begonnen und geendet haben.',
  sessions_count_one: '{{count}} Einsatz',
  sessions_count_other: '{{count}} Einsätze',
  positions_count_one: '{{count}} Position',
  positions_count_other: '{{count}} Positionen',
  session_open: 'Karte noch eingesteckt',
  session_start: 'Dienstbeginn',
  session_end: 'Dienstende',
  sampling_note:
    'Nach jeweils 3 h kumulierter Lenkzeit wird eine Position gespeichert. Die Punkte sind nicht verbunden: Der Weg dazwischen ist unbekannt.',
  session_sans_position: 'Keine Position für diesen Einsatz',
  session_sans_position_desc:
    'Eine Position wird nur nach jeweils 3 h kumulierter Lenkzeit gespeichert, und nur Fahrtenschreiber der 2. Generation speichern die Koordinaten von Dienstbeginn und Dienstende.',
  gen1_title: 'Karte der 1. Generation: keine Positionen verfügbar',
  gen1_desc:
    'Ihre Karte speichert Ihre Einsätze und Kilometer, aber keine GPS-Koordinaten. Diese gibt es nur auf Karten für den intelligenten Fahrtenschreiber.',
}
