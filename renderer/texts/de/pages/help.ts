import { urlSiteVelmora } from '../../langues'

const boutique = urlSiteVelmora('de', '/boutique').replace('https://', '')

export const help = {
  title: 'Hilfe',
  subtitle: 'Hier finden Sie Antworten auf Ihre Fragen zu Velmora.',
  search_placeholder: 'Frage suchen …',
  all_categories: 'Alle Themen',
  no_results: 'Keine Antwort passt zu Ihrer Suche.',
  questions_count_one: '{{count}} Frage',
  questions_count_other: '{{count}} Fragen',
  still_stuck: {
    title: 'Kommen Sie nicht weiter?',
    description:
      'Wenn keine Antwort passt, schreiben Sie dem Support. Beachten Sie dabei die Bedingungen auf der Kontaktseite.',
    cta: 'Support kontaktieren',
  },
  categories: {
    reader: {
      label: 'Lesegerät',
      questions: [
        {
          q: 'Welches Lesegerät soll ich nehmen?',
          a: `Ein gewöhnliches USB-Lesegerät für Chipkarten genügt: Achten Sie auf „PC/SC“ oder „CCID“ auf der Packung. Es muss nicht für Fahrtenschreiber gemacht sein. Passende Lesegeräte gibt es in unserem Shop: ${boutique}`,
        },
        {
          q: 'Mein Lesegerät wird nicht erkannt. Was kann ich tun?',
          a: 'Ziehen Sie es ab und stecken Sie es direkt am Computer wieder ein, ohne Verlängerung und ohne USB-Verteiler. Die Seite „Karte auslesen“ zeigt es nach wenigen Sekunden; Velmora muss dafür nicht neu starten. Erscheint es immer noch nicht, starten Sie den Computer neu; unter Linux genügt in einem Terminal der Befehl: sudo systemctl restart pcscd',
        },
        {
          q: 'Das Lesegerät ist angeschlossen, aber Velmora verlangt die Karte. Warum?',
          a: 'Die Karte steckt nicht tief genug oder falsch herum. Schieben Sie sie bis zum Anschlag ein, mit dem Chip voran. Meldet Velmora, dass die Karte nicht antwortet, drehen Sie sie um.',
        },
        {
          q: 'Läuft Velmora auf dem Mac und unter Linux?',
          a: 'Unter Linux ja, ebenso unter Windows 10 und 11. Auf dem Mac noch nicht.',
        },
        {
          q: 'Ich habe mehrere Lesegeräte. Welches wird benutzt?',
          a: 'Velmora nimmt das, in dem eine Karte steckt. Steckt in mehreren eine, wählen Sie auf der Seite „Karte auslesen“ zuerst „Trennen“, dann das richtige Lesegerät in der Liste und „Verbinden“.',
        },
      ],
    },
    reading: {
      label: 'Karte auslesen',
      questions: [
        {
          q: 'Wie lange dauert das Auslesen?',
          a: 'Je nach Karte und Lesegerät eine halbe Minute bis einige Minuten. Lassen Sie die Karte stecken, bis „Auslesen beendet“ erscheint. Solange können Sie eine andere Seite öffnen.',
        },
        {
          q: 'Wie weit reicht der Speicher meiner Karte zurück?',
          a: 'Eine Karte behält mindestens 28 Tage, die neuesten Karten 56 Tage. Danach löscht sie die ältesten Tage. Velmora behält alles, was es ausgelesen hat: Lesen Sie Ihre Karte mindestens alle vier Wochen aus, dann hat Ihr Verlauf keine Lücken.',
        },
        {
          q: 'Beim Auslesen kam ein Fehler. Sind Daten verloren?',
          a: 'Nein. Ein unvollständiges Auslesen wird nicht gespeichert, und Ihr Verlauf bleibt, wie er war. Nehmen Sie die Karte heraus, stecken Sie sie wieder ein und wählen Sie noch einmal „Karte auslesen“. Die „Auslesekonsole“ auf derselben Seite sagt, an welcher Stelle es abbrach.',
        },
        {
          q: 'Ich habe die Karte ausgelesen, aber der Fahrtenschreiber erinnert mich weiter an den Download. Ist das normal?',
          a: 'Ja. Velmora schreibt nichts auf die Karte, auch nicht das Datum des Auslesens. Deshalb ändert sich die Erinnerung des Fahrtenschreibers nicht. Sie endet, wenn das Unternehmen die Karte mit seinem eigenen Gerät herunterlädt.',
        },
        {
          q: 'Wie lese ich eine C1B- oder DDD-Datei ein?',
          a: 'Wählen Sie auf der Seite „Karte auslesen“ den Knopf „C1B-Datei auswählen“. Auch eine .ddd-Datei ist möglich. Die Tage darin kommen zu denen hinzu, die Velmora schon kennt.',
        },
        {
          q: 'Kann Velmora meine Karte verändern?',
          a: 'Nein. Velmora liest die Karte nur. Ihre Korrekturen, Notizen und Übernachtungen werden auf Ihrem Computer gespeichert, nie auf der Karte.',
        },
      ],
    },
    data: {
      label: 'Daten und Aktivitäten',
      questions: [
        {
          q: 'Aktivitäten fehlen oder sind falsch. Was kann ich tun?',
          a: 'Lesen Sie zuerst Ihre Karte aus: Die letzten Tage sind erst danach da. Sind die Uhrzeiten verschoben, prüfen Sie in den Einstellungen die „Zeitzone des Fahrers“. Was der Fahrtenschreiber nicht aufgezeichnet hat, erscheint als „Unbekannt“: Das können Sie selbst ergänzen.',
        },
        {
          q: 'Wie korrigiere ich eine Aktivität?',
          a: 'Klicken Sie auf dem Dashboard mit der rechten Maustaste auf die Aktivität und wählen Sie „Aktivität ändern“. Was die Karte aufgezeichnet hat, bleibt erhalten: „Aktivität zurücksetzen“ stellt es wieder her. Verstöße werden immer aus den Daten der Karte berechnet.',
        },
        {
          q: 'Wie trage ich eine Aktivität nach, die die Karte nicht kennt?',
          a: 'Klicken Sie auf dem Dashboard mit der rechten Maustaste auf den Namen des Tages und wählen Sie „Aktivität manuell nachtragen“. Sie tritt an die Stelle dessen, was die Karte in dieser Zeit aufgezeichnet hat.',
        },
        {
          q: 'Wie schreibe ich eine Notiz zu einem Tag?',
          a: 'Klicken Sie auf dem Dashboard mit der rechten Maustaste auf den Tag und wählen Sie „Notiz hinzufügen / ändern“. Die Notizen des Zeitraums stehen unter den Tagen.',
        },
        {
          q: 'Wie trage ich eine Übernachtung auswärts ein?',
          a: 'Klicken Sie mit der rechten Maustaste auf den Tag und wählen Sie „Übernachtung auswärts eintragen“. Neben dem Datum erscheint ein Mond, und die Pauschale kommt zu Ihren Spesen hinzu.',
        },
        {
          q: 'Wie trage ich Urlaub und Schulungen ein?',
          a: 'Wählen Sie auf der Seite „Lohn“ unter „Urlaub und Schulungen“ zuerst „Verwalten“, dann „Eintragen“. Diese Tage erscheinen auch auf dem Dashboard.',
        },
        {
          q: 'Mein Dienst geht über Mitternacht. Wird er doppelt gezählt?',
          a: 'Nein. Die Ansicht „Tag“ teilt den Dienst um Mitternacht, und jeder Tag zählt seinen Teil. Die Ansicht „Dienst“ zeigt ihn ganz, vom Beginn bis zum Ende, und zählt ihn an dem Tag, an dem er endet.',
        },
      ],
    },
    infractions: {
      label: 'Verstöße',
      questions: [
        {
          q: 'Wie werden Verstöße gefunden?',
          a: 'Nach jedem Auslesen vergleicht Velmora Ihren Verlauf mit der Verordnung (EG) Nr. 561/2006 und, bei einer in Frankreich ausgestellten Karte, mit den französischen Regeln zur Arbeitszeit. Der Reiter „Vorschriften“ in den Einstellungen legt fest, welche Regeln für Sie gelten.',
        },
        {
          q: 'Was bedeuten die Farben?',
          a: 'Sie zeigen, wie schwer der Verstoß ist: Gelb steht für geringfügig, Orange für schwerwiegend, Rot für sehr schwerwiegend. Grau ist ein Hinweis zur Prüfung: Die Daten reichen nicht, um zu wissen, ob ein Verstoß vorliegt.',
        },
        {
          q: 'Was heißt „12 von 56 Tagen übrig“?',
          a: 'Bei einer Kontrolle auf der Straße dürfen die Beamten den laufenden Tag und die 56 Tage davor verlangen. Velmora zählt die Tage, an denen der Verstoß so noch zu sehen ist.',
        },
        {
          q: 'Ist ein Verstoß mit dem Vermerk „Verlauf“ gelöscht?',
          a: 'Nein. Er ist nur älter als die 56 Tage einer Kontrolle auf der Straße. Er kann noch auf andere Weise festgestellt werden, zum Beispiel bei einer Kontrolle im Unternehmen.',
        },
        {
          q: 'Sind die Ergebnisse rechtlich verbindlich?',
          a: 'Nein. Velmora hilft Ihnen, Ihre Tage zu verstehen. Maßgeblich sind allein die Daten des Fahrtenschreibers und das Urteil der Kontrollbeamten, und manche Ausnahmen sind auf der Karte nicht zu erkennen.',
        },
        {
          q: 'Für mich gelten die EU-Sozialvorschriften nicht. Was soll ich tun?',
          a: 'Ist Ihr Transport von den europäischen Vorschriften über Lenk- und Ruhezeiten befreit, schalten Sie in den Einstellungen im Reiter „Vorschriften“ die Befreiung ein: Die Verstöße gegen diese Regeln werden dann nicht mehr angezeigt.',
        },
        {
          q: 'Warum steht ein Verstoß an einem Tag, an dem ich nicht gefahren bin?',
          a: 'Manche Regeln betreffen eine ganze Woche, oder Arbeit und Ruhe statt der Lenkzeit. Der Verstoß steht an dem Tag, an dem eine Grenze oder Frist überschritten wurde, manchmal am Anfang der betroffenen Wochen. Öffnen Sie ihn, um die Erklärung zu lesen.',
        },
        {
          q: 'Wie vermeide ich den nächsten Verstoß?',
          a: 'Öffnen Sie einen Verstoß: Velmora nennt die Regel und gibt einen Rat. Unten auf dem Dashboard zählt die Übersicht Ihre langen Lenktage und reduzierten Ruhezeiten der Woche. Die Seite „Verstöße“ zeigt, welche Ruhe Sie noch ausgleichen müssen.',
        },
      ],
    },
    stats: {
      label: 'Statistik und XP',
      questions: [
        {
          q: 'Was ist der Velmo-Score?',
          a: 'Er zeigt, wie weit Sie gekommen sind: Jeder Kilometer, jede Stunde und jeder Tag ohne Verstoß gibt Erfahrungspunkte, XP, und mit XP steigen Sie im Rang. Auf Ihren Führerschein und Ihre Arbeit hat der Score keinen Einfluss.',
        },
        {
          q: 'Wie bekomme ich XP?',
          a: 'Ein Kilometer gibt 1 XP, eine Stunde Lenkzeit oder Arbeit 20, eine Stunde in der Nacht 20 mehr, eine Übernachtung auswärts 50, ein Tag ohne Verstoß 100 und ein neues Fahrzeug 100. Die Einzelheiten stehen unten auf der Seite „Statistik“.',
        },
        {
          q: 'Wie funktioniert die Rangliste?',
          a: 'Sie vergleicht Ihre XP mit denen der anderen Fahrer, die ihre Statistik teilen. Die Seite „Statistik“ sagt, zu welchem Teil der Fahrer Sie gehören. Ihren Namen sieht dort niemand.',
        },
        {
          q: 'Warum habe ich keinen Platz in der Rangliste?',
          a: 'Schalten Sie in den Einstellungen im Reiter „Datenschutz“ „Nutzungsstatistik teilen“ ein und lesen Sie dann mit Internetverbindung Ihre Karte aus. Danach steht Ihr Platz auf der Seite „Statistik“.',
        },
        {
          q: 'Wie höre ich auf, meine Statistik zu teilen?',
          a: 'Schalten Sie in den Einstellungen im Reiter „Datenschutz“ „Nutzungsstatistik teilen“ aus. Ihre Statistik bleibt auf Ihrem Computer, und Sie sehen die Rangliste nicht mehr.',
        },
      ],
    },
    salary: {
      label: 'Lohn',
      questions: [
        {
          q: 'Wo trage ich meinen Stundenlohn und die Grundstunden ein?',
          a: 'Auf der Seite „Lohn“ unter „Grundlohn“. Die Zahlen stehen auf Ihrer Lohnabrechnung. Wählen Sie danach „Speichern“.',
        },
        {
          q: 'Wie werden die Stunden mit 25 % und 50 % gezählt?',
          a: 'Stunden über den Grundstunden und den Äquivalenzstunden haben einen Zuschlag von 25 % (oder den für Äquivalenzstunden eingestellten), Stunden über der Grenze für +50 % einen von 50 %. Beide Grenzen stellen Sie auf der Seite „Lohn“ ein.',
        },
        {
          q: 'Warum weicht der Betrag von meiner Lohnabrechnung ab?',
          a: 'Es ist eine Schätzung. Der Nettolohn wird mit einem mittleren Satz von 21,5 % berechnet, und Velmora kennt weder Ihren Tarifvertrag noch Vorschüsse noch die Rundungen Ihres Arbeitgebers. Prüfen Sie zuerst die eingetragenen Grundstunden und Zulagen.',
        },
        {
          q: 'Wozu dienen die Lohnprofile?',
          a: 'Damit behalten Sie mehrere Einstellungen, zum Beispiel eine für jeden Arbeitgeber. Geben Sie dem Profil einen Namen und speichern Sie es; „Übernehmen“ holt es später zurück.',
        },
        {
          q: 'Wie werden Nacht, Sonntag und Mahlzeiten gezählt?',
          a: 'Die Nacht richtet sich nach den „Nachtstunden“ in den Einstellungen. Die Sonntagszulage hängt von den Stunden an diesem Tag ab: weniger als drei oder mehr. Mahlzeiten und Übernachtungen kommen von der Seite „Spesen“, wo Sie sie korrigieren können.',
        },
      ],
    },
    drivers: {
      label: 'Fahrer verwalten',
      questions: [
        {
          q: 'Wie wechsle ich den Fahrer?',
          a: 'Wählen Sie oben im Fenster „Fahrer“, dann den Namen. Lesen Sie eine andere Karte aus, wechselt Velmora von selbst zu ihrem Fahrer.',
        },
        {
          q: 'Wie lösche ich einen Fahrer?',
          a: 'Wählen Sie oben im Fenster „Fahrer“, zeigen Sie auf den Namen und wählen Sie den Papierkorb. Der ganze Verlauf wird endgültig von diesem Computer gelöscht. Was auf dem Server liegt, bleibt dort. Bevor Sie den Computer jemand anderem überlassen, melden Sie sich auf der Seite „Anmeldung/Konto“ auch von Ihrem Konto ab.',
        },
        {
          q: 'Sind die Daten der Fahrer getrennt?',
          a: 'Ja. Jeder Fahrer hat seinen eigenen Verlauf, eigene Korrekturen, Notizen, Spesen und Einstellungen. Wer aber Ihre Sitzung an diesem Computer benutzt, kann alle Fahrer sehen.',
        },
      ],
    },
    pro: {
      label: 'Konto und Synchronisierung',
      questions: [
        {
          q: 'Wo verwalte ich mein Konto?',
          a: 'Wählen Sie oben im Fenster „Anmeldung/Konto“. Dort können Sie ein Konto anlegen, sich anmelden, die Synchronisierung einschalten und Ihren Wiederherstellungsschlüssel speichern. Das Konto ist freiwillig: Ohne Konto bleibt alles auf Ihrem Computer. Das Konto erhält die Daten aller Fahrer auf diesem Computer.',
        },
        {
          q: 'Woran sehe ich, ob meine Daten synchronisiert sind?',
          a: 'Öffnen Sie auf der Seite „Anmeldung/Konto“ „Einzelheiten zu den Daten anzeigen“: Dort steht für jeden Fahrer die letzte Aktivität auf diesem Computer und in der Cloud. „Jetzt synchronisieren“ startet sofort einen Austausch.',
        },
      ],
    },
    app: {
      label: 'Programm und Einstellungen',
      questions: [
        {
          q: 'Wie aktualisiere ich Velmora?',
          a: 'Velmora sucht nach neuen Versionen und sagt Ihnen Bescheid. Wählen Sie dann oben im Fenster „Update installieren“. Ihr Verlauf und Ihre Einstellungen bleiben erhalten.',
        },
        {
          q: 'Das Fenster ist zu, aber Velmora läuft weiter. Wie beende ich es?',
          a: 'Velmora bleibt im Hintergrund, damit es sich öffnen kann, wenn Sie Ihre Karte einstecken. Zum Beenden klicken Sie in der Leiste Ihres Desktops mit der rechten Maustaste auf das Symbol und wählen „Beenden“. Unter Windows steht das Symbol neben der Uhr, oft hinter dem Pfeil „^“.',
        },
        {
          q: 'Wie startet Velmora mit dem Computer?',
          a: 'Schalten Sie in den Einstellungen im Reiter „Allgemein“ „Automatisch starten“ ein. An derselben Stelle schalten Sie es wieder aus.',
        },
        {
          q: 'Wie ändere ich das Aussehen?',
          a: 'Schalten Sie in den Einstellungen im Reiter „Darstellung“ „Dunkler Modus“ ein oder aus.',
        },
        {
          q: 'Wie ändere ich die Sprache?',
          a: 'Wählen Sie in den Einstellungen im Reiter „Allgemein“ Ihre Sprache. Die Seiten wechseln sofort.',
        },
        {
          q: 'Wie ändere ich die Farben der Aktivitäten?',
          a: 'Wählen Sie in den Einstellungen im Reiter „Darstellung“ für jede Aktivität eine Farbe. Die Vorschau zeigt das Ergebnis, und „Zurücksetzen“ holt die ursprünglichen Farben zurück.',
        },
      ],
    },
    privacy: {
      label: 'Datenschutz',
      questions: [
        {
          q: 'Wo sind meine Daten?',
          a: 'Auf Ihrem Computer: unter Windows im Ordner %APPDATA%\\Velmora, unter Linux im Ordner .config/Velmora Ihres persönlichen Ordners. Andere Benutzer des Computers können ihn nicht öffnen. Kopieren Sie daraus den Ordner „exports“, um eine Sicherung zu haben.',
        },
        {
          q: 'Was sendet Velmora über das Internet?',
          a: 'Bei jedem Start: eine Nummer der Installation, das System und die Version des Programms. Mit Ihrer Zustimmung: Nutzungsstatistik und Ihre Kartennummer, für die Rangliste. Mit eingeschalteter Synchronisierung: Ihren Verlauf, der vor dem Senden auf Ihrem Computer verschlüsselt wird. Was Sie dem Support schreiben, wird so gesendet, wie es ist. Die Seite „Landkarte“ holt die Kartenbilder der gezeigten Orte von einem fremden Dienst (Esri).',
        },
        {
          q: 'Wie lösche ich mein Konto und meine Daten?',
          a: 'Bitten Sie den Support auf der Seite „Support“, das Konto zu löschen. Die Daten auf diesem Computer löschen Sie für jeden Fahrer einzeln: Wählen Sie oben im Fenster „Fahrer“, dann den Papierkorb.',
        },
        {
          q: 'Ist Velmora ein amtliches Programm?',
          a: 'Nein. Velmora ist ein unabhängiges Programm: Es gehört weder zu einer Behörde noch zu einem Hersteller von Fahrtenschreibern. Es ersetzt weder den Download der Karte durch das Unternehmen noch den Rat eines Juristen.',
        },
      ],
    },
  },
}
