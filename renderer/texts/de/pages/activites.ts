export const activites = {
  title: 'Aktivitäten',
  no_driver: 'Kein Fahrer ausgewählt',
  select_driver_help: 'Wählen Sie im Menü einen Fahrer oder lesen Sie eine Karte aus',
  filter_activity_type: 'Art der Aktivität',
  filter_vehicle: 'Fahrzeug',
  filter_all: 'Alle',
  types: {
    conduite: 'Lenkzeit',
    repos: 'Ruhezeit',
    travail: 'Andere Arbeiten',
    disponibilite: 'Bereitschaft',
  },
  summary_subtitle: 'Der Zeitraum im Überblick',
  no_data: 'Keine Aktivitäten in diesem Zeitraum',
  view: {
    compact: 'Kompakt',
    grouped: 'Nach Tagen',
  },
  sort: {
    newest_first: 'Neueste zuerst',
    oldest_first: 'Älteste zuerst',
  },
  list: {
    activity: 'Aktivität',
    activities: 'Aktivitäten',
    total: 'gesamt',
  },
  export: {
    excel: 'Excel',
    pdf: 'PDF',
    no_data_msg: 'Keine Aktivitäten zum Exportieren.',
  },
  details: {
    title: 'Einzelheiten der Aktivität',
    type: 'Art',
    date: 'Datum',
    start: 'Beginn',
    end: 'Ende',
    duration: 'Dauer',
    vehicle: 'Fahrzeug',
    close: 'Schließen',
  },
}
