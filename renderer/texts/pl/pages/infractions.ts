export const infractions = {
  title: 'Kalendarz naruszeń',
  subtitle: 'Twoje naruszenia dzień po dniu',
  no_driver: 'Nie wybrano kierowcy',
  legend: {
    no_infraction: 'Brak naruszeń',
    suspect: 'Zdarzenia do sprawdzenia',
    minor: 'Drobne naruszenia',
    serious: 'Poważne naruszenia',
    very_serious: 'Bardzo poważne naruszenia',
    back_to_calendar: 'Wróć do kalendarza',
    no_results: 'Brak naruszeń tego rodzaju',
  },
  rest_shortfall: 'Brakuje',
  start_delay: 'Opóźnienie: {{duration}}',
  rest_start_deadline: 'Najpóźniejszy początek odpoczynku · {{time}}',
  notices: {
    badge: 'Zdarzenie do sprawdzenia',
    count_one: '{{count}} zdarzenie do sprawdzenia',
    count_few: '{{count}} zdarzenia do sprawdzenia',
    count_many: '{{count}} zdarzeń do sprawdzenia',
    count_other: '{{count}} zdarzenia do sprawdzenia',
    empty: 'Brak zdarzeń do sprawdzenia',
    context: 'Dlaczego warto sprawdzić',
  },
  prescription: {
    history: 'Historia',
    // After any number of days, one included: "days left" has no single form for all in Polish.
    days_left: 'z 56 dni do końca',
  },
  details: {
    title: 'Szczegóły dnia',
    day_prefix: 'Dzień',
    count_one: '{{count}} wykryte naruszenie',
    count_few: '{{count}} wykryte naruszenia',
    count_many: '{{count}} wykrytych naruszeń',
    count_other: '{{count}} wykrytego naruszenia',
    select_day: 'Wybierz dzień w kalendarzu',
    help_msg: 'Wybierz dzień, aby zobaczyć naruszenia i zdarzenia do sprawdzenia.',
    close: 'Zamknij',
    understood: 'Rozumiem te zasady',
  },
  items: {
    rule: 'Zasada',
    council: 'Wskazówka',
    rse: '(unijne przepisy socjalne)',
    labor_law: '(francuski kodeks pracy)',
    eu_working_time: '(czas pracy w UE)',
  },
  content: {
    supplement: {
      titre: 'Brak wpisu ręcznego',
      regle:
        'Karta była wyjęta, a za ten okres nie wpisano żadnej aktywności. Okres trwa od początku nieznanego czasu do udokumentowanego wznowienia pracy.',
      conseil:
        'Sprawdź ten okres w swoich zapisach i uzupełnij aktywności przy następnym włożeniu karty do tachografu.',
    },
    disponibilite_equipage_verification: {
      titre: 'Dyspozycyjność w podwójnej obsadzie: do sprawdzenia',
      regle:
        'Dyspozycyjność w podwójnej obsadzie nie dowodzi ani pracy, ani przerwy, ani odpoczynku. Liczniki osobno podają minimum jazdy i minimum innej pracy; przerwa, która tylko mogła mieć miejsce, nie oznacza, że przerwy zabrakło.',
      conseil:
        'Sprawdź, jak było naprawdę: czy pojazd jechał, czy trzeba było pomagać kierowcy, jakie przerwy rzeczywiście były. Francuski czas służby i europejska przerwa w jeździe mają osobne zasady. To zdarzenie wymaga sprawdzenia i nie jest stwierdzonym naruszeniem.',
    },
    carte_non_inseree: {
      titre: 'Podejrzane dane – karta niewłożona',
      regle:
        'Starsze zdarzenie: aktywność zapisano jako pracę, chociaż karta była wyjęta. Trzeba to sprawdzić w swoich zapisach.',
      conseil: 'Przy wkładaniu karty potwierdź swój odpoczynek.',
    },
    repos_45_9h: {
      titre: 'Za krótka przerwa (9 h pracy)',
      regle: 'Po 9 godzinach łącznej pracy (jazda i inna praca) trzeba mieć za sobą co najmniej 45 minut przerwy.',
      conseil: 'Jazda też jest pracą: zadbaj o 45 minut przerwy przed upływem 9 godzin łącznej aktywności.',
    },
    repos_30_6h: {
      titre: 'Za mało przerw (ponad 6 h pracy)',
      regle: 'Przy łącznej pracy trwającej od 6 h do 9 h trzeba zebrać co najmniej 30 minut przerwy.',
      conseil: 'Liczy się suma: dwie przerwy po 15 minut wystarczą.',
    },
    travail_consecutif: {
      titre: 'Zbyt długa praca bez przerwy',
      regle: 'Bez przerwy trwającej co najmniej 15 minut można pracować najwyżej 6 godzin z rzędu.',
      conseil: 'Liczy się ciągłość: jedna przerwa 15 minut zeruje licznik, nawet jeśli suma przerw pozostaje mała.',
    },
    travail_hebdomadaire_marchandises: {
      titre: 'Przekroczony tygodniowy czas służby',
      regle:
        'Francuski art. R3312-50 ogranicza czas służby w pojedynczym tygodniu: 56 h dla kierowców dalekobieżnych, 52 h dla innych pracowników w trasie, 48 h przy przesyłkach kurierskich i konwojowaniu gotówki, zależnie od wybranej kategorii.',
      conseil:
        'Podana suma to minimum: zapisana jazda i inna praca, bez dyspozycyjności i bez uzupełniania luk. Sprawdź kategorię i aktywności z tego tygodnia. Wydłużenie na podstawie francuskiego art. R3312-52 trzeba uzasadnić osobno. Pomarańczowy poziom to ostrzeżenie programu, a nie europejska klasyfikacja ani kara.',
    },
    conduite_continue: {
      titre: 'Przekroczony czas jazdy bez przerwy',
      regle:
        'Po 4 h 30 min jazdy obowiązuje niepodzielona przerwa 45 minut. Można ją zastąpić przerwą 15 minut, a po niej 30 minut; w okazjonalnym przewozie osób od 22 maja 2024 także dwiema przerwami po co najmniej 15 minut, łącznie co najmniej 45 minut.',
      conseil:
        'Zatrzymaj się przed upływem 4 h 30 min. Waga naruszenia zależy od osiągniętego czasu: poniżej 5 h, od 5 h do poniżej 6 h, 6 h i więcej. Gdy jedziesz w pojedynkę, ani inna praca, ani dyspozycyjność nie zastępują przerwy.',
    },
    travail_nuit: {
      titre: 'Przekroczony limit pracy w nocy',
      regle: 'Jeśli okres pracy obejmuje pracę między 00:00 a 05:00, dzienna praca nie może przekroczyć 10 godzin.',
      conseil: 'Wejście w godziny nocne skraca dzień pracy: zaplanuj wcześniejszy powrót do bazy.',
    },
    conduite_journaliere: {
      titre: 'Przekroczony dzienny czas jazdy',
      regle:
        'Dzienny czas jazdy nie może przekraczać 9 godzin; najwyżej dwa razy w tygodniu można go wydłużyć do 10 godzin.',
      conseil: 'Licz swoje dwa dni po 10 godzin: gdy już je wykorzystasz, kończ jazdę po 9 godzinach.',
    },
    conduite_hebdomadaire: {
      titre: 'Przekroczony tygodniowy czas jazdy',
      regle:
        'Czas jazdy jest ograniczony do 56 h w tygodniu, od poniedziałku 00:00 do niedzieli 24:00 (rozporządzenie (WE) nr 561/2006, art. 4 i art. 6 ust. 2). Ani odpoczynek, ani zmiana pojazdu nie zerują tej sumy.',
      conseil:
        'Zaplanuj czas jazdy na cały tydzień. Odstępstwo z art. 12 trzeba uzasadnić osobno; nie wynika ono z karty.',
    },
    conduite_deux_semaines: {
      titre: 'Przekroczony czas jazdy w dwóch tygodniach',
      regle:
        'Najwyżej 90 h jazdy w dwóch kolejnych tygodniach kalendarzowych (art. 6 ust. 3). Sprawdzana jest każda para: tygodnie 1 i 2, potem 2 i 3.',
      conseil:
        'Po tygodniu z 56 h na następny zostaje najwyżej 34 h. Wyjątkowy powrót do domu z art. 12 nie podnosi limitu 90 h. Przy niepełnej historii brak ostrzeżenia niczego nie potwierdza.',
    },
    repos_analyse_incomplete: {
      titre: 'Niepełna analiza odpoczynków',
      regle:
        'Niektórych okresów nie można sprawdzić: danych brakuje lub są sprzeczne, obsada się zmieniała albo nie da się sprawdzić przejazdu promem lub pociągiem.',
      conseil:
        'Nie jest to naruszenie, a punktacja się nie zmienia. Brak ostrzeżenia niczego nie mówi o pominiętych okresach. Dawne, niespójne eksporty mogą wymagać nowego odczytu lub ponownego importu ze źródła.',
    },
    repos_derogation_voyageurs: {
      titre: 'Odpoczynek w przewozie osób: odstępstwo do sprawdzenia',
      regle:
        'Art. 8 ust. 2a pozwala pod pewnymi warunkami na termin 25 h w przewozie okazjonalnym z najwyżej 7 h jazdy, podczas podróży trwającej co najmniej 6 dni (jeden raz) lub 8 dni (dwa razy).',
      conseil:
        'Karta nie dowodzi ani podróży, ani tego, ile razy skorzystano z odstępstwa. To zdarzenie wymaga dokumentów i nie jest stwierdzonym naruszeniem.',
    },
    repos_hebdomadaire_delai: {
      titre: 'Zbyt późny odpoczynek tygodniowy',
      regle:
        'Następny odpoczynek tygodniowy zaczyna się najpóźniej po sześciu okresach 24 h od końca poprzedniego (art. 8 ust. 6). Regularny odpoczynek trwa co najmniej 45 h, skrócony co najmniej 24 godziny bez przerwy.',
      conseil:
        'Opóźnienie liczy się w rzeczywistych godzinach, także przy zmianie czasu. Jeśli następny odpoczynek nie jest znany, podana wartość to zaobserwowane minimum. Luki w danych przerywają sprawdzanie. Rozkład na dwa tygodnie i rekompensaty są sprawdzane osobno; odstępstwa z art. 12 trzeba jeszcze uzasadnić.',
    },
    repos_hebdomadaire_derogation: {
      titre: 'Odpoczynek tygodniowy w przewozie osób: odstępstwo do sprawdzenia',
      regle:
        'Art. 8 ust. 6a pozwala w przewozie okazjonalnym odłożyć odpoczynek tygodniowy najdalej do upływu dwunastu okresów 24 h po regularnym odpoczynku tygodniowym. To zdarzenie oznacza, że zwykłe sześć okresów zostało przekroczonych.',
      conseil:
        'Sprawdź podróż, odpoczynki przed nią i po niej, warunki jazdy w nocy oraz dokumenty. Velmora nie potwierdza żadnego odstępstwa. To zdarzenie nie obniża punktacji i nie jest stwierdzonym naruszeniem.',
    },
    compensation_repos: {
      titre: 'Nieodebrana rekompensata za skrócony odpoczynek',
      regle:
        'Ogólna zasada: rekompensatę odbiera się w jednym bloku przed końcem trzeciego następnego tygodnia, łącznie z innym odpoczynkiem trwającym co najmniej 9 h (art. 8 ust. 6b i art. 8 ust. 7). Odstępstwa sprawdza się osobno.',
      conseil:
        'Termin minął, historia jest nieprzerwana i nie znaleziono wystarczającego bloku, nawet połączonego z odpoczynkiem trwającym tylko 9 h.',
    },
    repos_deux_semaines_normal: {
      titre: 'Brak regularnego odpoczynku tygodniowego',
      regle:
        'W dwóch kolejnych tygodniach kalendarzowych potrzebne są co najmniej dwa odpoczynki tygodniowe, w tym jeden regularny trwający 45 h (art. 8 ust. 6). Odpoczynek na przełomie tygodni liczy się do jednego z nich, tak samo w następnych parach.',
      conseil:
        'Znaleziono skrócone odpoczynki, ale żadnego wystarczającego regularnego. Podana waga naruszenia uwzględnia najdłuższy skrócony odpoczynek, czyli minimum, które można wykazać. Sąsiednie pary z tym samym brakiem są połączone. Rekompensaty są sprawdzane osobno, a odstępstwa trzeba jeszcze sprawdzić.',
    },
    repos_deux_semaines_verification: {
      titre: 'Rozkład odpoczynków do sprawdzenia',
      regle:
        'Nie da się ustalić zwykłego układu odpoczynków w dwóch tygodniach: jest ich za mało, brakuje regularnego albo nie można ich przypisać do tygodni. Szczegóły podają tygodnie i powód.',
      conseil:
        'W przewozie rzeczy sprawdź odstępstwo międzynarodowe: kraje obu skróconych odpoczynków, kraj zamieszkania i kraj siedziby firmy, cztery odpoczynki, w tym dwa regularne, w ciągu czterech tygodni. W okazjonalnym przewozie osób sprawdź podróż i art. 8 ust. 6a. Kraje i dokumenty nie wynikają z karty. To zdarzenie nie obniża punktacji i nie potwierdza żadnego odstępstwa.',
    },
    repos_journalier: {
      titre: 'Za krótki odpoczynek dzienny',
      regle:
        'Regularny odpoczynek dzienny trwa 11 h albo 3 h, a potem nieprzerwanie 9 h, w tej kolejności, w ciągu 24 h od końca poprzedniego odpoczynku. Można go skrócić do 9 h najwyżej trzy razy między dwoma odpoczynkami tygodniowymi. Przy potwierdzonej podwójnej obsadzie wynosi 9 h w ciągu 30 h.',
      conseil:
        'Jeśli poprzedni odpoczynek kończy się o 06:00, wymagany odpoczynek musi się zakończyć przed 06:00 następnego dnia: samo rozpoczęcie go wcześniej nie wystarczy. Luki, sprzeczne godziny i zmienna obsada nie pozwalają wyciągnąć wniosków. Prom, pociąg i odstępstwa z art. 12 sprawdza się osobno.',
    },
    debut_repos_journalier_tardif: {
      titre: 'Zbyt późny początek odpoczynku dziennego',
      regle:
        'Odpoczynek dzienny zaczął się po najpóźniejszej godzinie przyjętej w analizie. Opóźnienie to czas od tej godziny do początku odpoczynku.',
      conseil: 'Porównaj tę godzinę z początkiem odpoczynku w swoich zapisach.',
    },
    amplitude_voyageurs: {
      titre: 'Przekroczona rozpiętość służby w przewozie osób',
      regle:
        'Zwykła rozpiętość służby: 12 h w przewozie na żądanie, 13 h w regularnym, 14 h w okazjonalnym, 18 h w podwójnej obsadzie. Niektóre wydłużenia do 14 h wymagają przerw i najwyżej 9 h pracy (francuskie art. R3312-9 do R3312-11 i R3312-28).',
      conseil:
        'Program nie sprawdza zezwoleń administracyjnych ani surowszych układów zbiorowych. Przerwy przed służbą i po niej nie wliczają się do jej rozpiętości.',
    },
    travail_voyageurs: {
      titre: 'Ponad 12 h pracy w przewozie osób',
      regle:
        'Zwykły limit to 10 h, a pod pewnymi warunkami można go wydłużyć do 12 h (francuski art. D3312-6). Program zgłasza tylko pracę powyżej 12 h.',
      conseil:
        'Program nie sprawdza liczby wydłużeń, układów zbiorowych ani wyjątkowych okoliczności. Między 10 h a 12 h brak ostrzeżenia nie oznacza, że wydłużenie jest dozwolone.',
    },
    amplitude: {
      titre: 'Przekroczona maksymalna rozpiętość służby',
      regle:
        'Rozpiętość służby (od jej początku do końca) nie może przekraczać 15 h, aby na 24 h zostało co najmniej 9 h odpoczynku.',
      conseil: 'Uważaj na długie oczekiwanie: dzień rozpoczęty o 05:00 kończy się najpóźniej o 20:00.',
    },
    default: {
      titre: 'Zdarzenie do sprawdzenia',
      regle: 'Zanim uznasz to zdarzenie za naruszenie, trzeba je sprawdzić.',
      conseil: 'Sprawdź dane z tego okresu i poproś o radę, jeśli zdarzenie pozostaje niejasne.',
    },
  },
}
