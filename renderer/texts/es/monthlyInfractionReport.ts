export const monthlyInfractionReport = {
  title: 'Informe de infracciones',
  exporting: 'Generando el informe…',
  saved: 'El informe del mes seleccionado se ha guardado en PDF.',
  error: 'No se ha podido guardar el informe. Vuelva a intentarlo.',
}
