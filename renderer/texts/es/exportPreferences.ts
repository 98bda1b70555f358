export const exportPreferences = {
  title: 'Informes exportados',
  description: 'Preferencias guardadas para este conductor, que se aplican a los informes en PDF y Excel.',
  decimal: 'Horas en formato decimal',
  decimalDescription:
    'Mostrar las duraciones en horas decimales: 7 h 30 min pasa a ser 7,50 h. Desactivado: horas y minutos.',
  fees: 'Incluir las dietas en el informe',
  feesDescription:
    'Añadir al informe en PDF las comidas, las pernoctas y los demás complementos del conductor, con su total.',
  error: 'No se han podido guardar estas preferencias. Vuelva a intentarlo.',
}
