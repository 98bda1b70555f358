export const activites = {
  title: 'Aktywności',
  no_driver: 'Nie wybrano kierowcy',
  select_driver_help: 'Wybierz kierowcę w menu lub odczytaj kartę',
  filter_activity_type: 'Rodzaj aktywności',
  filter_vehicle: 'Pojazd',
  filter_all: 'Wszystkie',
  types: {
    conduite: 'Jazda',
    repos: 'Odpoczynek',
    travail: 'Inna praca',
    disponibilite: 'Dyspozycyjność',
  },
  summary_subtitle: 'Podsumowanie okresu',
  no_data: 'Brak aktywności w tym okresie',
  view: {
    compact: 'Zwarta lista',
    grouped: 'Według dni',
  },
  sort: {
    newest_first: 'Od najnowszych',
    oldest_first: 'Od najstarszych',
  },
  list: {
    activity: 'aktywność',
    activities: 'aktywności',
    total: 'łącznie',
  },
  export: {
    excel: 'Excel',
    pdf: 'PDF',
    no_data_msg: 'Brak aktywności do eksportu.',
  },
  details: {
    title: 'Szczegóły aktywności',
    type: 'Rodzaj',
    date: 'Data',
    start: 'Początek',
    end: 'Koniec',
    duration: 'Czas trwania',
    vehicle: 'Pojazd',
    close: 'Zamknij',
  },
}
