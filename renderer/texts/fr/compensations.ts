export const compensations = {
  title: 'Compensations de repos',
  intro: 'Suivi des récupérations de repos. Une compensation en attente ou à vérifier ne pénalise pas le score.',
  refresh: 'Actualiser les compensations',
  loading: 'Analyse des compensations…',
  error:
    'Impossible de charger le suivi. Réessayez avec le bouton Actualiser ; aucun résultat vide ne vaut validation.',
  exempt: 'Le suivi des compensations est désactivé car ce profil est exempté de RSE.',
  serviceRequired:
    'Choisissez votre type de service voyageurs dans les paramètres pour activer le suivi des compensations.',
  settings: 'Ouvrir les paramètres',
  observed: 'Données observées jusqu’au {{date}} · {{zone}}',
  partial: 'Certaines périodes sont incomplètes ou contradictoires. Une absence d’alerte ne valide pas ces périodes.',
  empty: 'Aucune compensation identifiée sur les périodes analysables.',
  more: 'Voir les {{count}} autres lignes',
  less: 'Réduire la liste',
  foundGroup: 'Récupérations trouvées — réserves à examiner ({{count}})',
  coveredGroup: 'Repos couverts ({{count}})',
  regulatoryReview: 'La récupération est identifiée ; la conformité réglementaire reste à vérifier dans le détail.',
  reduced: 'repos réduit de {{duration}}',
  found: 'Récupération trouvée',
  inconclusive: 'Impossible de conclure',
  states: {
    couverte: 'Couvert',
    en_attente: 'En attente',
    compensee: 'Couvert',
    depassee: 'Échéance dépassée',
  },
  foundAmount: 'retrouvées avant l’échéance',
  missingAmount: 'manquantes à l’échéance',
  coveredAmount: 'couvertes',
  historicalAmount: 'de réduction examinée',
  potential: 'potentiellement à récupérer',
  toRecover: 'à récupérer',
  foundAt: 'Récupération identifiée au {{date}}',
  pastDeadline: 'Échéance passée :',
  neutralDeadline: 'Échéance :',
  deadline: 'À terminer avant le',
  restRange: 'Repos du {{start}} au {{end}}.',
  calculation: '45 h − {{rest}} = {{debt}} à récupérer en un seul bloc si ce repos réduit est retenu.',
  historicalCalculation:
    'Réduction examinée à l’époque : 45 h − {{rest}} = {{debt}}. Ce montant n’est pas une récupération demandée aujourd’hui.',
  incompletePeriod:
    'La période continue exploitable va du {{start}} au {{end}}. Elle ne permet pas d’établir la répartition hebdomadaire de ce repos. Les récupérations sont recherchées uniquement dans cette période ; une interruption ou une fin d’historique ne prouve pas un manque de récupération.',
  reasons: {
    obligation: 'Ce repos réduit est nécessaire à la répartition hebdomadaire dans la période analysée.',
    affectation:
      'Plusieurs affectations ou repos supplémentaires sont possibles. La réduction et son échéance ne sont pas établies de façon unique.',
    historique:
      'Le recul ou la continuité de l’historique ne permet pas de conclure. Une date passée ne prouve pas, à elle seule, un manque de récupération.',
    derogation:
      'Le service occasionnel ou une succession de repos réduits nécessite une vérification des dérogations et de leurs justificatifs.',
    rattachement:
      'Un rattachement reste possible, mais il ne peut pas être validé sans réaffecter d’autres repos ou sans risque de double comptage.',
    absence:
      'L’échéance est dépassée sur un historique continu et aucune récupération en bloc suffisante n’a été trouvée, même avec un rattachement minimal de 9 h.',
    limite: 'Le nombre de possibilités empêche une conclusion automatique. Aucun manque de compensation n’est affirmé.',
  },
  reserves: {
    repos_reduits_successifs:
      'Des repos hebdomadaires réduits se suivent. Le moteur n’a pas validé leur régime d’affectation ou les conditions d’une éventuelle dérogation. Cela ne signifie pas que la récupération est absente.',
    occasionnel: 'Les conditions particulières du service occasionnel ne sont pas validées automatiquement.',
  },
  coveredExplanation:
    'L’obligation de compenser reste incertaine, mais une récupération suffisante a été identifiée avant toutes les échéances possibles, sans double comptage. Aucun manque de récupération n’est signalé.',
  support: 'Repos de rattachement du {{start}} au {{end}}.',
  reserved: 'Repos conservé pour les autres obligations : {{duration}}.',
  proposed: 'Rattachement possible du {{start}} au {{end}}.',
  credited: 'Récupération identifiée du {{start}} au {{end}}.',
  rule: 'Règle habituelle : récupération en bloc avant la fin de la troisième semaine suivante, rattachée à un autre repos d’au moins 9 h (articles 8.6b et 8.7 du règlement 561/2006). Les dérogations exigent une vérification distincte.',
}
