export const questionnaire = {
  welcome_title: '¡Le damos la bienvenida a Velmora!',
  welcome_subtitle: 'Responda a unas preguntas y ayúdenos a mejorar la aplicación',
  source: {
    title: '📍 ¿Cómo ha conocido Velmora?',
    placeholder: 'Seleccione una opción',
    options: {
      search: 'Buscador (Google, Bing…)',
      referral: 'Recomendación de un compañero o amigo',
      forum: 'Foro de transporte',
      social: 'Redes sociales (Facebook, Instagram…)',
      discord: 'Discord',
      other: 'Otro',
    },
  },
  profile: {
    title: '👤 ¿Cuál es su perfil?',
    placeholder: 'Seleccione su perfil',
    options: {
      international: 'Conductor internacional',
      regional: 'Conductor regional o nacional',
      urban: 'Conductor urbano',
      manager: 'Gerente de una empresa de transporte',
      instructor: 'Formador o profesor',
      other: 'Otro',
    },
  },
  stats: {
    title: '📊 Estadísticas de uso',
    question: '¿Acepta compartir sus estadísticas de uso con Velmora?',
    help_intro: 'Estos datos nos ayudan a:',
    help_1: 'Entender cómo mejorar la aplicación',
    help_2: 'Dar prioridad a las nuevas funciones',
    help_3: 'Contar las tarjetas por país de expedición',
    privacy:
      'Las estadísticas incluyen el identificador de su instalación, el número de tarjeta de su perfil de conductor y sus contadores de lecturas, de días analizados y de XP. Para el recuento por países, Velmora envía el país de expedición y un resumen criptográfico de la tarjeta.',
    accept: 'Sí, acepto',
    decline: 'No, gracias',
  },
  submit: 'Confirmar y continuar',
  submitting: 'Enviando…',
  settings_hint: 'Puede cambiar estas opciones más tarde en la página «Ajustes»',
  error: {
    select_source: 'Indique cómo ha conocido Velmora.',
    select_profile: 'Seleccione su perfil.',
    send_failed:
      'No se han podido enviar los datos (¿no hay conexión a Internet?). Puede seguir utilizando Velmora con normalidad.',
    unknown: 'Se ha producido un error. Puede seguir utilizando Velmora.',
  },
}
