export const activites = {
  title: 'Actividades',
  no_driver: 'Ningún conductor seleccionado',
  select_driver_help: 'Seleccione un conductor en el menú o lea una tarjeta',
  filter_activity_type: 'Tipo de actividad',
  filter_vehicle: 'Vehículo',
  filter_all: 'Todos',
  types: {
    conduite: 'Conducción',
    repos: 'Descanso',
    travail: 'Otros trabajos',
    disponibilite: 'Disponibilidad',
  },
  summary_subtitle: 'Resumen del periodo',
  no_data: 'No hay actividades en este periodo',
  view: {
    compact: 'Compacto',
    grouped: 'Agrupado por días',
  },
  sort: {
    newest_first: 'Más recientes primero',
    oldest_first: 'Más antiguas primero',
  },
  list: {
    activity: 'actividad',
    activities: 'actividades',
    total: 'en total',
  },
  export: {
    excel: 'Excel',
    pdf: 'PDF',
    no_data_msg: 'No hay actividades para exportar.',
  },
  details: {
    title: 'Detalles de la actividad',
    type: 'Tipo',
    date: 'Fecha',
    start: 'Inicio',
    end: 'Fin',
    duration: 'Duración',
    vehicle: 'Vehículo',
    close: 'Cerrar',
  },
}
