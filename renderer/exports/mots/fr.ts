import { expenseCategories } from '../../texts/fr/expenseCategories'

/** The words of all reports; French is the reference. Texts stand as reports print them, dashes and apostrophes included. */
export const fr = {
  // Titles, headers and footers
  activites: 'Activités',
  resume: 'Résumé',
  exportResume: 'Export Résumé',
  exportActivites: 'Export Activités',
  sousTitreResume: 'Rapport des activités par jour',
  sousTitreActivites: 'Détail des activités de la période',
  conducteur: 'Conducteur',
  periode: 'Période',
  nombreLignes: 'Nombre de lignes',
  distanceTotale: 'Distance totale',
  nombreActivites: "Nombre d'activités",
  rapport: 'Rapport',
  jours: 'Jours',
  exporteLe: 'Exporté le',
  badge: 'Gestion des heures de conduite',
  generePar: 'Généré par Velmora',
  pied: 'Document généré par VELMORA - Application de lecture de carte conducteur',
  genere: 'Généré le',
  carte: 'Carte',
  page: 'Page',
  semaine: 'Semaine',

  // Columns, activity words and totals
  date: 'Date',
  conduite: 'Conduite',
  travail: 'Travail',
  autreTravail: 'Autre Travail',
  dispo: 'Disponibilité',
  tempsService: 'Temps de service',
  amplitude: 'Amplitude',
  nuit: 'Nuit',
  repos: 'Repos',
  distance: 'Distance',
  debutDate: 'Date début',
  debutHeure: 'Heure début',
  finDate: 'Date fin',
  finHeure: 'Heure fin',
  type: 'Type',
  duree: 'Durée',
  plaque: 'Immatriculation',
  remarques: 'Remarques',
  sansActivite: 'Aucune activité',
  total: 'TOTAL',
  totalMois: 'TOTAL DU MOIS',
  inconnu: 'Inconnu',
  autre: 'Autre',
  manuel: 'Saisie manuelle',
  courtRepos: 'Repos court',
  longRepos: 'Long repos (≥9h)',
  vehicule: 'Véhicule',

  // Duty periods, duty timeline and notes
  totalServicesFinis: 'Total des services terminés dans la période',
  serviceHorsTotal: 'Hors du total de la période',
  aucunServiceTermine: 'Aucun service terminé ce jour',
  distanceCarte: 'Kilométrage de la carte',
  embauche: "Heure d'embauche",
  debauche: 'Heure de débauche',
  noteAmplitudeServiceTermine:
    'Le total du mois additionne les amplitudes des services qui se terminent pendant le mois.',
  noteAmplitudeJour:
    'Le total du mois additionne les amplitudes affichées. Chaque service compte à sa date de départ. Si plusieurs services commencent le même jour, le relevé retient le plus long.',
  noteKm: 'Kilomètres de la journée carte, indiqués une seule fois par date.',
  noteFrais: 'Frais à leur date d’enregistrement, indiqués une seule fois par date.',
  lendemain: 'le lendemain',
  veille: 'la veille',
  jourSuivant: 'J+',
  timelineService: 'Timeline - Service',
  service: 'Service',
  aucunService: 'Aucun service sur cette période.',
  precedent: 'Commencé avant cette période',
  intervalles: 'Sans activité affichée',
  periodeInvalide: 'Période de timeline invalide.',
  vehiculeFeuille: 'Heures véhicule',

  // Expenses
  frais: 'Frais',
  fraisTitre: 'Frais et indemnités',
  fraisAucun: 'Aucun frais pour cette période.',
  totalFrais: 'Total des frais',
  zone: 'Zone',
  quantite: 'Quantité',
  tarif: 'Tarif',
  tarifUnitaire: 'Tarif unitaire',
  montant: 'Montant',
  national: 'National',
  international: 'International',
  ...expenseCategories,

  // Monthly infraction report
  rapportInfraction: 'Rapport d’infraction',
  debutFin: 'Début / fin (heure locale)',
  evenementDetails: 'Événement / détails',
  dureeCumul: 'Durée / cumul',
  gravite: 'Gravité',
  suspecte: 'À vérifier',
  mineure: 'Mineure',
  serieuse: 'Sérieuse',
  tres_serieuse: 'Très sérieuse',
  fuseau: 'Fuseau horaire',
  evaluee: 'Analyse évaluée le',
  infractions: 'Infractions détectées',
  signalements: 'Signalements à vérifier',
  aucuneInfraction: 'Aucune infraction détectée pour ce mois dans les données analysées.',
  anomalies: 'Anomalies et signalements à vérifier',

  // Explanations of events
  detailCompensation:
    'Réduction de {{minutes}} min du repos commencé le {{start}}. Aucun bloc de récupération rattachable à un repos d’au moins 9 h avant le {{end}} ({{zone}}) sur un historique continu. Règlement 561/2006, articles 8.6b et 8.7. Les justificatifs exceptionnels doivent être examinés séparément.',
  detailTravailHebdo:
    'Minimum enregistré {{work}}, plafond {{limit}}, semaine du {{start}} ({{zone}}). Seules la conduite et l’autre travail entrent dans ce minimum. La disponibilité en est exclue. R3312-50. Les prolongations exceptionnelles de R3312-52 restent à justifier. Les moyennes sur plusieurs mois ne sont pas contrôlées.',
  detailHebdo:
    'Fin du repos précédent {{start}}. Le prochain repos d’au moins 24 h devait commencer au plus tard le {{end}} ({{zone}}). Retard observé {{delay}}.',
  detailHebdoException:
    'Service occasionnel. Report possible jusqu’à 12 périodes de 24 h sous conditions (art. 8.6a). Vérifier le voyage et ses justificatifs. Aucune dérogation n’est validée automatiquement.',
  detailHebdoRegle:
    'Article 8.6. Six périodes réelles de 24 h. Les dérogations éventuelles de l’article 12 restent à justifier.',
  detailTardif:
    'Dernier début possible {{deadline}} ({{zone}}). Le bloc de repos a commencé à {{start}}. Retard {{delay}}.',
  detailDeuxSemaines: 'Semaines du {{first}} au {{last}} ({{zone}}).',
  detailAffectation:
    'Chaque paire peut être satisfaite séparément. Aucune affectation commune des repos ne satisfait toutes les paires sans double comptage.',
  detailNormal: 'Aucun repos normal de 45 h dans les paires concernées. Repos réduit le plus long {{duration}}.',
  detailNombre:
    'Impossible d’établir la présence de deux repos hebdomadaires dont au moins un normal. Le repos insuffisant à retenir doit être vérifié.',
  detailTransportInternational:
    'Marchandises. Vérifier le caractère international du transport, les pays où les repos ont été pris et la règle des quatre semaines avant de conclure (art. 8.6).',
  detailTransportOccasionnel:
    'Service occasionnel de voyageurs. Vérifier la dérogation et les justificatifs du voyage (art. 8.6a).',
  detailLimiteDeuxSemaines:
    'Articles 8.6 et 8.9. Ce contrôle ne valide ni les compensations ni les autres conditions de dérogation.',
  detailContinu:
    'Durée {{duration}}, limite 4 h 30. Cumul observé hors pauses et autres activités. Une éventuelle dérogation au titre de l’article 12 nécessite une justification séparée.',
}

/** The words of the reports in one language: every key, and no empty text. */
export type LibellesExport = Readonly<Record<keyof typeof fr, string>>
