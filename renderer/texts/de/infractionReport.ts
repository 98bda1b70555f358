export const infractionReport = {
  noticeTitle: 'Um eine Prüfung bitten',
  noticeSubject: 'Prüfung eines Hinweises',
  title: 'Fehler bei einem Verstoß melden',
  report: 'Fehler melden',
  warningTitle: 'Die Erkennung von Verstößen wird noch weiterentwickelt',
  foreignCardScope:
    'Diese Karte wurde nicht in Frankreich ausgestellt. Velmora prüft daher die europäischen Regeln zu Lenkzeiten, Ruhezeiten und Arbeitspausen, je nach gewähltem Profil.',
  warning:
    'Noch werden nicht alle Regeln geprüft. Je nach Tätigkeit und Situation sind Fehler oder Lücken möglich. Wenn Ihnen ein Ergebnis falsch vorkommt, können Sie es melden. Eine fehlende Warnung ist keine Garantie, dass alle Regeln eingehalten sind.',
  privacy:
    'Beim Senden erhält der Support Ihren Namen, die Programmversion, Ihr System, das betroffene Ereignis, Ihre Kartennummer, Ihre Einstellungen zu den Vorschriften und die Aktivitäten des angegebenen Zeitraums mit Uhrzeiten und Fahrzeugen. Sie können den Anhang vorher ansehen.',
  range: 'Vom {{start}} bis {{end}}, angehängte Aktivitäten: {{count}} ({{size}} KB).',
  current:
    'Auszug aus dem neuesten Verlauf: Er kann sich geändert haben, seit dieses Ergebnis berechnet wurde. Fehlende Tage werden nicht ergänzt.',
  preview: 'Zu sendende Daten ansehen',
  comment: 'Erklären Sie, was Ihnen falsch vorkommt (Pflichtfeld)',
  loading: 'Auszug wird vorbereitet …',
  send: 'An den Support senden',
  sending: 'Wird gesendet …',
  sendError:
    'Das Senden wurde nicht bestätigt. Sehen Sie im Support nach, bevor Sie es erneut versuchen, damit nichts doppelt ankommt.',
  tooLarge:
    'Der Anhang ist größer als 5 MB. Wenden Sie sich an den Support; es werden keine Aktivitäten stillschweigend weggelassen.',
  cancel: 'Abbrechen',
  close: 'Schließen',
  blocked:
    'In diesem Chat wurde bereits eine Meldung gesendet oder ihr Versand versucht. Beschreiben Sie weitere Punkte im selben Chat, ohne eine neue Meldung anzuhängen.',
  openSupport: 'Weiter im Support',
  limit:
    'Je offenem Chat kann nur eine Meldung angehängt werden. Wählen Sie bei mehreren Fehlern ein Beispiel und beschreiben Sie dem Support die übrigen.',
  greeting:
    'Beginnen Sie mit „Guten Tag“ oder „Guten Abend“ und beschreiben Sie dann das Problem. Ohne Begrüßung lässt sich die Meldung nicht senden.',
  placeholder: 'Guten Tag, ich halte dieses Ergebnis für falsch, weil …',
}
