export const settings = {
  title: 'Ajustes',
  tabs: {
    general: 'General',
    rules: 'Normativa',
    appearance: 'Apariencia',
    privacy: 'Privacidad',
  },
  language: 'Idioma de la interfaz / Language',
  system: {
    title: 'Sistema (segundo plano)',
    desc: 'Personalice el comportamiento de Velmora en segundo plano.',
    autostart: 'Iniciar automáticamente',
    autostart_desc: 'Iniciar Velmora discretamente en segundo plano al encender el ordenador.',
    open_on_card: 'Abrir al insertar una tarjeta',
    open_on_card_desc: 'Abrir la aplicación automáticamente cuando se inserta una tarjeta en el lector.',
  },
  timezone: 'Zona horaria del conductor',
  timezone_desc:
    'Las actividades se registran en UTC en la tarjeta. Esta zona sirve para convertirlas a la hora local.',
  timezone_scope: 'Se aplica a las próximas lecturas. Los días ya guardados no se vuelven a calcular.',
  calculations: {
    title: 'Cálculos y reglas',
    desc: 'Estos ajustes determinan qué reglas se aplican a sus jornadas al detectar las infracciones.',
  },
  regime_transport: 'Transporte de viajeros',
  regime_transport_desc:
    'Elige las reglas nacionales que se aplican. Déjelo desactivado para el transporte de mercancías.',
  service_voyageurs: 'Servicio de viajeros habitual',
  services_voyageurs: {
    non_defini: 'Elegir el servicio',
    regulier: 'Regular no urbano (línea > 50 km)',
    occasionnel: 'Discrecional',
    demande: 'A demanda',
  },
  service_save_error: 'No se ha podido guardar la elección. Vuelva a intentarlo.',
  service_scope:
    'Perfil del conductor, que se aplica de inmediato a todas las actividades. Solo para una actividad uniforme, no urbana y sujeta a la normativa social de la UE; aún no se tienen en cuenta los cambios de actividad profesional ni los periodos mixtos.',
  voyageurs_supported:
    'Controles que se realizan: conducción diaria (9 h, hasta 10 h dos veces por semana), conducción en una semana (56 h) y en dos semanas consecutivas (90 h), descanso diario (11 h, reducciones a 9 h y 3 h + 9 h), plazo del descanso semanal (6 × 24 h, aviso por comprobar en servicio discrecional), reparto de los descansos en dos semanas con comprobación de las excepciones, pausas de conducción (incluido el fraccionamiento en servicio discrecional desde el 22 de mayo de 2024), pausas de trabajo, trabajo nocturno de más de 10 h, trabajo efectivo de más de 12 h y amplitud según el servicio. En la conducción en equipo se controlan los límites de conducción (diaria, 56 h y 90 h), el descanso diario (9 h dentro de las 30 h si el equipo está acreditado) y la amplitud.',
  voyageurs_unsupported:
    'Controles que no se realizan: conducción nocturna limitada a 4 h, validación de la excepción internacional en cuatro semanas, compensaciones ligadas a las excepciones internacionales o del servicio discrecional, ausencias largas que abarcan más de dos semanas, transbordador o tren, justificación de la excepción de 25 h en viajeros, validación de la excepción de los 12 días, cupos y autorizaciones de trabajo entre 10 y 12 h, autorizaciones para prolongar la amplitud, trabajo efectivo y pausas en la conducción en equipo. Que no haya alertas no significa que estas situaciones estén en regla.',
  voyageurs_eu_limits:
    'Las excepciones a los descansos en el transporte de viajeros, los descansos en transbordador o en tren y las ausencias largas requieren una comprobación individual.',
  voyageurs_inactive:
    'Los controles de viajeros no están activados: elija un servicio en los ajustes y compruebe que su actividad está sujeta a la normativa social de la UE.',
  rse_exemption: 'Exención de la normativa social de la UE (recogida de leche, etc.)',
  rse_exemption_desc:
    'Oculta las infracciones de conducción y de descanso de la normativa social de la UE si su actividad no está sujeta a ella',
  pause6h_strict: 'Pausa de 30 min exigida antes de la 6.ª hora',
  pause6h_strict_desc:
    'Activado: los 30 min de pausa deben sumarse antes de llegar a 6 h de servicio. Desactivado (por defecto): los 30 min pueden sumarse en cualquier momento de una amplitud ≤ 9 h (solo pausas ≥ 15 min).',
  night_hours: {
    title: 'Horas nocturnas',
    desc: 'Franja horaria que se considera trabajo nocturno en el cálculo del salario, las estadísticas y la cronología.',
    debut: 'Inicio de la noche (ej.: 21)',
    fin: 'Fin de la noche (ej.: 6)',
  },
  theme: 'Tema',
  dark_mode: 'Modo oscuro',
  vehicle_icon: {
    title: 'Icono del vehículo',
    desc: 'Elija el icono que mejor representa el vehículo que conduce (aparece junto a las matrículas).',
    options: {
      truck: 'Camión',
      semi: 'Tráiler',
      bus: 'Autocar',
      van: 'Cabeza tractora',
      car: 'Turismo',
    },
  },
  activity_colors: 'Colores de las actividades',
  colors_autosave: 'Los colores se guardan automáticamente.',
  activities: {
    conduite: 'Conducción',
    repos: 'Descanso',
    longRepos: 'Descanso largo',
    longRepos_desc: 'a rayas',
    disponibilite: 'Disponibilidad',
    autreTravail: 'Otros trabajos',
    travail: 'Trabajo',
  },
  preview_title: 'Vista previa en tiempo real',
  success_msg: 'Guardado',
  reset: 'Restablecer',
  privacy: 'Privacidad',
  privacy_desc:
    'Con su consentimiento, Velmora transmite el identificador de la instalación, el número de tarjeta del perfil de conductor y contadores de uso, entre ellos las lecturas, los días analizados y los XP. Para el recuento por países, Velmora envía el país de expedición y un resumen criptográfico de la tarjeta que permite contarla una sola vez.',
  stats_share: 'Compartir las estadísticas de uso',
  stats_share_desc: 'Participe en la clasificación mundial de XP y en el reparto de tarjetas por país de expedición.',
}
