export const compensations = {
  title: 'Compensaciones de descanso',
  intro:
    'Seguimiento de los descansos reducidos por compensar. Una compensación pendiente o por comprobar no baja la puntuación.',
  refresh: 'Actualizar las compensaciones',
  loading: 'Analizando las compensaciones…',
  error:
    'No se ha podido cargar el seguimiento. Vuelva a intentarlo con el botón «Actualizar»; que no aparezca nada no significa que todo esté en regla.',
  exempt:
    'El seguimiento de las compensaciones está desactivado porque este perfil está exento de la normativa social de la UE.',
  serviceRequired:
    'Elija su tipo de servicio de viajeros en los ajustes para activar el seguimiento de las compensaciones.',
  settings: 'Abrir los ajustes',
  observed: 'Datos observados hasta el {{date}} · {{zone}}',
  partial:
    'Algunos periodos están incompletos o son contradictorios. Que no haya alertas no significa que esos periodos estén en regla.',
  empty: 'No se ha encontrado ninguna compensación en los periodos que se pueden analizar.',
  more: 'Ver más líneas ({{count}})',
  less: 'Ver menos líneas',
  foundGroup: 'Compensaciones encontradas con reservas por examinar ({{count}})',
  coveredGroup: 'Descansos cubiertos ({{count}})',
  regulatoryReview: 'La compensación está identificada; falta comprobar en detalle que cumple la normativa.',
  reduced: 'descanso reducido de {{duration}}',
  found: 'Compensación encontrada',
  inconclusive: 'No concluyente',
  states: {
    couverte: 'Cubierto',
    en_attente: 'Pendiente',
    compensee: 'Cubierto',
    depassee: 'Plazo vencido',
  },
  foundAmount: 'de compensación encontrada dentro del plazo',
  missingAmount: 'sin compensar al vencer el plazo',
  coveredAmount: 'cubiertas',
  historicalAmount: 'de reducción examinada',
  potential: 'quizá por compensar',
  toRecover: 'por compensar',
  foundAt: 'Compensación terminada el {{date}}',
  pastDeadline: 'Plazo vencido:',
  neutralDeadline: 'Plazo:',
  deadline: 'Terminar antes del',
  restRange: 'Descanso del {{start}} al {{end}}.',
  calculation:
    '45 h − {{rest}} = {{debt}} por compensar en un solo bloque si este descanso reducido se tiene en cuenta.',
  historicalCalculation:
    'Reducción examinada en su momento: 45 h − {{rest}} = {{debt}}. Hoy no se le pide que compense esta cantidad.',
  incompletePeriod:
    'El periodo continuo que se puede analizar va del {{start}} al {{end}}. No permite establecer en qué semana cuenta este descanso. Las compensaciones se buscan solo dentro de ese periodo; que el historial se interrumpa o termine no demuestra que falte una compensación.',
  reasons: {
    obligation: 'Este descanso reducido es necesario para el reparto semanal en el periodo analizado.',
    affectation:
      'Son posibles varias asignaciones o descansos adicionales. La reducción y su plazo no se pueden establecer de forma única.',
    historique:
      'El historial es demasiado corto o tiene interrupciones, y no permite llegar a una conclusión. Una fecha pasada no demuestra por sí sola que falte una compensación.',
    derogation:
      'El servicio discrecional o varios descansos reducidos seguidos obligan a comprobar las excepciones y sus justificantes.',
    rattachement:
      'Aún es posible unir la compensación a otro descanso, pero no se puede validar sin reasignar otros descansos o sin riesgo de contar dos veces.',
    absence:
      'El plazo ha vencido en un historial continuo y no se ha encontrado ninguna compensación suficiente en un solo bloque, ni siquiera unida a un descanso mínimo de 9 h.',
    limite:
      'Hay demasiadas posibilidades para llegar a una conclusión automática. No se afirma que falte ninguna compensación.',
  },
  reserves: {
    repos_reduits_successifs:
      'Hay descansos semanales reducidos seguidos. El análisis no ha validado cómo se asignan ni las condiciones de una posible excepción. Esto no significa que falte la compensación.',
    occasionnel: 'Las condiciones particulares del servicio discrecional no se validan automáticamente.',
  },
  coveredExplanation:
    'No es seguro que haya que compensar, pero se ha encontrado una compensación suficiente antes de todos los plazos posibles, sin contar nada dos veces. No se señala que falte ninguna compensación.',
  support: 'La compensación se une al descanso del {{start}} al {{end}}.',
  reserved: 'Parte de ese descanso reservada para las demás obligaciones: {{duration}}.',
  proposed: 'Compensación posible del {{start}} al {{end}}.',
  credited: 'Compensación identificada del {{start}} al {{end}}.',
  rule: 'Regla habitual: compensación en un solo bloque antes de que termine la tercera semana siguiente, unida a otro descanso de al menos 9 h (artículo 8, apartados 6 ter y 7, del Reglamento (CE) n.º 561/2006). Las excepciones exigen una comprobación aparte.',
}
