export const components = {
  manual_activity: {
    title: 'Añadir una actividad manual',
    desc: 'Introduzca a mano una actividad para el {{date}}. Puede ser útil si ha conducido un turismo o ha olvidado la tarjeta.',
    type: 'Tipo',
    start: 'Inicio',
    end: 'Fin',
    invalid_time: 'Escriba las horas como 08:30, de 00:00 a 24:00.',
    end_before_start: 'La actividad debe terminar después de empezar, el mismo día.',
    save: 'Añadir',
  },
  activity_override: {
    title: 'Modificar la actividad',
    desc: 'Elija el nuevo tipo para este bloque de actividad. El cambio se conservará aunque vuelva a leer la tarjeta.',
    new_type: 'Actividad',
    save: 'Guardar',
    delete: 'Restablecer',
  },
  activity_types: {
    conduite: 'Conducción',
    travail: 'Trabajo',
    repos: 'Descanso',
    disponibilite: 'Disponibilidad',
  },
}
