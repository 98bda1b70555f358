import { urlSiteVelmora } from '../../langues'

const boutique = urlSiteVelmora('pl', '/boutique').replace('https://', '')

export const help = {
  title: 'Centrum pomocy',
  subtitle: 'Odpowiedzi na pytania o program Velmora.',
  search_placeholder: 'Szukaj pytania…',
  all_categories: 'Wszystkie kategorie',
  no_results: 'Żadna odpowiedź nie pasuje do wyszukiwania.',
  questions_count_one: '{{count}} pytanie',
  questions_count_few: '{{count}} pytania',
  questions_count_many: '{{count}} pytań',
  questions_count_other: '{{count}} pytania',
  still_stuck: {
    title: 'Nadal masz problem?',
    description:
      'Jeśli żadna odpowiedź nie pomogła, skontaktuj się z pomocą techniczną. Pamiętaj o zasadach podanych na stronie kontaktu.',
    cta: 'Napisz do pomocy technicznej',
  },
  categories: {
    reader: {
      label: 'Czytnik kart',
      questions: [
        {
          q: 'Jaki czytnik kart wybrać?',
          a: `Wystarczy zwykły czytnik kart chipowych USB: szukaj na opakowaniu napisu „PC/SC” lub „CCID”. Nie musi być przeznaczony do tachografów. Odpowiednie czytniki są w naszym sklepie: ${boutique}`,
        },
        {
          q: 'Czytnik nie został wykryty. Co zrobić?',
          a: 'Odłącz go i podłącz bezpośrednio do komputera, bez przedłużacza i rozgałęźnika USB. Strona „Odczytaj kartę” pokaże go po kilku sekundach; nie trzeba ponownie uruchamiać Velmory. Jeśli nadal go nie widać, uruchom ponownie komputer; w systemie Linux wystarczy wpisać w terminalu: sudo systemctl restart pcscd',
        },
        {
          q: 'Czytnik jest podłączony, ale Velmora prosi o włożenie karty. Dlaczego?',
          a: 'Karta nie jest włożona do końca albo jest odwrócona. Wsuń ją do oporu, chipem do przodu. Jeśli Velmora pisze, że karta nie odpowiada, odwróć ją.',
        },
        {
          q: 'Czy Velmora działa na Macu i w Linuksie?',
          a: 'W Linuksie tak, podobnie jak w systemach Windows 10 i 11. Na Macu jeszcze nie.',
        },
        {
          q: 'Mam kilka czytników. Który jest używany?',
          a: 'Velmora wybiera ten, w którym jest karta. Jeśli karty są w kilku, wybierz na stronie „Odczytaj kartę” przycisk „Rozłącz”, potem właściwy czytnik na liście i „Połącz”.',
        },
      ],
    },
    reading: {
      label: 'Odczyt karty',
      questions: [
        {
          q: 'Ile trwa odczyt?',
          a: 'Od pół minuty do kilku minut, zależnie od karty i czytnika. Nie wyjmuj karty, dopóki nie zobaczysz napisu „Odczyt zakończony”. W tym czasie można otworzyć inną stronę.',
        },
        {
          q: 'Jak daleko wstecz sięga pamięć karty?',
          a: 'Karta przechowuje co najmniej 28 dni, najnowsze karty 56 dni. Potem usuwa najstarsze dni. Velmora zachowuje wszystko, co odczytała: odczytuj kartę przynajmniej co cztery tygodnie, a w historii nie będzie luk.',
        },
        {
          q: 'Podczas odczytu pojawił się błąd. Czy dane przepadły?',
          a: 'Nie. Niepełny odczyt nie jest zapisywany, a historia pozostaje taka, jaka była. Wyjmij kartę, włóż ją ponownie i jeszcze raz wybierz „Odczytaj kartę”. „Konsola odczytu” na tej samej stronie pokazuje, w którym miejscu odczyt się zatrzymał.',
        },
        {
          q: 'Karta jest odczytana, ale tachograf nadal przypomina o jej pobraniu. Czy to normalne?',
          a: 'Tak. Velmora niczego nie zapisuje na karcie, nawet daty odczytu, więc przypomnienie tachografu się nie zmienia. Zniknie, gdy firma pobierze dane z karty własnym urządzeniem.',
        },
        {
          q: 'Jak zaimportować plik C1B lub DDD?',
          a: 'Na stronie „Odczytaj kartę” wybierz „Wybierz plik C1B”. Plik .ddd też jest dobry. Jego dni zostaną dodane do tych, które Velmora już zna.',
        },
        {
          q: 'Czy Velmora może zmienić moją kartę?',
          a: 'Nie. Velmora tylko odczytuje kartę. Poprawki, notatki i noclegi są zapisywane na komputerze, nigdy na karcie.',
        },
      ],
    },
    data: {
      label: 'Dane i aktywności',
      questions: [
        {
          q: 'Brakuje aktywności albo są błędne. Co zrobić?',
          a: 'Najpierw odczytaj kartę: ostatnie dni pojawiają się dopiero po odczycie. Jeśli godziny są przesunięte, sprawdź w ustawieniach „Strefę czasową kierowcy”. To, czego tachograf nie zapisał, widać jako „Nieznane”: można to uzupełnić samodzielnie.',
        },
        {
          q: 'Jak poprawić aktywność?',
          a: 'Na pulpicie kliknij aktywność prawym przyciskiem i wybierz „Edytuj aktywność”. Zapis z karty zostaje zachowany: „Cofnij zmianę aktywności” go przywraca. Naruszenia są zawsze obliczane z danych karty.',
        },
        {
          q: 'Jak dodać aktywność, której nie ma na karcie?',
          a: 'Na pulpicie kliknij prawym przyciskiem nazwę dnia i wybierz „Dodaj aktywność ręcznie”. Zastąpi ona to, co karta zapisała w tych godzinach.',
        },
        {
          q: 'Jak napisać notatkę do dnia?',
          a: 'Kliknij dzień na pulpicie prawym przyciskiem i wybierz „Dodaj / edytuj notatkę”. Notatki z danego okresu widać pod dniami.',
        },
        {
          q: 'Jak zaznaczyć nocleg poza domem?',
          a: 'Kliknij dzień prawym przyciskiem i wybierz „Oznacz nocleg poza bazą”. Obok daty pojawi się księżyc, a ryczałt zostanie dodany do diet.',
        },
        {
          q: 'Jak wpisać urlop i szkolenia?',
          a: 'Na stronie „Wynagrodzenie”, w części „Urlopy i szkolenia”, wybierz „Zarządzaj”, a potem „Dodaj”. Te dni widać też na pulpicie.',
        },
        {
          q: 'Moja służba trwa po północy. Czy liczy się podwójnie?',
          a: 'Nie. Widok „Dzień” dzieli służbę o północy i każdy dzień liczy swoją część. Widok „Służba” pokazuje ją w całości, od początku do końca, i liczy w dniu, w którym się kończy.',
        },
      ],
    },
    infractions: {
      label: 'Naruszenia',
      questions: [
        {
          q: 'Jak wykrywane są naruszenia?',
          a: 'Po każdym odczycie Velmora porównuje historię z rozporządzeniem (WE) nr 561/2006, a przy karcie wydanej we Francji także z francuskimi przepisami o czasie pracy. Zakładka „Przepisy” w ustawieniach określa, które przepisy Cię dotyczą.',
        },
        {
          q: 'Co oznaczają kolory?',
          a: 'Pokazują, jak poważne jest naruszenie: żółty oznacza drobne, pomarańczowy poważne, czerwony bardzo poważne. Szary to zdarzenie do sprawdzenia: dane nie wystarczają, by stwierdzić naruszenie.',
        },
        {
          q: 'Co znaczy „12 z 56 dni do końca”?',
          a: 'Podczas kontroli drogowej można zażądać danych z bieżącego dnia i z 56 poprzednich dni. Velmora liczy dni, przez które naruszenie można jeszcze w ten sposób zobaczyć.',
        },
        {
          q: 'Czy naruszenie z napisem „Historia” jest usunięte?',
          a: 'Nie. Jest tylko starsze niż 56 dni sprawdzane podczas kontroli drogowej. Można je jeszcze stwierdzić inaczej, na przykład podczas kontroli w firmie.',
        },
        {
          q: 'Czy wyniki mają moc prawną?',
          a: 'Nie. Velmora pomaga zrozumieć Twoje dni. Liczą się tylko dane tachografu i ocena kontrolujących, a niektórych odstępstw nie da się rozpoznać z karty.',
        },
        {
          q: 'Nie obowiązują mnie unijne przepisy socjalne. Co zrobić?',
          a: 'Jeśli Twój transport jest zwolniony z europejskich przepisów o czasie jazdy i odpoczynku, włącz zwolnienie w zakładce „Przepisy” w ustawieniach: naruszenia tych przepisów nie będą już pokazywane.',
        },
        {
          q: 'Dlaczego naruszenie jest w dniu, w którym nie było jazdy?',
          a: 'Niektóre przepisy dotyczą całego tygodnia albo pracy i odpoczynku, a nie jazdy. Naruszenie jest wpisane w dniu, w którym przekroczono limit lub termin, czasem na początku danych tygodni. Otwórz je, aby przeczytać wyjaśnienie.',
        },
        {
          q: 'Jak uniknąć następnego naruszenia?',
          a: 'Otwórz naruszenie: Velmora przypomina przepis i daje radę. Na dole pulpitu widać, ile było w tygodniu długich dni jazdy i skróconych odpoczynków. Strona „Naruszenia” pokazuje odpoczynek, który trzeba jeszcze zrekompensować.',
        },
      ],
    },
    stats: {
      label: 'Statystyki i XP',
      questions: [
        {
          q: 'Co to jest Velmo-Score?',
          a: 'Pokazuje przebytą drogę: każdy kilometr, każda godzina i każdy dzień bez naruszeń dają punkty doświadczenia, XP, a XP podnoszą poziom. Wynik nie ma wpływu na prawo jazdy ani na pracę.',
        },
        {
          q: 'Jak zdobywać XP?',
          a: 'Kilometr daje 1 XP, godzina jazdy lub pracy 20, godzina w nocy dodatkowe 20, nocleg poza domem 50, dzień bez naruszeń 100, a nowy pojazd 100. Szczegóły są na dole strony „Statystyki”.',
        },
        {
          q: 'Jak działa ranking?',
          a: 'Porównuje Twoje XP z XP innych kierowców, którzy udostępniają statystyki. Strona „Statystyki” pokazuje, w jakiej części kierowców jesteś. Nikt nie widzi tam Twojego nazwiska.',
        },
        {
          q: 'Dlaczego nie mam miejsca w rankingu?',
          a: 'Włącz „Udostępniaj statystyki użytkowania” w zakładce „Prywatność” w ustawieniach, a potem odczytaj kartę przy połączeniu z internetem. Miejsce pojawi się na stronie „Statystyki”.',
        },
        {
          q: 'Jak przestać udostępniać statystyki?',
          a: 'Wyłącz „Udostępniaj statystyki użytkowania” w zakładce „Prywatność” w ustawieniach. Statystyki pozostaną na komputerze, a ranking nie będzie już widoczny.',
        },
      ],
    },
    salary: {
      label: 'Wynagrodzenie',
      questions: [
        {
          q: 'Gdzie wpisać stawkę godzinową i godziny podstawowe?',
          a: 'Na stronie „Wynagrodzenie”, w części „Wynagrodzenie podstawowe”. Te liczby są na odcinku wypłaty. Potem wybierz „Zapisz”.',
        },
        {
          q: 'Jak liczone są godziny z dodatkiem 25 % i 50 %?',
          a: 'Godziny ponad godziny podstawowe i ekwiwalentne mają dodatek 25 % (lub ustawiony dla godzin ekwiwalentnych), a godziny powyżej progu nadgodzin +50 % dodatek 50 %. Oba progi ustawia się na stronie „Wynagrodzenie”.',
        },
        {
          q: 'Dlaczego kwota różni się od odcinka wypłaty?',
          a: 'To szacunek. Kwota netto jest liczona ze średnią stawką 21,5 %, a Velmora nie zna układu zbiorowego, zaliczek ani zaokrągleń pracodawcy. Najpierw sprawdź wpisane godziny podstawowe i dodatki.',
        },
        {
          q: 'Do czego służą profile ustawień?',
          a: 'Do przechowywania kilku zestawów ustawień, na przykład osobno dla każdego pracodawcy. Nadaj profilowi nazwę i zapisz go; „Zastosuj” przywraca go później.',
        },
        {
          q: 'Jak liczone są noc, niedziela i posiłki?',
          a: 'Noc zależy od „Godzin nocnych” w ustawieniach. Dodatek za niedzielę zależy od liczby godzin pracy tego dnia: mniej niż trzy lub więcej. Posiłki i noclegi pochodzą ze strony „Diety”, gdzie można je poprawić.',
        },
      ],
    },
    drivers: {
      label: 'Zarządzanie kierowcami',
      questions: [
        {
          q: 'Jak zmienić kierowcę?',
          a: 'Wybierz „Kierowca” u góry okna, a potem nazwisko. Po odczytaniu innej karty Velmora sama przechodzi do jej kierowcy.',
        },
        {
          q: 'Jak usunąć kierowcę?',
          a: 'Wybierz „Kierowca” u góry okna, wskaż nazwisko i wybierz kosz. Cała historia zostanie trwale usunięta z tego komputera. To, co jest na serwerze, tam zostanie. Zanim oddasz komputer komuś innemu, wyloguj się też ze swojego konta na stronie „Logowanie i konto”.',
        },
        {
          q: 'Czy dane kierowców są oddzielone?',
          a: 'Tak. Każdy kierowca ma własną historię, poprawki, notatki, diety i ustawienia. Kto jednak korzysta z Twojej sesji na tym komputerze, może zobaczyć wszystkich kierowców.',
        },
      ],
    },
    pro: {
      label: 'Konto i synchronizacja',
      questions: [
        {
          q: 'Gdzie zarządzać kontem?',
          a: 'Wybierz „Logowanie i konto” u góry okna. Można tam założyć konto, zalogować się, włączyć synchronizację i zapisać klucz odzyskiwania. Konto nie jest obowiązkowe: bez niego wszystko zostaje na komputerze. Na konto trafiają dane wszystkich kierowców z tego komputera.',
        },
        {
          q: 'Skąd wiadomo, że dane są zsynchronizowane?',
          a: 'Na stronie „Logowanie i konto” otwórz „Pokaż szczegóły danych”: dla każdego kierowcy widać ostatnią aktywność na tym komputerze i w chmurze. „Synchronizuj teraz” od razu rozpoczyna wymianę.',
        },
      ],
    },
    app: {
      label: 'Program i ustawienia',
      questions: [
        {
          q: 'Jak zaktualizować Velmorę?',
          a: 'Velmora szuka nowych wersji i informuje o nich. Wybierz wtedy „Zainstaluj aktualizację” u góry okna. Historia i ustawienia zostają zachowane.',
        },
        {
          q: 'Okno jest zamknięte, ale Velmora nadal działa. Jak ją zakończyć?',
          a: 'Velmora zostaje w tle, aby otworzyć się po włożeniu karty. Aby ją zakończyć, kliknij prawym przyciskiem jej ikonę na panelu pulpitu i wybierz „Zakończ”. W systemie Windows ikona znajduje się obok zegara, często pod strzałką „^”.',
        },
        {
          q: 'Jak uruchamiać Velmorę razem z komputerem?',
          a: 'W zakładce „Ogólne” w ustawieniach włącz „Uruchamiaj automatycznie”. W tym samym miejscu można to wyłączyć.',
        },
        {
          q: 'Jak zmienić motyw?',
          a: 'W zakładce „Wygląd” w ustawieniach włącz lub wyłącz „Tryb ciemny”.',
        },
        {
          q: 'Jak zmienić język?',
          a: 'W zakładce „Ogólne” w ustawieniach wybierz język. Strony zmienią się od razu.',
        },
        {
          q: 'Jak zmienić kolory aktywności?',
          a: 'W zakładce „Wygląd” w ustawieniach wybierz kolor dla każdej aktywności. Podgląd pokazuje wynik, a „Przywróć domyślne” przywraca pierwotne kolory.',
        },
      ],
    },
    privacy: {
      label: 'Prywatność i dane',
      questions: [
        {
          q: 'Gdzie są moje dane?',
          a: 'Na komputerze: w systemie Windows w folderze %APPDATA%\\Velmora, w systemie Linux w folderze .config/Velmora w Twoim folderze domowym. Inni użytkownicy komputera nie mogą go otworzyć. Skopiuj z niego folder „exports”, aby mieć kopię zapasową.',
        },
        {
          q: 'Co Velmora wysyła przez internet?',
          a: 'Przy każdym uruchomieniu: numer instalacji, system i wersję programu. Za Twoją zgodą: statystyki użytkowania i numer karty, do rankingu. Po włączeniu synchronizacji: historię, zaszyfrowaną na komputerze przed wysłaniem. To, co piszesz do pomocy technicznej, jest wysyłane bez zmian. Strona „Mapa” pobiera obrazy mapy pokazywanych miejsc z zewnętrznej usługi (Esri).',
        },
        {
          q: 'Jak usunąć konto i dane?',
          a: 'Poproś pomoc techniczną o usunięcie konta, na stronie „Pomoc techniczna”. Dane na tym komputerze usuwa się osobno dla każdego kierowcy: wybierz „Kierowca” u góry okna, a potem kosz.',
        },
        {
          q: 'Czy Velmora to program urzędowy?',
          a: 'Nie. Velmora jest programem niezależnym: nie należy do żadnego urzędu ani producenta tachografów. Nie zastępuje pobierania danych z karty przez firmę ani porady prawnika.',
        },
      ],
    },
  },
}
