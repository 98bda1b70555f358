export const settings = {
  title: 'Ustawienia',
  tabs: {
    general: 'Ogólne',
    rules: 'Przepisy',
    appearance: 'Wygląd',
    privacy: 'Prywatność',
  },
  language: 'Język interfejsu',
  system: {
    title: 'System (praca w tle)',
    desc: 'Ustal, jak Velmora działa w tle.',
    autostart: 'Uruchamiaj automatycznie',
    autostart_desc: 'Uruchamiaj program Velmora dyskretnie w tle przy starcie komputera.',
    open_on_card: 'Otwieraj po włożeniu karty',
    open_on_card_desc: 'Otwieraj program automatycznie po włożeniu karty do czytnika.',
  },
  timezone: 'Strefa czasowa kierowcy',
  timezone_desc: 'Karta zapisuje aktywności w czasie UTC. Ta strefa służy do przeliczenia ich na czas lokalny.',
  timezone_scope: 'Dotyczy następnych odczytów. Zapisane już dni nie są przeliczane.',
  calculations: {
    title: 'Obliczenia i przepisy',
    desc: 'Te ustawienia decydują, według jakich przepisów program szuka naruszeń.',
  },
  regime_transport: 'Przewóz osób',
  regime_transport_desc: 'Wybiera zestaw stosowanych przepisów krajowych. Dla przewozu rzeczy pozostaw wyłączone.',
  service_voyageurs: 'Najczęstszy rodzaj przewozu osób',
  services_voyageurs: {
    non_defini: 'Wybierz rodzaj przewozu',
    regulier: 'Regularny pozamiejski (linia > 50 km)',
    occasionnel: 'Okazjonalny',
    demande: 'Na żądanie',
  },
  service_save_error: 'Nie udało się zapisać wyboru. Spróbuj ponownie.',
  service_scope:
    'Profil kierowcy, stosowany od razu do wszystkich aktywności. Przeznaczony tylko dla jednolitej pracy poza miastem, podlegającej unijnym przepisom socjalnym; program nie uwzględnia jeszcze zmian rodzaju pracy ani okresów mieszanych.',
  voyageurs_supported:
    'Program sprawdza: dzienny czas jazdy (9 h, do 10 h dwa razy w tygodniu), czas jazdy w tygodniu (56 h) i w dwóch kolejnych tygodniach (90 h), odpoczynek dzienny (11 h, skrócony do 9 h oraz 3 h + 9 h), termin odpoczynku tygodniowego (6 × 24 h, w przewozie okazjonalnym jako zdarzenie do sprawdzenia), rozkład odpoczynków w dwóch tygodniach wraz z odstępstwami do sprawdzenia, przerwy w jeździe (także podział przerwy w przewozie okazjonalnym od 22 maja 2024), przerwy w pracy, pracę w nocy powyżej 10 h, czas pracy powyżej 12 h oraz rozpiętość służby zależnie od rodzaju przewozu. W podwójnej obsadzie program sprawdza limity jazdy (dzienny, 56 h i 90 h), odpoczynek dzienny (9 h w ciągu 30 h, jeśli podwójna obsada jest potwierdzona) i rozpiętość służby.',
  voyageurs_unsupported:
    'Program nie sprawdza: limitu 4 h jazdy w nocy, spełnienia warunków odstępstwa międzynarodowego w ciągu czterech tygodni, rekompensat związanych z odstępstwami w przewozie międzynarodowym lub okazjonalnym, długich nieobecności obejmujących więcej niż dwa tygodnie, przejazdów promem i pociągiem, uzasadnienia odstępstwa 25 h w przewozie osób, spełnienia warunków odstępstwa 12 dni, limitów i zezwoleń na pracę od 10 do 12 h, zezwoleń na wydłużenie rozpiętości służby, czasu pracy i przerw w podwójnej obsadzie. Brak ostrzeżenia nie oznacza, że w tych sytuacjach wszystko jest zgodne z przepisami.',
  voyageurs_eu_limits:
    'Odstępstwa od odpoczynku w przewozie osób, odpoczynki na promie lub w pociągu oraz długie nieobecności trzeba sprawdzić indywidualnie.',
  voyageurs_inactive:
    'Przepisy o przewozie osób nie są sprawdzane: wybierz rodzaj przewozu w ustawieniach i upewnij się, że twoja praca podlega unijnym przepisom socjalnym.',
  rse_exemption: 'Zwolnienie z unijnych przepisów socjalnych (np. odbiór mleka)',
  rse_exemption_desc: 'Ukrywa naruszenia unijnych przepisów o jeździe i odpoczynku, jeśli ich nie podlegasz',
  pause6h_strict: 'Przerwa 30 min wymagana przed 6. godziną',
  pause6h_strict_desc:
    'Włączone: 30 min przerwy trzeba zebrać przed upływem 6 h służby. Wyłączone (domyślnie): 30 min można zebrać w dowolnym momencie służby o rozpiętości ≤ 9 h (liczą się tylko przerwy ≥ 15 min).',
  night_hours: {
    title: 'Godziny nocne',
    desc: 'Godziny uznawane za pracę w nocy przy obliczaniu wynagrodzenia i statystyk oraz na osi czasu.',
    debut: 'Początek nocy (np. 21)',
    fin: 'Koniec nocy (np. 6)',
  },
  theme: 'Motyw',
  dark_mode: 'Tryb ciemny',
  vehicle_icon: {
    title: 'Ikona pojazdu',
    desc: 'Wybierz ikonę, która najlepiej pasuje do twojego pojazdu (widoczna obok numerów rejestracyjnych).',
    options: {
      truck: 'Ciężarówka',
      semi: 'Ciągnik z naczepą',
      bus: 'Autokar',
      van: 'Ciągnik siodłowy',
      car: 'Samochód',
    },
  },
  activity_colors: 'Kolory aktywności',
  colors_autosave: 'Kolory zapisują się automatycznie.',
  activities: {
    conduite: 'Jazda',
    repos: 'Odpoczynek',
    longRepos: 'Długi odpoczynek',
    longRepos_desc: 'w paski',
    disponibilite: 'Dyspozycyjność',
    autreTravail: 'Inna praca',
    travail: 'Inna praca',
  },
  preview_title: 'Podgląd na żywo',
  success_msg: 'Zapisano',
  reset: 'Przywróć domyślne',
  privacy: 'Prywatność',
  privacy_desc:
    'Za twoją zgodą Velmora wysyła identyfikator instalacji, numer karty z profilu kierowcy i liczniki użytkowania, w tym liczbę odczytów, przeanalizowanych dni i punktów XP. Do zliczania kart według krajów Velmora wysyła kraj wydania i cyfrowy skrót karty, dzięki któremu jest ona liczona tylko raz.',
  stats_share: 'Udostępniaj statystyki użytkowania',
  stats_share_desc: 'Weź udział w światowym rankingu XP i w statystyce kart według kraju wydania.',
}
