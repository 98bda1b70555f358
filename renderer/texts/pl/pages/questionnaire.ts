export const questionnaire = {
  welcome_title: 'Witaj w programie Velmora!',
  welcome_subtitle: 'Pomóż nam ulepszać program i odpowiedz na kilka pytań',
  source: {
    title: '📍 Skąd wiesz o programie Velmora?',
    placeholder: 'Wybierz odpowiedź',
    options: {
      search: 'Wyszukiwarka (Google, Bing…)',
      referral: 'Polecenie kolegi lub znajomego',
      forum: 'Forum dla kierowców',
      social: 'Media społecznościowe (Facebook, Instagram…)',
      discord: 'Discord',
      other: 'Inne',
    },
  },
  profile: {
    title: '👤 Czym się zajmujesz?',
    placeholder: 'Wybierz swój profil',
    options: {
      international: 'Kierowca w transporcie międzynarodowym',
      regional: 'Kierowca w transporcie regionalnym lub krajowym',
      urban: 'Kierowca w transporcie miejskim',
      manager: 'Szef firmy transportowej',
      instructor: 'Instruktor lub wykładowca',
      other: 'Inne',
    },
  },
  stats: {
    title: '📊 Statystyki użytkowania',
    question: 'Czy zgadzasz się udostępniać zespołowi Velmora swoje statystyki użytkowania?',
    help_intro: 'Te dane pomagają nam:',
    help_1: 'zrozumieć, jak ulepszyć program',
    help_2: 'wybrać najważniejsze nowe funkcje',
    help_3: 'policzyć karty według kraju wydania',
    privacy:
      'Statystyki obejmują identyfikator instalacji, numer karty z profilu kierowcy oraz liczbę odczytów, przeanalizowanych dni i punktów XP. Do zliczania kart według krajów Velmora wysyła kraj wydania i cyfrowy skrót karty.',
    accept: 'Tak, zgadzam się',
    decline: 'Nie, dziękuję',
  },
  submit: 'Zatwierdź i przejdź dalej',
  submitting: 'Wysyłanie…',
  settings_hint: 'Możesz to później zmienić na stronie Ustawienia',
  error: {
    select_source: 'Wybierz, skąd wiesz o programie Velmora.',
    select_profile: 'Wybierz swój profil.',
    send_failed:
      'Nie udało się wysłać danych (brak połączenia z internetem?). Możesz normalnie korzystać z programu Velmora.',
    unknown: 'Wystąpił błąd. Możesz dalej korzystać z programu Velmora.',
  },
}
