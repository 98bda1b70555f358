export const infractions = {
  title: 'Calendario de infracciones',
  subtitle: 'Mapa de calor de su actividad',
  no_driver: 'Ningún conductor seleccionado',
  legend: {
    no_infraction: 'Sin infracciones',
    suspect: 'Avisos por comprobar',
    minor: 'Infracción leve',
    serious: 'Infracción grave',
    very_serious: 'Infracción muy grave',
    back_to_calendar: 'Volver al calendario',
    no_results: 'No hay infracciones de este tipo',
  },
  rest_shortfall: 'Faltan',
  start_delay: 'Retraso de {{duration}}',
  rest_start_deadline: 'Hora límite de inicio del descanso · {{time}}',
  notices: {
    badge: 'Aviso por comprobar',
    count_one: '{{count}} aviso por comprobar',
    count_many: '{{count}} avisos por comprobar',
    count_other: '{{count}} avisos por comprobar',
    empty: 'No hay avisos por comprobar',
    context: 'Por qué comprobarlo',
  },
  prescription: {
    history: 'Historial',
    days_left: 'días restantes',
  },
  details: {
    title: 'Detalles del día',
    day_prefix: 'Día',
    count_one: '{{count}} infracción detectada',
    count_many: '{{count}} infracciones detectadas',
    count_other: '{{count}} infracciones detectadas',
    select_day: 'Seleccione un día en el calendario',
    help_msg: 'Seleccione un día para consultar las infracciones y los avisos por comprobar.',
    close: 'Cerrar',
    understood: 'He entendido estas reglas',
  },
  items: {
    rule: 'La regla',
    council: 'El consejo',
    rse: '(normativa social de la UE)',
    labor_law: '(Código de Trabajo francés)',
    eu_working_time: '(tiempo de trabajo en la UE)',
  },
  content: {
    supplement: {
      titre: 'Actividad no introducida',
      regle:
        'La tarjeta se retiró y no se introdujo ninguna actividad para este periodo, que va desde el inicio del periodo desconocido hasta la reanudación documentada.',
      conseil:
        'Compruebe el periodo en sus registros y complete sus actividades la próxima vez que inserte la tarjeta.',
    },
    disponibilite_equipage_verification: {
      titre: 'Disponibilidad en equipo: clasificación por comprobar',
      regle:
        'En la conducción en equipo, la disponibilidad no demuestra ni trabajo efectivo, ni una pausa, ni un descanso. Los contadores guardan por separado el mínimo de conducción y el de otros trabajos; una interrupción que solo es posible no demuestra que falte una pausa.',
      conseil:
        'Compruebe las condiciones reales: vehículo en marcha, ayuda prestada al conductor, pausas realmente hechas. El tiempo de servicio francés y la pausa de conducción europea siguen reglas distintas. Este aviso pide una comprobación, no es una infracción demostrada.',
    },
    carte_non_inseree: {
      titre: 'Datos dudosos: tarjeta no insertada',
      regle:
        'Aviso antiguo: se registró una actividad como trabajo cuando la tarjeta estaba retirada. Compruébela en sus registros.',
      conseil: 'Confirme su descanso cuando inserte la tarjeta.',
    },
    repos_45_9h: {
      titre: 'Pausa insuficiente (9 h de trabajo)',
      regle:
        'Después de 9 horas de trabajo total (conducción y otros trabajos), debe haber hecho al menos 45 minutos de pausa.',
      conseil:
        'La conducción cuenta como trabajo: procure llegar a los 45 minutos de pausa antes de completar 9 horas de actividad total.',
    },
    repos_30_6h: {
      titre: 'Total de pausas insuficiente (más de 6 h de trabajo)',
      regle: 'Con un trabajo total de entre 6 h y 9 h, debe haber sumado al menos 30 minutos de pausa.',
      conseil: 'En esta regla las pausas se suman: dos pausas de 15 minutos cuentan.',
    },
    travail_consecutif: {
      titre: 'Trabajo seguido sin pausa',
      regle: 'No más de 6 horas seguidas de trabajo sin una parada de al menos 15 minutos.',
      conseil:
        'Esta regla mira el trabajo seguido: una sola pausa de 15 minutos pone el contador a cero, aunque el total de pausas siga siendo bajo.',
    },
    travail_hebdomadaire_marchandises: {
      titre: 'Tiempo de servicio semanal superado',
      regle:
        'El artículo R3312-50 de la normativa francesa limita el tiempo de servicio de una semana aislada: 56 h para los conductores de larga distancia, 52 h para el resto del personal de conducción y 48 h para la paquetería y el transporte de fondos, según la categoría elegida.',
      conseil:
        'El total que se muestra es un mínimo: conducción y otros trabajos registrados, sin la disponibilidad y sin rellenar los periodos sin datos. Compruebe la categoría y las actividades de la semana. Las prolongaciones del artículo R3312-52 se justifican aparte. El nivel naranja es una alerta interna, no una clasificación europea ni una multa.',
    },
    conduite_continue: {
      titre: 'Exceso de conducción continua',
      regle:
        'Después de 4 h 30 min de conducción es obligatoria una pausa ininterrumpida de 45 minutos. Se puede sustituir por una de 15 minutos seguida de otra de 30 minutos y, en el servicio discrecional de viajeros desde el 22 de mayo de 2024, por dos pausas de al menos 15 minutos que sumen al menos 45 minutos.',
      conseil:
        'Pare antes de llegar a 4 h 30 min. La gravedad depende de la duración alcanzada: menos de 5 h, de 5 h a menos de 6 h, 6 h o más. Cuando conduce sin compañero, ni el trabajo ni la disponibilidad sustituyen a una pausa.',
    },
    travail_nuit: {
      titre: 'Exceso de trabajo nocturno',
      regle:
        'Si un periodo de trabajo incluye trabajo entre las 00:00 y las 05:00, el trabajo diario no puede superar las 10 horas.',
      conseil: 'Entrar en la franja nocturna acorta la jornada de trabajo: planifique antes la vuelta a la base.',
    },
    conduite_journaliere: {
      titre: 'Exceso de conducción diaria',
      regle: 'La conducción diaria no puede superar las 9 horas, ampliables a 10 horas no más de dos veces por semana.',
      conseil: 'Cuente sus dos jornadas de 10 horas: cuando las haya gastado, no conduzca más de 9 horas al día.',
    },
    conduite_hebdomadaire: {
      titre: 'Exceso de conducción semanal',
      regle:
        'La conducción está limitada a 56 h por semana, del lunes a las 00:00 al domingo a las 24:00 (Reglamento (CE) n.º 561/2006, artículo 4 y artículo 6, apartado 2). Ni un descanso ni un cambio de vehículo ponen este total a cero.',
      conseil:
        'Planifique el total de la semana. Una excepción del artículo 12 se justifica aparte y no se deduce de la tarjeta.',
    },
    conduite_deux_semaines: {
      titre: 'Exceso de conducción en dos semanas',
      regle:
        'No más de 90 h de conducción en dos semanas naturales consecutivas (artículo 6, apartado 3). Se comprueba cada par de semanas: la 1 y la 2, luego la 2 y la 3.',
      conseil:
        'Después de una semana de 56 h, quedan como máximo 34 h para la siguiente. La vuelta excepcional a casa del artículo 12 no aumenta el límite de 90 h. Con un historial incompleto, que no haya alertas no certifica nada.',
    },
    repos_analyse_incomplete: {
      titre: 'Análisis de los descansos incompleto',
      regle:
        'Algunos periodos no se pueden comprobar: datos que faltan o se contradicen, conducción en equipo solo durante una parte, transbordador o tren imposible de comprobar.',
      conseil:
        'No es una infracción y la puntuación no cambia. Que no haya alertas no valida nada en los periodos excluidos. Si hay exportaciones antiguas incoherentes, puede ser necesario volver a leer la tarjeta o importar de nuevo el archivo original.',
    },
    repos_derogation_voyageurs: {
      titre: 'Descanso en viajeros: excepción por comprobar',
      regle:
        'El artículo 8, apartado 2 bis, permite, con condiciones, un plazo de 25 h para un servicio discrecional con un máximo de 7 h de conducción, en un viaje de al menos 6 días (un uso) u 8 días (dos usos).',
      conseil:
        'La tarjeta no demuestra ni el viaje ni el número de usos. Este aviso pide justificantes, no es una infracción demostrada.',
    },
    repos_hebdomadaire_delai: {
      titre: 'Plazo del descanso semanal superado',
      regle:
        'El siguiente descanso semanal empieza, como muy tarde, seis periodos de 24 h después del final del anterior (artículo 8, apartado 6). Un descanso normal dura al menos 45 h; uno reducido, al menos 24 horas seguidas.',
      conseil:
        'El retraso se mide en horas reales, también cuando cambia la hora. Si no se conoce el descanso siguiente, se trata de un mínimo observado. Los periodos sin datos interrumpen el control. El reparto en dos semanas y las compensaciones se siguen aparte; las excepciones del artículo 12 quedan por justificar.',
    },
    repos_hebdomadaire_derogation: {
      titre: 'Descanso semanal en viajeros: excepción por comprobar',
      regle:
        'El artículo 8, apartado 6 bis, permite a un servicio discrecional aplazar el descanso semanal hasta doce periodos de 24 h después de un descanso semanal normal. Este aviso indica que se han superado los seis periodos habituales.',
      conseil:
        'Compruebe el viaje, los descansos de antes y de después, las condiciones de la conducción nocturna y los justificantes. Velmora no valida ninguna excepción. Este aviso no baja la puntuación y no es una infracción demostrada.',
    },
    compensation_repos: {
      titre: 'Compensación de descanso no realizada',
      regle:
        'Regla habitual: compensación en un solo bloque antes de que termine la tercera semana siguiente, unida a otro descanso de al menos 9 h (artículo 8, apartado 6 ter, y artículo 8, apartado 7). Las excepciones se comprueban aparte.',
      conseil:
        'El plazo ha vencido en un historial continuo y no se ha encontrado ningún bloque suficiente, ni siquiera unido a un descanso mínimo de 9 h.',
    },
    repos_deux_semaines_normal: {
      titre: 'Falta un descanso semanal normal',
      regle:
        'En dos semanas naturales consecutivas hacen falta al menos dos descansos semanales, uno de ellos normal, de 45 h (artículo 8, apartado 6). Un descanso a caballo entre dos semanas cuenta para una de ellas, y esa asignación debe ser coherente con los pares de semanas siguientes.',
      conseil:
        'Se han encontrado descansos reducidos, pero ninguno normal suficiente. La gravedad que se muestra tiene en cuenta el descanso reducido más largo, es decir, el mínimo demostrable. Los pares de semanas contiguos que incumplen se agrupan. Las compensaciones se siguen aparte y las excepciones quedan por comprobar.',
    },
    repos_deux_semaines_verification: {
      titre: 'Reparto de los descansos por comprobar',
      regle:
        'No se puede establecer la combinación habitual en dos semanas: faltan descansos, no hay ninguno normal o las asignaciones son incompatibles. El detalle indica las semanas y el motivo.',
      conseil:
        'En mercancías, compruebe la excepción internacional: países de los dos descansos reducidos, país de residencia y de establecimiento, cuatro descansos, dos de ellos normales, en cuatro semanas. En servicio discrecional de viajeros, compruebe el viaje y el artículo 8, apartado 6 bis. Los países y los justificantes no se deducen de la tarjeta. Este aviso no baja la puntuación y no valida ninguna excepción.',
    },
    repos_journalier: {
      titre: 'Descanso diario insuficiente',
      regle:
        'El descanso diario normal es de 11 h, o de 3 h y después 9 h ininterrumpidas, en ese orden, dentro de las 24 h siguientes al final del descanso anterior. Se puede reducir a 9 h no más de tres veces entre dos descansos semanales. En una conducción en equipo acreditada, es de 9 h dentro de las 30 h.',
      conseil:
        'Si el descanso anterior termina a las 06:00, el descanso exigido debe haber terminado antes de las 06:00 del día siguiente: no basta con empezarlo antes. Los periodos sin datos, los horarios contradictorios y la conducción en equipo solo durante una parte no permiten llegar a una conclusión. El transbordador, el tren y las excepciones del artículo 12 se comprueban aparte.',
    },
    debut_repos_journalier_tardif: {
      titre: 'Inicio tardío del descanso diario',
      regle:
        'El descanso diario empezó después de la hora límite que utiliza el análisis. El retraso es el tiempo transcurrido entre esa hora límite y el inicio del descanso.',
      conseil: 'Compare la hora límite con el inicio del descanso en su registro.',
    },
    amplitude_voyageurs: {
      titre: 'Amplitud superada en viajeros',
      regle:
        'Amplitud de referencia: 12 h a demanda, 13 h en servicio regular, 14 h en servicio discrecional y 18 h en equipo. Algunas prolongaciones a 14 h exigen interrupciones y un máximo de 9 h de trabajo efectivo (artículos R3312-9 a R3312-11 y R3312-28 de la normativa francesa).',
      conseil:
        'No se comprueban las autorizaciones administrativas ni los convenios más estrictos. Las pausas de antes y de después del servicio no forman parte de la amplitud.',
    },
    travail_voyageurs: {
      titre: 'Trabajo de más de 12 h en viajeros',
      regle:
        'El límite habitual es de 10 h, con prolongaciones de hasta 12 h bajo condiciones (artículo D3312-6 de la normativa francesa). El control solo señala el trabajo que pasa de 12 h.',
      conseil:
        'No se comprueban el número de prolongaciones, los convenios ni las circunstancias excepcionales. Entre 10 h y 12 h, que no haya alertas no significa que la prolongación esté autorizada.',
    },
    amplitude: {
      titre: 'Amplitud máxima superada',
      regle:
        'La amplitud (del inicio al fin del servicio) no puede superar las 15 h, lo que deja al menos 9 h de descanso en 24 h.',
      conseil:
        'Las esperas largas son la trampa: una jornada que empieza a las 05:00 termina como muy tarde a las 20:00.',
    },
    default: {
      titre: 'Evento por comprobar',
      regle: 'Compruebe este evento antes de concluir que hay una infracción.',
      conseil: 'Compruebe los datos del periodo y pida consejo si el aviso sigue sin tener explicación.',
    },
  },
}
