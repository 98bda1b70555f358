export const infractionReport = {
  noticeTitle: 'Poproś o sprawdzenie',
  noticeSubject: 'Prośba o sprawdzenie zdarzenia',
  title: 'Zgłoś błędnie wykryte naruszenie',
  report: 'Zgłoś błąd',
  warningTitle: 'Wykrywanie naruszeń jest wciąż rozwijane',
  foreignCardScope:
    'Dla tej karty, wydanej poza Francją, Velmora sprawdza europejskie przepisy o czasie jazdy, odpoczynku i przerwach w pracy, zgodnie z wybranym profilem.',
  warning:
    'Program nie sprawdza jeszcze wszystkich przepisów. Zależnie od rodzaju pracy i sytuacji może się pomylić lub coś pominąć. Jeśli wynik wydaje się nieprawidłowy, możesz to zgłosić; brak ostrzeżenia nie gwarantuje zgodności z przepisami.',
  privacy:
    'Wysyłając zgłoszenie, przekazujesz pomocy technicznej imię i nazwisko, wersję programu, nazwę systemu, zdarzenie, którego dotyczy zgłoszenie, numer karty, ustawienia przepisów oraz aktywności z podanego okresu wraz z godzinami i pojazdami. Załącznik możesz przejrzeć przed wysłaniem.',
  range: 'Od {{start}} do {{end}}, załączone aktywności: {{count}} ({{size}} KB).',
  current:
    'Wyciąg z najnowszej dostępnej historii: mogła się zmienić od czasu obliczenia tego wyniku. Brakujących dni program nie odtwarza.',
  preview: 'Pokaż wysyłane dane',
  comment: 'Wyjaśnij, co wydaje się nieprawidłowe (wymagane)',
  loading: 'Przygotowywanie wyciągu…',
  send: 'Wyślij do pomocy technicznej',
  sending: 'Wysyłanie…',
  sendError:
    'Nie potwierdzono wysłania. Zanim spróbujesz ponownie, zajrzyj do rozmowy z pomocą techniczną, aby nie wysłać zgłoszenia dwa razy.',
  tooLarge:
    'Załącznik przekracza 5 MB. Skontaktuj się z pomocą techniczną; żadna aktywność nie zostanie usunięta bez twojej wiedzy.',
  cancel: 'Anuluj',
  close: 'Zamknij',
  blocked:
    'W tej rozmowie zgłoszenie zostało już wysłane lub próbowano je wysłać. Pozostałe uwagi opisz pomocy technicznej w tej samej rozmowie, bez dołączania nowego zgłoszenia.',
  openSupport: 'Przejdź do pomocy technicznej',
  limit:
    'Do otwartej rozmowy można dołączyć tylko jedno zgłoszenie. Jeśli błędów jest kilka, wybierz jeden przykład, a pozostałe opisz pomocy technicznej.',
  greeting:
    'Zacznij od „Dzień dobry” lub „Dobry wieczór”, a potem opisz problem. Bez powitania nie można wysłać zgłoszenia.',
  placeholder: 'Dzień dobry, uważam, że ten wynik jest nieprawidłowy, ponieważ…',
}
