import { urlSiteVelmora } from '../../langues'

const boutique = urlSiteVelmora('es', '/boutique').replace('https://', '')

export const help = {
  title: 'Centro de ayuda',
  subtitle: 'Encuentre respuesta a sus preguntas sobre Velmora.',
  search_placeholder: 'Buscar una pregunta…',
  all_categories: 'Todas las categorías',
  no_results: 'Ninguna respuesta coincide con su búsqueda.',
  questions_count_one: '{{count}} pregunta',
  questions_count_many: '{{count}} preguntas',
  questions_count_other: '{{count}} preguntas',
  still_stuck: {
    title: '¿Sigue con dudas?',
    description:
      'Si ninguna respuesta le sirve, póngase en contacto con el soporte respetando las condiciones que se indican en la página de contacto.',
    cta: 'Contactar con el soporte',
  },
  categories: {
    reader: {
      label: 'Lector de tarjetas',
      questions: [
        {
          q: '¿Qué lector de tarjetas elegir?',
          a: `Basta un lector USB normal de tarjetas con chip: busque «PC/SC» o «CCID» en la caja. No hace falta que sea para tacógrafos. En nuestra tienda hay lectores que sirven: ${boutique}`,
        },
        {
          q: 'No se detecta mi lector. ¿Qué hago?',
          a: 'Desenchúfelo y vuelva a enchufarlo directamente al ordenador, sin alargador ni concentrador USB. La página «Leer la tarjeta» lo muestra en unos segundos, sin necesidad de reiniciar Velmora. Si sigue sin aparecer, reinicie el ordenador; en Linux, basta con escribir en un terminal: sudo systemctl restart pcscd',
        },
        {
          q: 'El lector está enchufado, pero Velmora me pide la tarjeta. ¿Por qué?',
          a: 'La tarjeta no está bien metida o está al revés. Empújela hasta el tope, con el chip por delante. Si Velmora dice que la tarjeta no responde, dele la vuelta.',
        },
        {
          q: '¿Funciona Velmora en Mac y en Linux?',
          a: 'En Linux, sí, igual que en Windows 10 y 11. En Mac, todavía no.',
        },
        {
          q: 'Tengo varios lectores. ¿Cuál se usa?',
          a: 'Velmora usa el que tiene una tarjeta. Si hay tarjetas en varios, elija «Desconectar» en la página «Leer la tarjeta», después el lector correcto en la lista y «Conectar».',
        },
      ],
    },
    reading: {
      label: 'Lectura de la tarjeta',
      questions: [
        {
          q: '¿Cuánto dura una lectura?',
          a: 'De medio minuto a unos minutos, según la tarjeta y el lector. Deje la tarjeta puesta hasta que vea «Lectura finalizada». Mientras tanto puede abrir otra página.',
        },
        {
          q: '¿Hasta cuándo llega la memoria de mi tarjeta?',
          a: 'Una tarjeta guarda al menos 28 días de actividad, las más recientes 56 días. Después borra los días más antiguos. Velmora conserva todo lo que ha leído: lea la tarjeta al menos cada cuatro semanas y su historial no tendrá huecos.',
        },
        {
          q: 'Ha aparecido un error durante la lectura. ¿He perdido datos?',
          a: 'No. Una lectura incompleta no se guarda y su historial queda como estaba. Saque la tarjeta, vuelva a meterla y elija de nuevo «Leer la tarjeta». La «Consola de lectura», en la misma página, dice en qué punto se paró.',
        },
        {
          q: 'He leído la tarjeta, pero el tacógrafo me sigue pidiendo la descarga. ¿Es normal?',
          a: 'Sí. Velmora no escribe nada en la tarjeta, ni siquiera la fecha de la lectura, así que el aviso del tacógrafo no cambia. Desaparece cuando la empresa descarga la tarjeta con su propio equipo.',
        },
        {
          q: '¿Cómo importar un archivo C1B o DDD?',
          a: 'En la página «Leer la tarjeta», elija «Seleccionar un archivo C1B». También sirve un archivo .ddd. Sus días se añaden a los que Velmora ya conoce.',
        },
        {
          q: '¿Puede Velmora modificar mi tarjeta?',
          a: 'No. Velmora solo lee la tarjeta. Sus correcciones, notas y pernoctas se guardan en el ordenador, nunca en la tarjeta.',
        },
      ],
    },
    data: {
      label: 'Datos y actividades',
      questions: [
        {
          q: 'Faltan actividades o son incorrectas. ¿Qué hago?',
          a: 'Lea primero la tarjeta: los últimos días solo aparecen después de la lectura. Si las horas están desplazadas, compruebe la «Zona horaria del conductor» en los ajustes. Lo que el tacógrafo no registró aparece como «Desconocido»: puede completarlo usted.',
        },
        {
          q: '¿Cómo corregir una actividad?',
          a: 'En el panel, haga clic derecho en la actividad y elija «Modificar la actividad». Lo que registró la tarjeta se conserva: «Restablecer la actividad» lo recupera. Las infracciones se calculan siempre con los datos de la tarjeta.',
        },
        {
          q: '¿Cómo añadir una actividad que la tarjeta no conoce?',
          a: 'En el panel, haga clic derecho en el nombre del día y elija «Añadir una actividad manual». Ocupa el lugar de lo que la tarjeta registró entre esas horas.',
        },
        {
          q: '¿Cómo escribir una nota para un día?',
          a: 'Haga clic derecho en el día, en el panel, y elija «Añadir o modificar la nota». Las notas del período se ven debajo de los días.',
        },
        {
          q: '¿Cómo indicar que he dormido fuera de casa?',
          a: 'Haga clic derecho en el día y elija «Marcar pernocta». Aparece una luna junto a la fecha y el importe se suma a sus dietas.',
        },
        {
          q: '¿Cómo declarar las vacaciones y la formación?',
          a: 'En la página «Salario», en «Vacaciones y formación», elija «Gestionar» y después «Declarar». Estos días también se ven en el panel.',
        },
        {
          q: 'Mi servicio pasa de medianoche. ¿Se cuenta dos veces?',
          a: 'No. La vista «Día» corta el servicio a medianoche y cada día cuenta su parte. La vista «Servicio» lo muestra entero, de principio a fin, y lo cuenta en el día en que termina.',
        },
      ],
    },
    infractions: {
      label: 'Infracciones',
      questions: [
        {
          q: '¿Cómo se encuentran las infracciones?',
          a: 'Después de cada lectura, Velmora compara su historial con el Reglamento (CE) n.º 561/2006 y, si la tarjeta se expidió en Francia, con las normas francesas sobre el tiempo de trabajo. La pestaña «Normativa» de los ajustes dice qué normas se le aplican.',
        },
        {
          q: '¿Qué significan los colores?',
          a: 'Indican la gravedad: amarillo para una infracción leve, naranja para una grave, rojo para una muy grave. El gris marca un aviso por comprobar: los datos no bastan para saber si hay infracción.',
        },
        {
          q: '¿Qué quiere decir «12 días restantes»?',
          a: 'En un control en carretera, los agentes pueden pedir el mismo día y los 56 días anteriores. Velmora cuenta los días en que la infracción todavía se puede ver así.',
        },
        {
          q: '¿Está borrada una infracción marcada como «Historial»?',
          a: 'No. Solo es más antigua que los 56 días de un control en carretera. Todavía se puede detectar de otra forma, por ejemplo en un control en la empresa.',
        },
        {
          q: '¿Tienen valor legal los resultados?',
          a: 'No. Velmora le ayuda a entender sus días. Solo cuentan los datos del tacógrafo y el criterio de los agentes, y algunas excepciones no se reconocen a partir de la tarjeta.',
        },
        {
          q: 'No estoy sujeto a la normativa social de la UE. ¿Qué hago?',
          a: 'Si su transporte está exento de las normas europeas de conducción y descanso, active la exención en la pestaña «Normativa» de los ajustes: las infracciones de esas normas dejan de mostrarse.',
        },
        {
          q: '¿Por qué hay una infracción en un día en que no conduje?',
          a: 'Algunas normas se refieren a una semana entera, o al trabajo y al descanso y no a la conducción. La infracción figura en el día en que se superó un límite o un plazo, a veces al principio de las semanas afectadas. Ábrala para leer la explicación.',
        },
        {
          q: '¿Cómo evitar la próxima infracción?',
          a: 'Abra una infracción: Velmora le recuerda la norma y da un consejo. Al pie del panel, el seguimiento cuenta los días largos de conducción y los descansos reducidos de la semana. La página «Infracciones» muestra el descanso que aún debe compensar.',
        },
      ],
    },
    stats: {
      label: 'Estadísticas y XP',
      questions: [
        {
          q: '¿Qué es el Velmo-Score?',
          a: 'Una forma de ver el camino recorrido: cada kilómetro, cada hora y cada día sin infracción dan puntos de experiencia, los XP, y con los XP se sube de nivel. La puntuación no influye en su permiso ni en su trabajo.',
        },
        {
          q: '¿Cómo ganar XP?',
          a: 'Un kilómetro da 1 XP, una hora de conducción o de trabajo 20, una hora de noche 20 más, una noche fuera de casa 50, un día sin infracción 100 y un vehículo nuevo 100. El detalle está al pie de la página «Estadísticas».',
        },
        {
          q: '¿Cómo funciona la clasificación?',
          a: 'Compara sus XP con los de los demás conductores que comparten sus estadísticas. La página «Estadísticas» muestra su posición entre los conductores. Nadie ve allí su nombre.',
        },
        {
          q: '¿Por qué no tengo puesto en la clasificación?',
          a: 'Active «Compartir las estadísticas de uso» en la pestaña «Privacidad» de los ajustes y después lea la tarjeta con conexión a Internet. Su puesto aparece en la página «Estadísticas».',
        },
        {
          q: '¿Cómo dejar de compartir mis estadísticas?',
          a: 'Desactive «Compartir las estadísticas de uso» en la pestaña «Privacidad» de los ajustes. Sus estadísticas se quedan en el ordenador y deja de ver la clasificación.',
        },
      ],
    },
    salary: {
      label: 'Salario',
      questions: [
        {
          q: '¿Dónde indico mi precio por hora y mis horas base?',
          a: 'En la página «Salario», en «Salario base». Estas cifras figuran en su nómina. Después elija «Guardar».',
        },
        {
          q: '¿Cómo se cuentan las horas al 25 % y al 50 %?',
          a: 'Las horas que superan las horas base y las de equivalencia tienen un recargo del 25 % (o el fijado para las horas de equivalencia), y las que superan el límite de las horas al +50 %, uno del 50 %. Los dos límites se fijan en la página «Salario».',
        },
        {
          q: '¿Por qué difiere el importe de mi nómina?',
          a: 'Es una estimación. El neto se calcula con un porcentaje medio del 21,5 %, y Velmora no conoce su convenio, ni los anticipos, ni los redondeos de su empresa. Compruebe primero las horas base y los pluses que ha indicado.',
        },
        {
          q: '¿Para qué sirven los perfiles de configuración?',
          a: 'Para guardar varios conjuntos de ajustes, por ejemplo uno por empresa. Dé un nombre al perfil y guárdelo; «Aplicar» lo recupera más tarde.',
        },
        {
          q: '¿Cómo se cuentan la noche, el domingo y las comidas?',
          a: 'La noche sigue las «Horas nocturnas» de los ajustes. El plus de domingo depende de las horas trabajadas ese día: menos de tres, o más. Las comidas y las pernoctas vienen de la página «Dietas», donde puede corregirlas.',
        },
      ],
    },
    drivers: {
      label: 'Gestión de conductores',
      questions: [
        {
          q: '¿Cómo cambiar de conductor?',
          a: 'Elija «Conductor» en la parte superior de la ventana y después el nombre. Si lee otra tarjeta, Velmora pasa por sí solo a su conductor.',
        },
        {
          q: '¿Cómo eliminar un conductor?',
          a: 'Elija «Conductor» en la parte superior de la ventana, señale el nombre y elija la papelera. Todo el historial se borra de este ordenador de forma definitiva. Lo que hay en el servidor se queda allí. Antes de dejar el ordenador a otra persona, cierre también la sesión de su cuenta, en la página «Mi cuenta».',
        },
        {
          q: '¿Están separados los datos de los conductores?',
          a: 'Sí. Cada conductor tiene su historial, sus correcciones, notas, dietas y ajustes. Pero quien use su sesión en este ordenador puede ver a todos los conductores.',
        },
      ],
    },
    pro: {
      label: 'Cuenta y sincronización',
      questions: [
        {
          q: '¿Dónde gestiono mi cuenta?',
          a: 'Elija «Mi cuenta» en la parte superior de la ventana. Allí puede crear una cuenta, iniciar sesión, activar la sincronización y guardar su clave de recuperación. La cuenta es opcional: sin ella, todo se queda en el ordenador. La cuenta recibe los datos de todos los conductores de este ordenador.',
        },
        {
          q: '¿Cómo sé si mis datos están sincronizados?',
          a: 'En la página «Mi cuenta», abra «Ver el detalle de los datos»: para cada conductor verá la última actividad en este ordenador y en la nube. «Sincronizar ahora» inicia un intercambio de inmediato.',
        },
      ],
    },
    app: {
      label: 'Aplicación y ajustes',
      questions: [
        {
          q: '¿Cómo actualizar Velmora?',
          a: 'Velmora busca las versiones nuevas y le avisa. Elija entonces «Instalar la actualización» en la parte superior de la ventana. Se conservan el historial y los ajustes.',
        },
        {
          q: 'He cerrado la ventana, pero Velmora sigue en marcha. ¿Cómo lo cierro?',
          a: 'Velmora se queda en segundo plano para abrirse cuando meta la tarjeta. Para cerrarlo, haga clic derecho en su icono en el panel del escritorio y elija «Salir». En Windows, el icono está junto al reloj, a menudo detrás de la flecha «^».',
        },
        {
          q: '¿Cómo abrir Velmora al encender el ordenador?',
          a: 'En la pestaña «General» de los ajustes, active «Iniciar automáticamente». Puede desactivarlo en el mismo sitio.',
        },
        {
          q: '¿Cómo cambiar el tema?',
          a: 'En la pestaña «Apariencia» de los ajustes, active o desactive el «Modo oscuro».',
        },
        {
          q: '¿Cómo cambiar el idioma?',
          a: 'En la pestaña «General» de los ajustes, elija su idioma. Las páginas cambian al momento.',
        },
        {
          q: '¿Cómo cambiar los colores de las actividades?',
          a: 'En la pestaña «Apariencia» de los ajustes, elija un color para cada actividad. La vista previa muestra el resultado y «Restablecer» devuelve los colores originales.',
        },
      ],
    },
    privacy: {
      label: 'Privacidad y datos',
      questions: [
        {
          q: '¿Dónde están mis datos?',
          a: 'En su ordenador: en Windows, en la carpeta %APPDATA%\\Velmora; en Linux, en la carpeta .config/Velmora de su carpeta personal. Los demás usuarios del ordenador no pueden abrirla. Copie la carpeta «exports» que contiene para tener una copia de seguridad.',
        },
        {
          q: '¿Qué envía Velmora por Internet?',
          a: 'En cada inicio: un número de instalación, el sistema y la versión del programa. Con su permiso: estadísticas de uso y el número de la tarjeta, para la clasificación. Si activa la sincronización: su historial, cifrado en el ordenador antes del envío. Lo que escribe al soporte se envía tal cual. La página «Mapa» pide a un servicio externo (Esri) los mapas de los lugares mostrados.',
        },
        {
          q: '¿Cómo eliminar mi cuenta y mis datos?',
          a: 'Pida al soporte que elimine la cuenta, en la página «Soporte». Los datos de este ordenador se borran por conductor: elija «Conductor» en la parte superior de la ventana y después la papelera.',
        },
        {
          q: '¿Es Velmora un programa oficial?',
          a: 'No. Velmora es un programa independiente: no pertenece a ninguna autoridad ni a ningún fabricante de tacógrafos. No sustituye ni la descarga de la tarjeta por la empresa ni el consejo de un abogado.',
        },
      ],
    },
  },
}
