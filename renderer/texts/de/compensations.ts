export const compensations = {
  title: 'Ausgleich reduzierter Ruhezeiten',
  intro:
    'Übersicht über den Ausgleich Ihrer Ruhezeiten. Ein offener oder noch zu prüfender Ausgleich verschlechtert den Score nicht.',
  refresh: 'Ausgleich der Ruhezeiten aktualisieren',
  loading: 'Ausgleich der Ruhezeiten wird geprüft …',
  error:
    'Die Übersicht konnte nicht geladen werden. Klicken Sie auf „Aktualisieren“. Dass hier nichts steht, heißt nicht, dass alles ausgeglichen ist.',
  exempt: 'Die Übersicht ist ausgeschaltet, weil dieses Profil von den EU-Sozialvorschriften befreit ist.',
  serviceRequired:
    'Wählen Sie in den Einstellungen die Art Ihres Personenverkehrs, um den Ausgleich der Ruhezeiten zu verfolgen.',
  settings: 'Einstellungen öffnen',
  observed: 'Daten bis {{date}} · {{zone}}',
  partial:
    'Einige Zeiträume sind unvollständig oder widersprüchlich. Eine fehlende Warnung bestätigt diese Zeiträume nicht.',
  empty: 'In den auswertbaren Zeiträumen wurde kein nötiger Ausgleich gefunden.',
  more: 'Weitere Einträge anzeigen ({{count}})',
  less: 'Weniger anzeigen',
  foundGroup: 'Ausgleich gefunden – Vorbehalte prüfen ({{count}})',
  coveredGroup: 'Ausgeglichene Ruhezeiten ({{count}})',
  regulatoryReview: 'Der Ausgleich wurde gefunden; ob er allen Vorschriften entspricht, ist im Einzelnen zu prüfen.',
  reduced: 'auf {{duration}} reduzierte Ruhezeit',
  found: 'Ausgleich gefunden',
  inconclusive: 'Kein eindeutiges Ergebnis',
  states: {
    couverte: 'Ausgeglichen',
    en_attente: 'Offen',
    compensee: 'Ausgeglichen',
    depassee: 'Frist abgelaufen',
  },
  foundAmount: 'vor Fristende gefunden',
  missingAmount: 'bei Fristende nicht ausgeglichen',
  coveredAmount: 'ausgeglichen',
  historicalAmount: 'geprüfte Reduzierung',
  potential: 'möglicherweise auszugleichen',
  toRecover: 'auszugleichen',
  foundAt: 'Gefundener Ausgleich, beendet am {{date}}',
  pastDeadline: 'Frist abgelaufen:',
  neutralDeadline: 'Frist:',
  deadline: 'Auszugleichen bis',
  restRange: 'Ruhezeit vom {{start}} bis {{end}}.',
  calculation:
    '45 h − {{rest}} = {{debt}}. Diese Zeit ist an einem Stück auszugleichen, falls diese Ruhezeit als reduzierte wöchentliche Ruhezeit zählt.',
  historicalCalculation:
    'Damals geprüfte Reduzierung: 45 h − {{rest}} = {{debt}}. Diese Zeit müssen Sie heute nicht mehr ausgleichen.',
  incompletePeriod:
    'Lückenlos auswertbar ist nur der Zeitraum vom {{start}} bis {{end}}. Damit lässt sich nicht feststellen, welcher Woche diese Ruhezeit zuzuordnen ist. Ein Ausgleich wird nur in diesem Zeitraum gesucht; eine Lücke oder das Ende des Verlaufs beweist nicht, dass er fehlt.',
  reasons: {
    obligation: 'Im ausgewerteten Zeitraum wird diese reduzierte Ruhezeit als wöchentliche Ruhezeit gebraucht.',
    affectation:
      'Mehrere Zuordnungen oder zusätzliche Ruhezeiten sind möglich. Die Reduzierung und ihre Frist stehen daher nicht eindeutig fest.',
    historique:
      'Der Verlauf reicht nicht weit genug zurück oder hat Lücken, daher ist kein Ergebnis möglich. Eine abgelaufene Frist allein beweist nicht, dass der Ausgleich fehlt.',
    derogation:
      'Bei Gelegenheitsverkehr oder mehreren reduzierten Ruhezeiten hintereinander sind die Ausnahmen und ihre Nachweise zu prüfen.',
    rattachement:
      'Der Ausgleich könnte an eine andere Ruhezeit angehängt sein. Bestätigen lässt sich das nicht, ohne andere Ruhezeiten neu zuzuordnen oder Zeit doppelt zu zählen.',
    absence:
      'Die Frist ist abgelaufen. Im lückenlosen Verlauf wurde kein ausreichender Ausgleich an einem Stück gefunden, auch nicht an eine Ruhezeit von nur 9 h angehängt.',
    limite: 'Es gibt zu viele Möglichkeiten für ein automatisches Ergebnis. Das heißt nicht, dass ein Ausgleich fehlt.',
  },
  reserves: {
    repos_reduits_successifs:
      'Mehrere reduzierte wöchentliche Ruhezeiten folgen aufeinander. Velmora hat nicht bestätigt, wie sie zuzuordnen sind oder ob die Bedingungen einer Ausnahme erfüllt sind. Das heißt nicht, dass der Ausgleich fehlt.',
    occasionnel: 'Die besonderen Bedingungen des Gelegenheitsverkehrs werden nicht automatisch bestätigt.',
  },
  coveredExplanation:
    'Ob ein Ausgleich nötig war, ist nicht sicher. Vor allen möglichen Fristen wurde aber ein ausreichender Ausgleich gefunden, ohne Zeit doppelt zu zählen. Es wird kein fehlender Ausgleich gemeldet.',
  support: 'Angehängt an die Ruhezeit vom {{start}} bis {{end}}.',
  reserved: 'Davon für andere Pflichten reserviert: {{duration}}.',
  proposed: 'Möglicher Ausgleich vom {{start}} bis {{end}}.',
  credited: 'Gefundener Ausgleich vom {{start}} bis {{end}}.',
  rule: 'Übliche Regel: Ausgleich an einem Stück vor dem Ende der dritten folgenden Woche, angehängt an eine andere Ruhezeit von mindestens 9 h (Artikel 8 Absatz 6b und Artikel 8 Absatz 7 der Verordnung (EG) Nr. 561/2006). Ausnahmen sind gesondert zu prüfen.',
}
