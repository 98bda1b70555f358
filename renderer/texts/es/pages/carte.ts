export const carte = {
  title: 'Mapa de posiciones',
  empty_title: 'No hay sesiones registradas',
  empty_desc: 'Lea su tarjeta de conductor para recuperar los lugares de inicio y fin de servicio.',
  sessions_count_one: '{{count}} sesión',
  sessions_count_many: '{{count}} sesiones',
  sessions_count_other: '{{count}} sesiones',
  positions_count_one: '{{count}} posición',
  positions_count_many: '{{count}} posiciones',
  positions_count_other: '{{count}} posiciones',
  session_open: 'tarjeta aún insertada',
  session_start: 'Inicio de servicio',
  session_end: 'Fin de servicio',
  sampling_note:
    'Se registra una posición cada 3 h de conducción acumulada. Los puntos no se unen: el trayecto entre dos registros es desconocido.',
  session_sans_position: 'Esta sesión no tiene posiciones',
  session_sans_position_desc:
    'Solo se registra una posición cada 3 h de conducción acumulada, y solo los tacógrafos de 2.ª generación guardan las coordenadas de inicio y fin de servicio.',
  gen1_title: 'Tarjeta de 1.ª generación: posiciones no disponibles',
  gen1_desc:
    'Su tarjeta registra las sesiones y los kilómetros, pero no coordenadas GPS. Solo las tarjetas de «tacógrafo inteligente» las contienen.',
}
