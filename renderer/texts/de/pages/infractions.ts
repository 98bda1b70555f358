export const infractions = {
  title: 'Kalender der Verstöße',
  subtitle: 'Ihre Tage farbig auf einen Blick',
  no_driver: 'Kein Fahrer ausgewählt',
  legend: {
    no_infraction: 'Kein Verstoß',
    suspect: 'Hinweise zur Prüfung',
    minor: 'Geringfügiger Verstoß',
    serious: 'Schwerwiegender Verstoß',
    very_serious: 'Sehr schwerwiegend',
    back_to_calendar: 'Zurück zum Kalender',
    no_results: 'Kein Verstoß dieser Art',
  },
  rest_shortfall: 'Fehlende Ruhezeit',
  start_delay: '{{duration}} zu spät',
  rest_start_deadline: 'Spätester Beginn der Ruhezeit · {{time}}',
  notices: {
    badge: 'Hinweis zur Prüfung',
    count_one: '{{count}} Hinweis zur Prüfung',
    count_other: '{{count}} Hinweise zur Prüfung',
    empty: 'Keine Hinweise zur Prüfung',
    context: 'Warum prüfen?',
  },
  prescription: {
    history: 'Verlauf',
    days_left: 'von 56 Tagen übrig',
  },
  details: {
    title: 'Tagesübersicht',
    day_prefix: 'Tagesübersicht vom',
    count_one: '{{count}} Verstoß erkannt',
    count_other: '{{count}} Verstöße erkannt',
    select_day: 'Wählen Sie einen Tag im Kalender',
    help_msg: 'Wählen Sie einen Tag, um die Verstöße und die Hinweise zur Prüfung zu sehen.',
    close: 'Schließen',
    understood: 'Ich habe diese Regeln verstanden',
  },
  items: {
    rule: 'Die Regel',
    council: 'Unser Rat',
    rse: '(EU-Sozialvorschriften)',
    labor_law: '(französisches Arbeitsrecht)',
    eu_working_time: '(Arbeitszeit in der EU)',
  },
  content: {
    supplement: {
      titre: 'Fehlender Nachtrag',
      regle:
        'Die Karte war entnommen, und für diese Zeit wurde keine Aktivität nachgetragen. Der Zeitraum reicht vom Beginn der unbekannten Zeit bis zur belegten Wiederaufnahme der Tätigkeit.',
      conseil:
        'Prüfen Sie diese Zeit in Ihren Aufzeichnungen und tragen Sie Ihre Aktivitäten beim nächsten Einstecken der Karte nach.',
    },
    disponibilite_equipage_verification: {
      titre: 'Bereitschaft bei Doppelbesatzung: Einstufung prüfen',
      regle:
        'Bereitschaft bei Doppelbesatzung beweist weder Arbeitszeit noch Pause noch Ruhezeit. Velmora zählt das Minimum an Lenkzeit und das an anderen Arbeiten getrennt; eine nur mögliche Unterbrechung beweist nicht, dass eine Pause fehlt.',
      conseil:
        'Prüfen Sie, wie es wirklich war: Fuhr das Fahrzeug, haben Sie dem anderen Fahrer geholfen, welche Pausen haben Sie tatsächlich gemacht? Für die französische Dienstzeit und für die europäische Lenkzeitpause gelten getrennte Regeln. Dieser Hinweis bittet um eine Prüfung und ist kein festgestellter Verstoß.',
    },
    carte_non_inseree: {
      titre: 'Zweifelhafte Daten – Karte nicht eingesteckt',
      regle:
        'Älterer Hinweis: Eine Aktivität wurde als Arbeit gespeichert, obwohl die Karte entnommen war. Bitte prüfen Sie das in Ihren Aufzeichnungen.',
      conseil: 'Bestätigen Sie Ihre Ruhezeit, wenn Sie die Karte einstecken.',
    },
    repos_45_9h: {
      titre: 'Zu wenig Pause (9 h Arbeit)',
      regle:
        'Nach insgesamt 9 Stunden Arbeit (Lenkzeit und andere Arbeiten) müssen Sie mindestens 45 Minuten Pause gemacht haben.',
      conseil:
        'Auch Lenkzeit ist Arbeit: Achten Sie darauf, dass Sie auf 45 Minuten Pause kommen, bevor Sie insgesamt 9 Stunden gearbeitet haben.',
    },
    repos_30_6h: {
      titre: 'Pausen insgesamt zu kurz (mehr als 6 h Arbeit)',
      regle: 'Bei insgesamt 6 h bis 9 h Arbeit müssen Ihre Pausen zusammen mindestens 30 Minuten ergeben.',
      conseil: 'Hier zählt die Summe: Zwei Pausen von 15 Minuten reichen aus.',
    },
    travail_consecutif: {
      titre: 'Zu lange Arbeit ohne Pause',
      regle: 'Höchstens 6 Stunden Arbeit hintereinander, dann ist eine Unterbrechung von mindestens 15 Minuten fällig.',
      conseil:
        'Hier zählt die Zeit am Stück: Eine einzige Pause von 15 Minuten stellt den Zähler auf null, auch wenn die Pausen insgesamt kurz bleiben.',
    },
    travail_hebdomadaire_marchandises: {
      titre: 'Wöchentliche Dienstzeit überschritten',
      regle:
        'In Frankreich begrenzt Artikel R3312-50 die Dienstzeit in einer einzelnen Woche je nach gewählter Kategorie: 56 h für Fernfahrer, 52 h für anderes Fahrpersonal, 48 h für Paketdienst und Geldtransport.',
      conseil:
        'Die angezeigte Summe ist ein Minimum: aufgezeichnete Lenkzeit und andere Arbeiten, ohne Bereitschaft und ohne Lücken zu füllen. Prüfen Sie die Kategorie und die Aktivitäten der Woche. Verlängerungen nach dem französischen Artikel R3312-52 sind gesondert nachzuweisen. Die Farbe Orange ist eine Warnung von Velmora, weder eine europäische Einstufung noch ein Bußgeld.',
    },
    conduite_continue: {
      titre: 'Ununterbrochene Lenkzeit überschritten',
      regle:
        'Nach 4 h 30 min Lenkzeit ist eine zusammenhängende Pause von 45 Minuten Pflicht. Stattdessen sind auch erst 15 und dann 30 Minuten möglich und im Gelegenheitsverkehr mit Personen seit dem 22. Mai 2024 zwei Pausen von je mindestens 15 Minuten, zusammen mindestens 45 Minuten.',
      conseil:
        'Halten Sie an, bevor 4 h 30 min erreicht sind. Wie schwer der Verstoß wiegt, hängt von der erreichten Lenkzeit ab: unter 5 h, von 5 h bis unter 6 h, ab 6 h. Wenn Sie allein fahren, ersetzen weder andere Arbeiten noch Bereitschaft eine Pause.',
    },
    travail_nuit: {
      titre: 'Tägliche Grenze bei Nachtarbeit überschritten',
      regle:
        'Sobald ein Arbeitstag Arbeit zwischen 00:00 und 05:00 Uhr enthält, sind an diesem Tag höchstens 10 Stunden Arbeit erlaubt.',
      conseil:
        'Schon kurze Arbeit in diesen Nachtstunden verkürzt den Arbeitstag: Planen Sie die Rückkehr zum Betriebshof früher ein.',
    },
    conduite_journaliere: {
      titre: 'Tageslenkzeit überschritten',
      regle:
        'Die Tageslenkzeit darf 9 Stunden nicht überschreiten. Höchstens zweimal pro Woche sind bis zu 10 Stunden erlaubt.',
      conseil: 'Zählen Sie Ihre beiden Tage mit 10 Stunden mit: Sind sie verbraucht, ist nach 9 Stunden Schluss.',
    },
    conduite_hebdomadaire: {
      titre: 'Wochenlenkzeit überschritten',
      regle:
        'Erlaubt sind 56 h Lenkzeit pro Woche, von Montag 00:00 bis Sonntag 24:00 Uhr (Verordnung (EG) Nr. 561/2006, Artikel 4 und Artikel 6 Absatz 2). Weder eine Ruhezeit noch ein Fahrzeugwechsel setzt diese Summe zurück.',
      conseil:
        'Planen Sie die Summe der ganzen Woche. Eine Ausnahme nach Artikel 12 ist gesondert nachzuweisen und geht nicht aus der Karte hervor.',
    },
    conduite_deux_semaines: {
      titre: 'Lenkzeit in zwei Wochen überschritten',
      regle:
        'In zwei aufeinanderfolgenden Kalenderwochen sind höchstens 90 h Lenkzeit erlaubt (Artikel 6 Absatz 3). Geprüft wird jedes Paar: Woche 1 und 2, dann Woche 2 und 3.',
      conseil:
        'Nach einer Woche mit 56 h bleiben für die nächste höchstens 34 h. Die ausnahmsweise erlaubte Heimfahrt nach Artikel 12 erhöht die Grenze von 90 h nicht. Bei einem unvollständigen Verlauf bestätigt eine fehlende Warnung nichts.',
    },
    repos_analyse_incomplete: {
      titre: 'Auswertung der Ruhezeiten unvollständig',
      regle:
        'Einige Zeiträume lassen sich nicht prüfen: Daten fehlen oder widersprechen sich, die Doppelbesatzung galt nur zeitweise, oder eine Fahrt mit Fähre oder Zug ist nicht überprüfbar.',
      conseil:
        'Das ist kein Verstoß, und der Score ändert sich nicht. Für die ausgenommenen Zeiträume bestätigt eine fehlende Warnung nichts. Bei älteren, widersprüchlichen Exporten kann es nötig sein, die Karte neu auszulesen oder die ursprüngliche Datei erneut zu importieren.',
    },
    repos_derogation_voyageurs: {
      titre: 'Ruhezeit im Personenverkehr: Ausnahme prüfen',
      regle:
        'Artikel 8 Absatz 2a erlaubt unter Bedingungen eine Frist von 25 h, wenn im Gelegenheitsverkehr höchstens 7 h gelenkt wird und die Reise mindestens 6 Tage (einmal möglich) oder 8 Tage (zweimal möglich) dauert.',
      conseil:
        'Die Karte beweist weder die Reise noch, wie oft die Ausnahme schon genutzt wurde. Dieser Hinweis bittet um Nachweise und ist kein festgestellter Verstoß.',
    },
    repos_hebdomadaire_delai: {
      titre: 'Wöchentliche Ruhezeit zu spät begonnen',
      regle:
        'Die nächste wöchentliche Ruhezeit beginnt spätestens sechs Zeiträume von 24 h nach dem Ende der vorherigen (Artikel 8 Absatz 6). Eine regelmäßige dauert mindestens 45 h, eine reduzierte mindestens 24 Stunden am Stück.',
      conseil:
        'Die Verspätung wird in echten Stunden gemessen, auch bei der Zeitumstellung. Ist die nächste Ruhezeit noch nicht bekannt, handelt es sich um das bisher beobachtete Minimum. Datenlücken unterbrechen die Prüfung. Die Verteilung über zwei Wochen und der Ausgleich werden gesondert verfolgt; Ausnahmen nach Artikel 12 müssen Sie nachweisen.',
    },
    repos_hebdomadaire_derogation: {
      titre: 'Wöchentliche Ruhezeit im Personenverkehr: Ausnahme prüfen',
      regle:
        'Im Gelegenheitsverkehr erlaubt Artikel 8 Absatz 6a, die wöchentliche Ruhezeit auf bis zu zwölf Zeiträume von 24 h nach einer regelmäßigen wöchentlichen Ruhezeit zu verschieben. Dieser Hinweis zeigt an, dass die üblichen sechs Zeiträume überschritten wurden.',
      conseil:
        'Prüfen Sie die Reise, die Ruhezeiten davor und danach, die Bedingungen für Nachtfahrten und die Nachweise. Velmora bestätigt keine Ausnahme. Dieser Hinweis verschlechtert den Score nicht und ist kein festgestellter Verstoß.',
    },
    compensation_repos: {
      titre: 'Reduzierte Ruhezeit nicht ausgeglichen',
      regle:
        'Übliche Regel: Ausgleich an einem Stück vor dem Ende der dritten folgenden Woche, angehängt an eine andere Ruhezeit von mindestens 9 h (Artikel 8 Absatz 6b und Artikel 8 Absatz 7). Ausnahmen werden gesondert geprüft.',
      conseil:
        'Die Frist ist abgelaufen. Im lückenlosen Verlauf wurde kein ausreichender Ausgleich an einem Stück gefunden, auch nicht an eine Ruhezeit von nur 9 h angehängt.',
    },
    repos_deux_semaines_normal: {
      titre: 'Regelmäßige wöchentliche Ruhezeit fehlt',
      regle:
        'In zwei aufeinanderfolgenden Kalenderwochen sind mindestens zwei wöchentliche Ruhezeiten nötig, davon eine regelmäßige von 45 h (Artikel 8 Absatz 6). Eine Ruhezeit, die in zwei Wochen fällt, zählt nur für eine davon, und diese Zuordnung muss auch zu den folgenden Wochenpaaren passen.',
      conseil:
        'Es wurden reduzierte Ruhezeiten gefunden, aber keine ausreichende regelmäßige. Die angezeigte Schwere richtet sich nach der längsten reduzierten Ruhezeit, also nach dem, was sich mindestens belegen lässt. Benachbarte Wochenpaare mit demselben Mangel sind zusammengefasst. Der Ausgleich wird gesondert verfolgt, und Ausnahmen sind noch zu prüfen.',
    },
    repos_deux_semaines_verification: {
      titre: 'Verteilung der Ruhezeiten prüfen',
      regle:
        'Die übliche Kombination über zwei Wochen lässt sich nicht feststellen: zu wenige Ruhezeiten, keine regelmäßige Ruhezeit oder unvereinbare Zuordnungen. Die Einzelheiten nennen die Wochen und den Grund.',
      conseil:
        'Prüfen Sie im Güterverkehr die internationale Ausnahme: Länder der beiden reduzierten Ruhezeiten, Land des Wohnsitzes und der Niederlassung, vier Ruhezeiten in vier Wochen, davon zwei regelmäßige. Prüfen Sie im Gelegenheitsverkehr mit Personen die Reise und Artikel 8 Absatz 6a. Länder und Nachweise gehen nicht aus der Karte hervor. Dieser Hinweis verschlechtert den Score nicht und bestätigt keine Ausnahme.',
    },
    repos_journalier: {
      titre: 'Tägliche Ruhezeit zu kurz',
      regle:
        'Die regelmäßige tägliche Ruhezeit beträgt 11 h oder erst 3 h und dann 9 h am Stück, jeweils innerhalb von 24 h nach dem Ende der vorherigen Ruhezeit. Zwischen zwei wöchentlichen Ruhezeiten darf sie höchstens dreimal auf 9 h reduziert werden. Bei belegter Doppelbesatzung sind es 9 h innerhalb von 30 h.',
      conseil:
        'Endet die vorherige Ruhezeit um 06:00 Uhr, muss die verlangte Ruhezeit am nächsten Tag vor 06:00 Uhr abgeschlossen sein; es genügt nicht, sie vorher zu beginnen. Bei Lücken, widersprüchlichen Zeiten und nur zeitweiser Doppelbesatzung ist kein Ergebnis möglich. Fähre, Zug und Ausnahmen nach Artikel 12 werden gesondert geprüft.',
    },
    debut_repos_journalier_tardif: {
      titre: 'Tägliche Ruhezeit zu spät begonnen',
      regle:
        'Die tägliche Ruhezeit begann nach dem spätesten Zeitpunkt, den die Auswertung ermittelt hat. Die Verspätung ist die Zeit zwischen diesem Zeitpunkt und dem Beginn der Ruhezeit.',
      conseil: 'Vergleichen Sie den spätesten Zeitpunkt mit dem Beginn der Ruhezeit in Ihren Aufzeichnungen.',
    },
    amplitude_voyageurs: {
      titre: 'Schichtzeit im Personenverkehr überschritten',
      regle:
        'Richtwerte für die Schichtzeit: 12 h im Bedarfsverkehr, 13 h im Linienverkehr, 14 h im Gelegenheitsverkehr, 18 h bei Doppelbesatzung. Manche Verlängerungen auf 14 h setzen Unterbrechungen und höchstens 9 h Arbeitszeit voraus (französische Artikel R3312-9 bis R3312-11 und R3312-28).',
      conseil:
        'Behördliche Genehmigungen und strengere Vereinbarungen werden nicht geprüft. Pausen vor und nach dem Dienst gehören nicht zur Schichtzeit.',
    },
    travail_voyageurs: {
      titre: 'Arbeitszeit im Personenverkehr über 12 h',
      regle:
        'Die übliche Grenze liegt bei 10 h, unter Bedingungen sind bis zu 12 h möglich (französischer Artikel D3312-6). Gemeldet wird nur Arbeitszeit über 12 h.',
      conseil:
        'Die Anzahl der Verlängerungen, Vereinbarungen und außergewöhnliche Umstände werden nicht geprüft. Zwischen 10 h und 12 h bedeutet eine fehlende Warnung nicht, dass die Verlängerung erlaubt ist.',
    },
    amplitude: {
      titre: 'Maximale Schichtzeit überschritten',
      regle:
        'Die Schichtzeit (vom Beginn bis zum Ende des Dienstes) darf 15 h nicht überschreiten, damit in 24 h mindestens 9 h Ruhezeit bleiben.',
      conseil: 'Lange Wartezeiten sind die Falle: Ein Tag, der um 05:00 Uhr beginnt, endet spätestens um 20:00 Uhr.',
    },
    default: {
      titre: 'Ereignis zur Prüfung',
      regle: 'Dieses Ereignis ist zu prüfen, bevor man von einem Verstoß sprechen kann.',
      conseil: 'Prüfen Sie die Daten dieses Zeitraums und holen Sie Rat ein, wenn der Hinweis unerklärlich bleibt.',
    },
  },
}
