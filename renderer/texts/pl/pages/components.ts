export const components = {
  manual_activity: {
    title: 'Dodaj aktywność ręcznie',
    desc: 'Wpisz ręcznie aktywność z dnia {{date}}. Przydaje się to po jeździe samochodem bez tachografu lub gdy karta nie była włożona.',
    type: 'Rodzaj',
    start: 'Początek',
    end: 'Koniec',
    save: 'Dodaj',
  },
  activity_override: {
    title: 'Edytuj aktywność',
    desc: 'Wybierz nowy rodzaj tej aktywności. Zmiana pozostanie także po nowym odczycie karty.',
    new_type: 'Aktywność',
    save: 'Zapisz',
    delete: 'Cofnij zmianę',
  },
  activity_types: {
    conduite: 'Jazda',
    travail: 'Inna praca',
    repos: 'Odpoczynek',
    disponibilite: 'Dyspozycyjność',
  },
}
