/*
 * Gives the Polish words of the reports under the keys of the French list. LibellesExport takes
 * its keys from fr, so a key added there fails the type check here until it has a Polish text. The
 * expense categories come from the Polish texts folder, and they have to supply the names that the
 * French spread adds to fr. Nothing is computed: libellesExport in the neighbouring index hands
 * this list over when the language resolves to pl. The type sees keys and strings only, so
 * placeholders, limits and sense have to be compared with fr by hand.
 */
import { expenseCategories } from '../../texts/pl/expenseCategories'
import type { LibellesExport } from './fr'

/**
 * Placeholders in double braces keep the French names, but their order follows the Polish
 * sentence: detailCompensation has start before minutes, where French has minutes first. Units
 * stand in the text, so 30 for minutes reads "o 30 min". The limits of 9 h, 24 h, 45 h and 4 h 30
 * min are plain text as well and have to be changed in each language, while the weekly work
 * ceiling arrives through limit. Polish inflects its nouns: another word for expenses means
 * changing both "Diety" and "diet". travail and autreTravail share one text, so only the key tells
 * them apart.
 */
export const pl: LibellesExport = {
  // Titles, headers and footers
  activites: 'Aktywności',
  resume: 'Podsumowanie',
  exportResume: 'Podsumowanie',
  exportActivites: 'Zestawienie aktywności',
  sousTitreResume: 'Aktywności dzień po dniu',
  sousTitreActivites: 'Wszystkie aktywności w okresie',
  conducteur: 'Kierowca',
  periode: 'Okres',
  nombreLignes: 'Liczba wierszy',
  distanceTotale: 'Łączny dystans',
  nombreActivites: 'Liczba aktywności',
  rapport: 'Raport',
  jours: 'Dni',
  exporteLe: 'Data eksportu:',
  badge: 'Zarządzanie czasem jazdy',
  generePar: 'Wygenerowano w Velmora',
  pied: 'Dokument wygenerowany przez VELMORA – aplikację do odczytu kart kierowców',
  genere: 'Data utworzenia',
  carte: 'Karta',
  page: 'Strona',
  semaine: 'Tydzień',

  // Columns, activity words and totals
  date: 'Data',
  conduite: 'Jazda',
  travail: 'Inna praca',
  autreTravail: 'Inna praca',
  dispo: 'Dyspozycyjność',
  tempsService: 'Czas służby',
  amplitude: 'Rozpiętość służby',
  nuit: 'Noc',
  repos: 'Odpoczynek',
  distance: 'Dystans',
  debutDate: 'Data początku',
  debutHeure: 'Godzina początku',
  finDate: 'Data końca',
  finHeure: 'Godzina końca',
  type: 'Rodzaj',
  duree: 'Czas trwania',
  plaque: 'Numer rejestracyjny',
  remarques: 'Uwagi',
  sansActivite: 'Brak aktywności',
  total: 'ŁĄCZNIE',
  totalMois: 'SUMA MIESIĄCA',
  inconnu: 'Nieznane',
  autre: 'Inne',
  manuel: 'Wpis ręczny',
  courtRepos: 'Krótki odpoczynek',
  longRepos: 'Długi odpoczynek (≥9 h)',
  vehicule: 'Pojazd',

  // Duty periods, duty timeline and notes
  totalServicesFinis: 'Suma służb zakończonych w okresie',
  serviceHorsTotal: 'Poza sumą okresu',
  aucunServiceTermine: 'Tego dnia nie zakończyła się żadna służba',
  distanceCarte: 'Dystans z karty kierowcy',
  embauche: 'Początek służby',
  debauche: 'Koniec służby',
  noteAmplitudeServiceTermine: 'Suma miesiąca obejmuje rozpiętości służb, które kończą się w tym miesiącu.',
  noteAmplitudeJour:
    'Suma miesiąca obejmuje podane rozpiętości służb. Każda służba liczy się w dniu, w którym się zaczęła. Jeśli tego samego dnia zaczęło się kilka służb, liczy się tylko najdłuższa.',
  noteKm: 'Kilometry z dnia karty, podane raz dla każdej daty.',
  noteFrais: 'Diety w dniu, z którym je zapisano, podane raz dla każdej daty.',
  lendemain: 'następnego dnia',
  veille: 'poprzedniego dnia',
  jourSuivant: 'D+',
  timelineService: 'Oś czasu – służba',
  service: 'Służba',
  aucunService: 'Brak służby w tym okresie.',
  precedent: 'Początek przed tym okresem',
  intervalles: 'Brak wyświetlonej aktywności',
  periodeInvalide: 'Nieprawidłowy okres osi czasu.',
  vehiculeFeuille: 'Godziny pojazdu',

  // Expenses
  frais: 'Diety',
  fraisTitre: 'Diety i ryczałty',
  fraisAucun: 'Brak diet w tym okresie.',
  totalFrais: 'Suma diet',
  zone: 'Strefa',
  quantite: 'Liczba',
  tarif: 'Stawka',
  tarifUnitaire: 'Stawka jednostkowa',
  montant: 'Kwota',
  national: 'Kraj',
  international: 'Zagranica',
  ...expenseCategories,

  // Monthly infraction report
  rapportInfraction: 'Raport o naruszeniach',
  debutFin: 'Początek / koniec (czas lokalny)',
  evenementDetails: 'Zdarzenie / szczegóły',
  dureeCumul: 'Czas trwania / suma',
  gravite: 'Waga',
  suspecte: 'Do sprawdzenia',
  mineure: 'Drobne',
  serieuse: 'Poważne',
  tres_serieuse: 'Bardzo poważne',
  fuseau: 'Strefa czasowa',
  evaluee: 'Data analizy',
  infractions: 'Wykryte naruszenia',
  signalements: 'Zdarzenia do sprawdzenia',
  aucuneInfraction: 'W analizowanych danych z tego miesiąca nie wykryto żadnego naruszenia.',
  anomalies: 'Nieprawidłowości i zdarzenia do sprawdzenia',

  // Explanations of events
  detailCompensation:
    'Odpoczynek rozpoczęty {{start}} skrócono o {{minutes}} min. W nieprzerwanej historii nie ma rekompensaty w jednym bloku połączonej z odpoczynkiem trwającym co najmniej 9 h przed {{end}} ({{zone}}). Rozporządzenie (WE) nr 561/2006, art. 8 ust. 6b i art. 8 ust. 7. Dokumenty o wyjątkowych okolicznościach trzeba sprawdzić osobno.',
  detailTravailHebdo:
    'Zarejestrowane minimum {{work}}, limit {{limit}}, tydzień od {{start}} ({{zone}}). Do tego minimum liczą się tylko jazda i inna praca, bez dyspozycyjności. R3312-50. Wyjątkowe przedłużenia na podstawie R3312-52 wymagają osobnego uzasadnienia. Średnie z kilku miesięcy nie są sprawdzane.',
  detailHebdo:
    'Koniec poprzedniego odpoczynku {{start}}. Następny odpoczynek trwający co najmniej 24 h miał się zacząć najpóźniej {{end}} ({{zone}}). Stwierdzone opóźnienie {{delay}}.',
  detailHebdoException:
    'Przewóz okazjonalny. Pod pewnymi warunkami odpoczynek można odłożyć najdalej do upływu dwunastu okresów 24 h (art. 8 ust. 6a). Sprawdź podróż i dokumenty. Żadne odstępstwo nie jest potwierdzane automatycznie.',
  detailHebdoRegle: 'Art. 8 ust. 6: sześć pełnych okresów 24 h. Ewentualne odstępstwa z art. 12 wymagają uzasadnienia.',
  detailTardif:
    'Najpóźniejszy początek odpoczynku {{deadline}} ({{zone}}). Odpoczynek zaczął się {{start}}. Opóźnienie {{delay}}.',
  detailDeuxSemaines: 'Tygodnie od {{first}} do {{last}} ({{zone}}).',
  detailAffectation:
    'Każda para tygodni osobno może spełnić wymóg. Żaden wspólny podział odpoczynków nie spełnia go dla wszystkich par bez podwójnego liczenia.',
  detailNormal:
    'Brak regularnego odpoczynku trwającego 45 h w tych parach tygodni. Najdłuższy skrócony odpoczynek {{duration}}.',
  detailNombre:
    'Nie można potwierdzić dwóch odpoczynków tygodniowych, w tym co najmniej jednego regularnego. Trzeba sprawdzić, który odpoczynek uznać za niewystarczający.',
  detailTransportInternational:
    'Przewóz rzeczy. Zanim wyciągniesz wnioski, sprawdź, czy przewóz był międzynarodowy, w jakich krajach odbyły się odpoczynki i czy zachowano zasadę czterech tygodni (art. 8 ust. 6).',
  detailTransportOccasionnel: 'Okazjonalny przewóz osób. Sprawdź odstępstwo i dokumenty podróży (art. 8 ust. 6a).',
  detailLimiteDeuxSemaines:
    'Art. 8 ust. 6 i art. 8 ust. 9. Ta kontrola nie potwierdza rekompensat ani pozostałych warunków odstępstwa.',
  detailContinu:
    'Czas {{duration}}, limit 4 h 30 min. Stwierdzona suma bez przerw i innych czynności. Ewentualne odstępstwo z art. 12 wymaga osobnego uzasadnienia.',
}
