export const regulatory = {
  error: 'Análisis no disponible: no se puede llegar a una conclusión. Compruebe los datos y vuelva a intentarlo.',
  loading: 'Analizando las actividades…',
  noData: 'No hay actividades para este análisis.',
  noEvents: 'Ninguna infracción detectada',
  observedOnly:
    'Este resultado se refiere a los periodos con datos y a los controles que se realizan. No significa que los periodos sin datos estén en regla.',
}
