export const components = {
  manual_activity: {
    title: 'Dodaj aktywność ręcznie',
    desc: 'Wpisz ręcznie aktywność z dnia {{date}}. Przydaje się to po jeździe samochodem bez tachografu lub gdy karta nie była włożona.',
    type: 'Rodzaj',
    start: 'Początek',
    end: 'Koniec',
    invalid_time: 'Wpisz godziny jak 08:30, od 00:00 do 24:00.',
    end_before_start: 'Aktywność musi skończyć się po jej rozpoczęciu, tego samego dnia.',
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
