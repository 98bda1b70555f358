export const infractionReport = {
  noticeTitle: 'Pedir una comprobación',
  noticeSubject: 'Comprobación de un aviso',
  title: 'Informar de una infracción incorrecta',
  report: 'Informar al soporte',
  warningTitle: 'La detección de infracciones está en desarrollo',
  foreignCardScope:
    'Para esta tarjeta expedida fuera de Francia, Velmora comprueba las normas europeas de conducción, de descanso y de pausas en el trabajo según el perfil elegido.',
  warning:
    'Aún no se realizan todos los controles. Según su actividad y su situación, puede haber errores u omisiones. Puede informar al soporte de un resultado que le parezca incorrecto; que no haya alertas no garantiza que todo esté en regla.',
  privacy:
    'Al enviar, transmite al soporte su nombre, la versión de la aplicación, su sistema, el evento en cuestión, su número de tarjeta, sus ajustes de normativa y las actividades del periodo indicado, con sus horarios y vehículos. Puede consultar el archivo adjunto antes de enviarlo.',
  range: 'Del {{start}} al {{end}}. Actividades adjuntas: {{count}} ({{size}} KB).',
  current:
    'Extracto del último historial disponible: puede haber cambiado desde que se calculó este resultado. Los días que faltan no se reconstruyen.',
  preview: 'Consultar los datos que se envían',
  comment: 'Explique lo que le parece incorrecto (obligatorio)',
  loading: 'Preparando el extracto…',
  send: 'Enviar al soporte',
  sending: 'Enviando…',
  sendError: 'Envío no confirmado. Consulte «Soporte» antes de volver a intentarlo para evitar un duplicado.',
  tooLarge:
    'El archivo adjunto supera los 5 MB. Póngase en contacto con el soporte; no se quitará ninguna actividad sin avisarle.',
  cancel: 'Cancelar',
  close: 'Cerrar',
  blocked:
    'En esta conversación ya se ha enviado, o intentado enviar, un informe. Explique el resto en la misma conversación con el soporte, sin adjuntar otro informe.',
  openSupport: 'Continuar en «Soporte»',
  limit:
    'Solo un informe adjunto por conversación abierta. Si hay varios errores, elija un ejemplo y explique los demás al soporte.',
  greeting:
    'Empiece con «Hola» o «Buenos días» y luego explique el problema. El saludo es obligatorio para enviar el informe.',
  placeholder: 'Hola, creo que este resultado es incorrecto porque…',
}
