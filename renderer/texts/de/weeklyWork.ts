export const weeklyWork = {
  category: 'Kategorie im Güterverkehr (Arbeitnehmer)',
  categories: {
    non_defini: 'Noch festzulegen',
    grand_routier: 'Fernfahrer / Fernverkehr – 56 h',
    autre_roulant: 'Anderes Fahrpersonal – 52 h',
    messagerie_fonds: 'Paketdienst / Geldtransport – 48 h',
    hors_champ: 'Selbstständig / andere Regelung',
  },
  scope:
    'Fragen Sie Ihren Arbeitgeber nach Ihrer Kategorie. Diese Prüfung betrifft Arbeitnehmer nach französischem Recht (Artikel R3312-34). Ihre Wahl gilt sofort für den gesamten Verlauf; frühere Wechsel der Kategorie werden nicht berücksichtigt.',
  calculation:
    'Geprüft wird die Höchstgrenze einer einzelnen Woche von Montag bis Sonntag anhand der Zeit, die durch Lenkzeit und andere Arbeiten mindestens belegt ist. Bereitschaft und Zeiten als Beifahrer zählen nicht mit; eine fehlende Warnung bestätigt die Summe nicht. Durchschnitte über mehrere Monate und besondere Ausnahmen werden nicht geprüft.',
  inactive: 'Die Prüfung der wöchentlichen Dienstzeit ist für dieses Profil nicht aktiv.',
  settings: 'Einstellungen',
  week: 'Woche vom {{date}}',
}
