import { expenseCategories } from '../../texts/de/expenseCategories'
import type { LibellesExport } from './fr'

export const de: LibellesExport = {
  // Titles, headers and footers
  activites: 'Aktivitäten',
  resume: 'Übersicht',
  exportResume: 'Übersicht',
  exportActivites: 'Aktivitätenbericht',
  sousTitreResume: 'Aktivitäten Tag für Tag',
  sousTitreActivites: 'Alle Aktivitäten des Zeitraums',
  conducteur: 'Fahrer',
  periode: 'Zeitraum',
  nombreLignes: 'Anzahl der Zeilen',
  distanceTotale: 'Gesamtstrecke',
  nombreActivites: 'Anzahl der Aktivitäten',
  rapport: 'Bericht',
  jours: 'Tage',
  exporteLe: 'Exportiert am',
  badge: 'Lenk- und Ruhezeiten im Blick',
  generePar: 'Erstellt mit Velmora',
  pied: 'Erstellt mit VELMORA – Anwendung zum Auslesen von Fahrerkarten',
  genere: 'Erstellt am',
  carte: 'Karte',
  page: 'Seite',
  semaine: 'Woche',

  // Columns, activity words and totals
  date: 'Datum',
  conduite: 'Lenkzeit',
  travail: 'Andere Arbeiten',
  autreTravail: 'Andere Arbeiten',
  dispo: 'Bereitschaft',
  tempsService: 'Dienstzeit',
  amplitude: 'Schichtzeit',
  nuit: 'Nacht',
  repos: 'Ruhezeit',
  distance: 'Strecke',
  debutDate: 'Startdatum',
  debutHeure: 'Startzeit',
  finDate: 'Enddatum',
  finHeure: 'Endzeit',
  type: 'Art',
  duree: 'Dauer',
  plaque: 'Kennzeichen',
  remarques: 'Bemerkungen',
  sansActivite: 'Keine Aktivität',
  total: 'GESAMT',
  totalMois: 'MONATSSUMME',
  inconnu: 'Unbekannt',
  autre: 'Sonstiges',
  manuel: 'Manueller Nachtrag',
  courtRepos: 'Kurze Ruhezeit',
  longRepos: 'Lange Ruhezeit (≥9 h)',
  vehicule: 'Fahrzeug',

  // Duty periods, duty timeline and notes
  totalServicesFinis: 'Summe der im Zeitraum beendeten Dienste',
  serviceHorsTotal: 'Nicht in der Summe des Zeitraums',
  aucunServiceTermine: 'An diesem Tag endete kein Dienst',
  distanceCarte: 'Strecke laut Fahrerkarte',
  embauche: 'Dienstbeginn',
  debauche: 'Dienstende',
  noteAmplitudeServiceTermine:
    'Die Monatssumme zählt die Schichtzeiten aller Dienste zusammen, die in diesem Monat enden.',
  noteAmplitudeJour:
    'Die Monatssumme zählt die angezeigten Schichtzeiten zusammen. Jeder Dienst zählt an dem Tag, an dem er beginnt. Beginnen mehrere Dienste am selben Tag, zählt nur der längste.',
  noteKm: 'Kilometer des Kartentages, je Datum nur einmal angegeben.',
  noteFrais: 'Spesen am Tag ihrer Erfassung, je Datum nur einmal angegeben.',
  lendemain: 'Folgetag',
  veille: 'Vortag',
  jourSuivant: 'T+',
  timelineService: 'Zeitleiste – Dienst',
  service: 'Dienst',
  aucunService: 'Kein Dienst in diesem Zeitraum.',
  precedent: 'Vor diesem Zeitraum begonnen',
  intervalles: 'Keine angezeigte Aktivität',
  periodeInvalide: 'Ungültiger Zeitraum für die Zeitleiste.',
  vehiculeFeuille: 'Fahrzeugzeiten',

  // Expenses
  frais: 'Spesen',
  fraisTitre: 'Spesen und Pauschalen',
  fraisAucun: 'Keine Spesen in diesem Zeitraum.',
  totalFrais: 'Summe der Spesen',
  zone: 'Gebiet',
  quantite: 'Anzahl',
  tarif: 'Satz',
  tarifUnitaire: 'Einzelbetrag',
  montant: 'Betrag',
  national: 'Inland',
  international: 'Ausland',
  ...expenseCategories,

  // Monthly infraction report
  rapportInfraction: 'Bericht über Verstöße',
  debutFin: 'Beginn / Ende (Ortszeit)',
  evenementDetails: 'Ereignis / Einzelheiten',
  dureeCumul: 'Dauer / Summe',
  gravite: 'Schwere',
  suspecte: 'Zu prüfen',
  mineure: 'Geringfügig',
  serieuse: 'Schwerwiegend',
  tres_serieuse: 'Sehr schwerwiegend',
  fuseau: 'Zeitzone',
  evaluee: 'Auswertung vom',
  infractions: 'Erkannte Verstöße',
  signalements: 'Hinweise zur Prüfung',
  aucuneInfraction: 'In den ausgewerteten Daten wurde für diesen Monat kein Verstoß erkannt.',
  anomalies: 'Auffälligkeiten und Hinweise zur Prüfung',

  // Explanations of events
  detailCompensation:
    'Die am {{start}} begonnene Ruhezeit wurde um {{minutes}} min reduziert. In den lückenlosen Aufzeichnungen findet sich bis {{end}} ({{zone}}) kein Ausgleich an einem Stück, der an eine Ruhezeit von mindestens 9 h angehängt ist. Verordnung (EG) Nr. 561/2006, Artikel 8 Absatz 6b und Artikel 8 Absatz 7. Nachweise über außergewöhnliche Umstände sind gesondert zu prüfen.',
  detailTravailHebdo:
    'Aufgezeichnetes Minimum {{work}}, Höchstgrenze {{limit}}, Woche ab {{start}} ({{zone}}). In dieses Minimum gehen nur Lenkzeit und andere Arbeiten ein, Bereitschaft nicht. R3312-50. Ausnahmsweise Verlängerungen nach R3312-52 sind gesondert zu begründen. Durchschnitte über mehrere Monate werden nicht geprüft.',
  detailHebdo:
    'Ende der vorherigen Ruhezeit {{start}}. Die nächste Ruhezeit von mindestens 24 h musste spätestens am {{end}} ({{zone}}) beginnen. Festgestellte Verspätung {{delay}}.',
  detailHebdoException:
    'Gelegenheitsverkehr. Unter bestimmten Bedingungen darf die Ruhezeit auf bis zu zwölf Zeiträume von 24 h nach der vorherigen verschoben werden (Artikel 8 Absatz 6a). Prüfen Sie die Fahrt und ihre Nachweise. Keine Ausnahme wird automatisch bestätigt.',
  detailHebdoRegle:
    'Artikel 8 Absatz 6: sechs volle Zeiträume von 24 h. Mögliche Ausnahmen nach Artikel 12 sind zu begründen.',
  detailTardif:
    'Spätester Beginn der Ruhezeit {{deadline}} ({{zone}}). Die Ruhezeit begann am {{start}}. Verspätung {{delay}}.',
  detailDeuxSemaines: 'Wochen vom {{first}} bis {{last}} ({{zone}}).',
  detailAffectation:
    'Jedes Wochenpaar lässt sich für sich erfüllen. Keine gemeinsame Zuordnung der Ruhezeiten erfüllt alle Paare, ohne eine Ruhezeit doppelt zu zählen.',
  detailNormal:
    'Keine regelmäßige Ruhezeit von 45 h in den betroffenen Wochenpaaren. Längste reduzierte Ruhezeit {{duration}}.',
  detailNombre:
    'Zwei wöchentliche Ruhezeiten, davon mindestens eine regelmäßige, lassen sich nicht nachweisen. Welche Ruhezeit als unzureichend gilt, ist zu prüfen.',
  detailTransportInternational:
    'Güterverkehr. Prüfen Sie zuerst, ob der Transport grenzüberschreitend war, in welchen Ländern die Ruhezeiten eingelegt wurden und ob die Regel der vier Wochen eingehalten ist (Artikel 8 Absatz 6).',
  detailTransportOccasionnel:
    'Gelegenheitsverkehr mit Personen. Prüfen Sie die Ausnahme und die Nachweise der Fahrt (Artikel 8 Absatz 6a).',
  detailLimiteDeuxSemaines:
    'Artikel 8 Absatz 6 und Absatz 9. Diese Prüfung bestätigt weder den Ausgleich noch die übrigen Bedingungen einer Ausnahme.',
  detailContinu:
    'Dauer {{duration}}, Grenze 4 h 30 min. Festgestellte Summe ohne Pausen und andere Aktivitäten. Eine mögliche Ausnahme nach Artikel 12 ist gesondert zu begründen.',
}
