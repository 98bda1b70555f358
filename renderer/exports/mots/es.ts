import { expenseCategories } from '../../texts/es/expenseCategories'
import type { LibellesExport } from './fr'

export const es: LibellesExport = {
  // Titles, headers and footers
  activites: 'Actividades',
  resume: 'Resumen',
  exportResume: 'Informe de resumen',
  exportActivites: 'Informe de actividades',
  sousTitreResume: 'Actividades día a día',
  sousTitreActivites: 'Todas las actividades del periodo',
  conducteur: 'Conductor',
  periode: 'Periodo',
  nombreLignes: 'Número de filas',
  distanceTotale: 'Distancia total',
  nombreActivites: 'Número de actividades',
  rapport: 'Informe',
  jours: 'Días',
  exporteLe: 'Exportado el',
  badge: 'Gestión de horas de conducción',
  generePar: 'Generado por Velmora',
  pied: 'Documento generado por VELMORA, aplicación de lectura de tarjetas de conductor',
  genere: 'Generado el',
  carte: 'Tarjeta',
  page: 'Página',
  semaine: 'Semana',

  // Columns, activity words and totals
  date: 'Fecha',
  conduite: 'Conducción',
  travail: 'Otros trabajos',
  autreTravail: 'Otros trabajos',
  dispo: 'Disponibilidad',
  tempsService: 'Tiempo de servicio',
  amplitude: 'Amplitud',
  nuit: 'Noche',
  repos: 'Descanso',
  distance: 'Distancia',
  debutDate: 'Fecha de inicio',
  debutHeure: 'Hora de inicio',
  finDate: 'Fecha de fin',
  finHeure: 'Hora de fin',
  type: 'Tipo',
  duree: 'Duración',
  plaque: 'Matrícula',
  remarques: 'Observaciones',
  sansActivite: 'Sin actividad',
  total: 'TOTAL',
  totalMois: 'TOTAL DEL MES',
  inconnu: 'Desconocido',
  autre: 'Otro',
  manuel: 'Registro manual',
  courtRepos: 'Descanso corto',
  longRepos: 'Descanso largo (≥ 9 h)',
  vehicule: 'Vehículo',

  // Duty periods, duty timeline and notes
  totalServicesFinis: 'Total de los servicios terminados en el periodo',
  serviceHorsTotal: 'Fuera del total del periodo',
  aucunServiceTermine: 'Ningún servicio terminado este día',
  distanceCarte: 'Kilómetros de la tarjeta',
  embauche: 'Hora de entrada',
  debauche: 'Hora de salida',
  noteAmplitudeServiceTermine: 'El total del mes suma las amplitudes de los servicios que terminan durante el mes.',
  noteAmplitudeJour:
    'El total del mes suma las amplitudes mostradas. Cada servicio cuenta en el día en que empieza. Si empiezan varios servicios el mismo día, solo cuenta el más largo.',
  noteKm: 'Kilómetros del día de la tarjeta, indicados una sola vez por fecha.',
  noteFrais: 'Dietas en la fecha en que se registraron, indicadas una sola vez por fecha.',
  lendemain: 'día siguiente',
  veille: 'día anterior',
  jourSuivant: 'D+',
  timelineService: 'Cronología - Servicio',
  service: 'Servicio',
  aucunService: 'No hay ningún servicio en este periodo.',
  precedent: 'Empezado antes de este periodo',
  intervalles: 'Sin actividad mostrada',
  periodeInvalide: 'Periodo de la cronología no válido.',
  vehiculeFeuille: 'Horas del vehículo',

  // Expenses
  frais: 'Dietas',
  fraisTitre: 'Dietas y complementos',
  fraisAucun: 'No hay dietas en este periodo.',
  totalFrais: 'Total de las dietas',
  zone: 'Zona',
  quantite: 'Cantidad',
  tarif: 'Tarifa',
  tarifUnitaire: 'Tarifa unitaria',
  montant: 'Importe',
  national: 'Nacional',
  international: 'Internacional',
  ...expenseCategories,

  // Monthly infraction report
  rapportInfraction: 'Informe de infracciones',
  debutFin: 'Inicio / fin (hora local)',
  evenementDetails: 'Hecho / detalles',
  dureeCumul: 'Duración / total',
  gravite: 'Gravedad',
  suspecte: 'Por comprobar',
  mineure: 'Leve',
  serieuse: 'Grave',
  tres_serieuse: 'Muy grave',
  fuseau: 'Zona horaria',
  evaluee: 'Análisis realizado el',
  infractions: 'Infracciones detectadas',
  signalements: 'Avisos por comprobar',
  aucuneInfraction: 'No se ha detectado ninguna infracción este mes en los datos analizados.',
  anomalies: 'Anomalías y avisos por comprobar',

  // Explanations of events
  detailCompensation:
    'El descanso empezado el {{start}} se redujo en {{minutes}} min. El historial continuo no muestra ninguna compensación en un solo bloque unida a un descanso de al menos 9 h antes del {{end}} ({{zone}}). Reglamento (CE) n.º 561/2006, artículo 8, apartado 6 ter, y artículo 8, apartado 7. Los justificantes de circunstancias excepcionales se examinan aparte.',
  detailTravailHebdo:
    'Mínimo registrado {{work}}, límite {{limit}}, semana del {{start}} ({{zone}}). Para este mínimo solo cuentan la conducción y los otros trabajos; la disponibilidad queda excluida. R3312-50. Las prolongaciones excepcionales del artículo R3312-52 se justifican aparte. No se comprueban las medias de varios meses.',
  detailHebdo:
    'Fin del descanso anterior {{start}}. El siguiente descanso de al menos 24 h debía empezar como muy tarde el {{end}} ({{zone}}). Retraso observado {{delay}}.',
  detailHebdoException:
    'Servicio discrecional. Con condiciones, el descanso se puede aplazar hasta doce periodos de 24 h después del anterior (artículo 8, apartado 6 bis). Compruebe el viaje y sus justificantes. Ninguna excepción se valida automáticamente.',
  detailHebdoRegle:
    'Artículo 8, apartado 6: seis periodos completos de 24 h. Las posibles excepciones del artículo 12 quedan por justificar.',
  detailTardif:
    'Hora límite de inicio del descanso {{deadline}} ({{zone}}). El descanso empezó el {{start}}. Retraso {{delay}}.',
  detailDeuxSemaines: 'Semanas del {{first}} al {{last}} ({{zone}}).',
  detailAffectation:
    'Cada par de semanas puede cumplir la regla por separado. Ninguna asignación conjunta de los descansos la cumple en todos los pares sin contar un descanso dos veces.',
  detailNormal:
    'Ningún descanso normal de 45 h en los pares de semanas afectados. Descanso reducido más largo {{duration}}.',
  detailNombre:
    'No se pueden acreditar dos descansos semanales, al menos uno de ellos normal. Queda por comprobar qué descanso insuficiente se debe tener en cuenta.',
  detailTransportInternational:
    'Mercancías. Antes de sacar conclusiones, compruebe si el transporte fue internacional, en qué países se hicieron los descansos y si se cumple la regla de las cuatro semanas (artículo 8, apartado 6).',
  detailTransportOccasionnel:
    'Servicio discrecional de viajeros. Compruebe la excepción y los justificantes del viaje (artículo 8, apartado 6 bis).',
  detailLimiteDeuxSemaines:
    'Artículo 8, apartados 6 y 9. Esta comprobación no valida las compensaciones ni las demás condiciones de una excepción.',
  detailContinu:
    'Duración {{duration}}, límite 4 h 30 min. Total observado sin pausas ni otras actividades. Una posible excepción del artículo 12 se justifica aparte.',
}
