export const compensations = {
  title: 'Rekompensaty za skrócone odpoczynki',
  intro:
    'Tu widać, które skrócone odpoczynki trzeba zrekompensować. Rekompensata oczekująca lub do sprawdzenia nie obniża punktacji.',
  refresh: 'Odśwież rekompensaty',
  loading: 'Analiza rekompensat…',
  error:
    'Nie udało się wczytać rekompensat. Spróbuj ponownie przyciskiem Odśwież; pusta lista nie oznacza, że wszystko jest w porządku.',
  exempt: 'Rekompensaty nie są śledzone, bo ten profil jest zwolniony z unijnych przepisów socjalnych.',
  serviceRequired: 'Aby śledzić rekompensaty, wybierz w ustawieniach rodzaj przewozu osób.',
  settings: 'Otwórz ustawienia',
  observed: 'Dane do {{date}} · {{zone}}',
  partial:
    'Niektóre okresy są niepełne lub sprzeczne. Brak ostrzeżenia nie potwierdza, że w tych okresach wszystko jest w porządku.',
  empty: 'Nie znaleziono rekompensat w okresach, które można przeanalizować.',
  more: 'Pokaż pozostałe wiersze ({{count}})',
  less: 'Zwiń listę',
  foundGroup: 'Znalezione rekompensaty – zastrzeżenia do sprawdzenia ({{count}})',
  coveredGroup: 'Zrekompensowane odpoczynki ({{count}})',
  regulatoryReview: 'Rekompensata została znaleziona; jej zgodność z przepisami trzeba jeszcze dokładnie sprawdzić.',
  reduced: 'odpoczynek skrócony do {{duration}}',
  found: 'Znaleziono rekompensatę',
  inconclusive: 'Nie można rozstrzygnąć',
  states: {
    couverte: 'Zrekompensowano',
    en_attente: 'Oczekuje',
    compensee: 'Zrekompensowano',
    depassee: 'Termin minął',
  },
  foundAmount: 'rekompensaty przed terminem',
  missingAmount: 'nie odebrano w terminie',
  coveredAmount: 'zrekompensowano',
  historicalAmount: 'sprawdzonego skrócenia',
  potential: 'być może do odebrania',
  toRecover: 'do odebrania',
  foundAt: 'Rekompensata znaleziona: {{date}}',
  pastDeadline: 'Termin minął:',
  neutralDeadline: 'Termin:',
  deadline: 'Odbierz przed',
  restRange: 'Odpoczynek od {{start}} do {{end}}.',
  calculation: '45 h − {{rest}} = {{debt}} do odebrania w jednym bloku, jeśli ten skrócony odpoczynek się liczy.',
  historicalCalculation:
    'Skrócenie sprawdzone dla tamtego okresu: 45 h − {{rest}} = {{debt}}. Nie jest to rekompensata do odebrania dzisiaj.',
  incompletePeriod:
    'Nieprzerwane dane, które można wykorzystać, obejmują okres od {{start}} do {{end}}. Nie pozwalają ustalić, do którego tygodnia należy ten odpoczynek. Rekompensaty są szukane tylko w tym okresie; przerwa w historii lub jej koniec nie dowodzi, że rekompensaty brakuje.',
  reasons: {
    obligation: 'Bez tego skróconego odpoczynku nie da się rozłożyć odpoczynków na tygodnie w badanym okresie.',
    affectation:
      'Odpoczynki można przypisać do tygodni na kilka sposobów albo możliwe są dodatkowe odpoczynki. Skrócenia i jego terminu nie da się ustalić jednoznacznie.',
    historique:
      'Historia jest za krótka lub ma przerwy i nie pozwala wyciągnąć wniosków. Sama data w przeszłości nie dowodzi, że rekompensaty brakuje.',
    derogation:
      'Przewóz okazjonalny lub kolejne skrócone odpoczynki wymagają sprawdzenia odstępstw i dokumentów, które je potwierdzają.',
    rattachement:
      'Rekompensatę można jeszcze połączyć z innym odpoczynkiem, ale nie da się tego potwierdzić bez przesunięcia innych odpoczynków lub ryzyka podwójnego liczenia.',
    absence:
      'Termin minął, historia jest nieprzerwana i nie znaleziono wystarczającej rekompensaty w jednym bloku, nawet połączonej z odpoczynkiem trwającym tylko 9 h.',
    limite: 'Możliwości jest zbyt wiele, aby wyciągnąć wniosek automatycznie. Nie oznacza to, że rekompensaty brakuje.',
  },
  reserves: {
    repos_reduits_successifs:
      'Skrócone odpoczynki tygodniowe następują po sobie. Program nie potwierdził, do których tygodni należą ani czy spełniono warunki ewentualnego odstępstwa. Nie oznacza to, że rekompensaty brakuje.',
    occasionnel: 'Program nie potwierdza automatycznie szczególnych warunków przewozu okazjonalnego.',
  },
  coveredExplanation:
    'Nie ma pewności, czy rekompensata jest wymagana, ale wystarczającą znaleziono przed wszystkimi możliwymi terminami i bez podwójnego liczenia. Program nie zgłasza żadnego braku.',
  support: 'Rekompensata połączona z odpoczynkiem od {{start}} do {{end}}.',
  reserved: 'Część odpoczynku zachowana na inne wymogi: {{duration}}.',
  proposed: 'Możliwa rekompensata od {{start}} do {{end}}.',
  credited: 'Znaleziona rekompensata od {{start}} do {{end}}.',
  rule: 'Ogólna zasada: rekompensatę odbiera się w jednym bloku przed końcem trzeciego następnego tygodnia, łącznie z innym odpoczynkiem trwającym co najmniej 9 h (art. 8 ust. 6b i art. 8 ust. 7 rozporządzenia (WE) nr 561/2006). Odstępstwa wymagają osobnego sprawdzenia.',
}
