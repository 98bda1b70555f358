export const historyRepair = {
  evidence: 'Lectura conservada: {{file}}',
  noEvidence: 'ninguna disponible',
  timeTypes: {
    '0': 'Descanso',
    '1': 'Disponibilidad',
    '2': 'Trabajo',
    '3': 'Conducción',
  },
  reasons: {
    borne_suivante: 'Reconstrucción a partir de los cambios de actividad siguientes',
    changement_heure: 'Corrección del cambio de hora',
    lecture_conservee: 'Actividad confirmada por la lectura conservada',
    marqueur_minuit: 'Marca de medianoche',
    decalage_un_jour: 'Desfase de un día',
  },
  title: 'Reparar los horarios del historial',
  available: 'Hay una corrección del historial disponible',
  offer: 'Algunos horarios antiguos se pueden corregir. Consulte los cambios antes de aplicarlos.',
  review: 'Ver la corrección',
  later: 'Más tarde',
  noHistory: 'Este conductor no tiene ningún historial procesado.',
  working: 'Análisis o copia de seguridad en curso…',
  repaired:
    'La reparación se ha guardado. Los datos locales se han vuelto a cargar. Puede volver aquí para deshacer la reparación mientras no haya ninguna lectura o modificación nueva.',
  restored: 'Se ha restaurado la versión anterior a la reparación.',
  summary: 'Actividades que se pueden reparar: {{count}}. Fechas afectadas: {{days}}.',
  remaining: 'Discrepancias de horario sin resolver: {{count}}. No son infracciones.',
  guarantees:
    'Se conservan los días, los kilómetros y las correcciones manuales. Los cambios justificados de duración o de actividad se detallan más abajo. Antes de escribir nada se hace una copia de seguridad específica.',
  metric: 'Resultado local',
  before: 'Antes',
  after: 'Después',
  events: 'Infracciones y avisos',
  score: 'VelmoScore local',
  recalculation:
    'Las infracciones se vuelven a calcular con las reglas de esta versión, como después de leer una tarjeta. La puntuación local puede cambiar. Esta operación no repara las puntuaciones antiguas de la clasificación en línea.',
  dates: 'Fechas afectadas y ejemplos',
  local: 'Hora local',
  undoDescription:
    'La copia de seguridad de la última reparación está disponible. Al deshacerla se restauran también las infracciones anteriores. Solo es posible si los datos y los ajustes no han cambiado desde entonces.',
  undo: 'Deshacer la última reparación',
  apply: 'Hacer copia y reparar',
  analyse: 'Analizar el historial',
  close: 'Cerrar',
  settings:
    'Analizar los horarios antiguos, consultar una corrección o deshacer la última reparación. El análisis no modifica ningún archivo.',
}
