export const settings = {
  title: 'Einstellungen',
  tabs: {
    general: 'Allgemein',
    rules: 'Vorschriften',
    appearance: 'Darstellung',
    privacy: 'Datenschutz',
  },
  language: 'Sprache der Oberfläche / Language',
  system: {
    title: 'System (Hintergrund)',
    desc: 'Legen Sie fest, was Velmora im Hintergrund tut.',
    autostart: 'Automatisch starten',
    autostart_desc: 'Velmora beim Start des Computers unauffällig im Hintergrund starten.',
    open_on_card: 'Beim Einstecken einer Karte öffnen',
    open_on_card_desc: 'Das Programm automatisch öffnen, wenn eine Karte in das Lesegerät gesteckt wird.',
  },
  timezone: 'Zeitzone des Fahrers',
  timezone_desc:
    'Die Karte speichert die Aktivitäten in UTC. Mit dieser Zeitzone werden sie in die Ortszeit umgerechnet.',
  timezone_scope: 'Gilt ab der nächsten Kartenauslesung. Bereits gespeicherte Tage werden nicht neu berechnet.',
  calculations: {
    title: 'Berechnung und Regeln',
    desc: 'Diese Einstellungen bestimmen, nach welchen Regeln Ihre Tage auf Verstöße geprüft werden.',
  },
  regime_transport: 'Personenverkehr',
  regime_transport_desc: 'Bestimmt, welche nationalen Regeln gelten. Für den Güterverkehr ausgeschaltet lassen.',
  service_voyageurs: 'Übliche Art des Personenverkehrs',
  services_voyageurs: {
    non_defini: 'Art wählen',
    regulier: 'Linienverkehr außerhalb der Stadt (Linie > 50 km)',
    occasionnel: 'Gelegenheitsverkehr',
    demande: 'Bedarfsverkehr',
  },
  service_save_error: 'Ihre Wahl konnte nicht gespeichert werden. Versuchen Sie es erneut.',
  service_scope:
    'Gilt für den Fahrer und sofort für alle Aktivitäten. Nur für eine gleichbleibende Tätigkeit außerhalb des Stadtverkehrs, die den EU-Sozialvorschriften unterliegt; Tätigkeitswechsel und gemischte Zeiträume werden noch nicht berücksichtigt.',
  voyageurs_supported:
    'Geprüft werden: Tageslenkzeit (9 h, zweimal pro Woche bis zu 10 h), Lenkzeit in einer Woche (56 h) und in zwei aufeinanderfolgenden Wochen (90 h), tägliche Ruhezeit (11 h, reduziert auf 9 h oder aufgeteilt in 3 h + 9 h), Frist bis zur wöchentlichen Ruhezeit (6 × 24 h, im Gelegenheitsverkehr als Hinweis zur Prüfung), Verteilung der Ruhezeiten über zwei Wochen einschließlich möglicher Ausnahmen, Lenkzeitpausen (auch die Aufteilung im Gelegenheitsverkehr seit dem 22. Mai 2024), Arbeitspausen, Nachtarbeit über 10 h, Arbeitszeit über 12 h und Schichtzeit je nach Art des Verkehrs. Bei Doppelbesatzung werden die Grenzen der Lenkzeit (pro Tag, 56 h und 90 h), die tägliche Ruhezeit (9 h innerhalb von 30 h, wenn die Doppelbesatzung belegt ist) und die Schichtzeit geprüft.',
  voyageurs_unsupported:
    'Nicht geprüft werden: die Begrenzung der nächtlichen Lenkzeit auf 4 h, die internationale Ausnahme über vier Wochen, der Ausgleich bei Ausnahmen im internationalen oder im Gelegenheitsverkehr, lange Abwesenheiten über mehr als zwei Wochen, Fähre und Zug, die Nachweise für die 25-h-Ausnahme im Personenverkehr, die 12-Tage-Ausnahme, Häufigkeit und Genehmigung von Arbeitszeiten zwischen 10 und 12 h, Genehmigungen für eine längere Schichtzeit sowie Arbeitszeit und Pausen bei Doppelbesatzung. Eine fehlende Warnung bestätigt diese Fälle nicht.',
  voyageurs_eu_limits:
    'Ausnahmen bei den Ruhezeiten im Personenverkehr, Ruhezeiten auf Fähren oder in Zügen und lange Abwesenheiten müssen einzeln geprüft werden.',
  voyageurs_inactive:
    'Die Prüfungen für den Personenverkehr sind nicht aktiv: Wählen Sie in den Einstellungen die Art des Verkehrs und vergewissern Sie sich, dass Ihre Tätigkeit den EU-Sozialvorschriften unterliegt.',
  rse_exemption: 'Befreiung von den EU-Sozialvorschriften (Milchabholung usw.)',
  rse_exemption_desc:
    'Blendet Verstöße gegen die EU-Regeln zu Lenk- und Ruhezeiten aus, wenn diese für Sie nicht gelten.',
  pause6h_strict: '30 min Pause vor der 6. Stunde erforderlich',
  pause6h_strict_desc:
    'Ein: Die 30 min Pause müssen zusammenkommen, bevor Sie 6 h im Dienst sind. Aus (Standard): Bei einer Schichtzeit bis 9 h dürfen die 30 min beliebig verteilt sein (es zählen nur Pausen ab 15 min).',
  night_hours: {
    title: 'Nachtstunden',
    desc: 'Diese Stunden gelten für Lohn, Statistik und Zeitleiste als Nachtarbeit.',
    debut: 'Beginn der Nacht (z. B. 21)',
    fin: 'Ende der Nacht (z. B. 6)',
  },
  theme: 'Design',
  dark_mode: 'Dunkler Modus',
  vehicle_icon: {
    title: 'Fahrzeugsymbol',
    desc: 'Wählen Sie das Symbol, das am besten zu Ihrem Fahrzeug passt (es steht neben den Kennzeichen).',
    options: {
      truck: 'Lkw',
      semi: 'Sattelzug',
      bus: 'Reisebus',
      van: 'Sattelzugmaschine',
      car: 'Pkw',
    },
  },
  activity_colors: 'Farben der Aktivitäten',
  colors_autosave: 'Die Farben werden automatisch gespeichert.',
  activities: {
    conduite: 'Lenkzeit',
    repos: 'Ruhezeit',
    longRepos: 'Lange Ruhezeit',
    longRepos_desc: 'gestreift',
    disponibilite: 'Bereitschaft',
    autreTravail: 'Andere Arbeiten',
    travail: 'Andere Arbeiten',
  },
  preview_title: 'Live-Vorschau',
  success_msg: 'Gespeichert',
  reset: 'Zurücksetzen',
  privacy: 'Datenschutz',
  privacy_desc:
    'Mit Ihrer Zustimmung übermittelt Velmora die Kennung der Installation, die Kartennummer des Fahrerprofils und Nutzungszahlen, darunter Kartenauslesungen, ausgewertete Tage und XP. Für die Zählung nach Ländern sendet Velmora das Ausstellungsland und einen digitalen Fingerabdruck der Karte, damit sie nur einmal gezählt wird.',
  stats_share: 'Nutzungsstatistik teilen',
  stats_share_desc:
    'Nehmen Sie an der weltweiten XP-Rangliste und an der Zählung der Karten nach Ausstellungsland teil.',
}
