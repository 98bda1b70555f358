export const activites = {
  title: 'Activités',
  no_driver: 'Aucun conducteur sélectionné',
  select_driver_help: 'Sélectionnez un conducteur dans le menu ou lisez une carte',
  filter_activity_type: "Type d'activité",
  filter_vehicle: 'Véhicule',
  filter_all: 'Tous',
  types: {
    conduite: 'Conduite',
    repos: 'Repos',
    travail: 'Autre travail',
    disponibilite: 'Disponibilité',
  },
  summary_subtitle: 'Résumé de la période',
  no_data: 'Aucune activité pour cette période',
  view: {
    compact: 'Compact',
    grouped: 'Groupé par jour',
  },
  sort: {
    newest_first: 'Plus récent en premier',
    oldest_first: 'Plus ancien en premier',
  },
  list: {
    activity: 'activité',
    activities: 'activités',
    total: 'total',
  },
  export: {
    excel: 'Excel',
    pdf: 'PDF',
    no_data_msg: 'Aucune activité à exporter.',
  },
  details: {
    title: "Détails de l'activité",
    type: 'Type',
    date: 'Date',
    start: 'Début',
    end: 'Fin',
    duration: 'Durée',
    vehicle: 'Véhicule',
    close: 'Fermer',
  },
}
