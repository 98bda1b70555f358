export const settings = {
  title: 'Paramètres',
  tabs: {
    general: 'Général',
    rules: 'Réglementation',
    appearance: 'Apparence',
    privacy: 'Confidentialité',
  },
  language: "Langue de l'interface / Language",
  system: {
    title: 'Système (Arrière-plan)',
    desc: 'Personnalisez le comportement de Velmora en arrière-plan.',
    autostart: 'Démarrage automatique',
    autostart_desc: "Lancer Velmora discrètement en arrière-plan au démarrage de l'ordinateur.",
    open_on_card: "Ouvrir à l'insertion de carte",
    open_on_card_desc: "Ouvrir automatiquement l'application lorsqu'une carte est insérée dans le lecteur.",
  },
  timezone: 'Fuseau horaire du conducteur',
  timezone_desc: 'Les activités sont enregistrées en UTC sur la carte. Ce fuseau sert à les convertir en heure locale.',
  timezone_scope: "S'applique aux prochaines lectures. Les journées déjà enregistrées ne sont pas recalculées.",
  calculations: {
    title: 'Calculs & Règles',
    desc: 'Ces réglages déterminent quelles règles sont appliquées à vos journées lors de la détection des infractions.',
  },
  regime_transport: 'Transport de voyageurs',
  regime_transport_desc:
    'Sélectionne le jeu de règles nationales appliqué. Laissez décoché pour le transport de marchandises.',
  service_voyageurs: 'Service voyageurs habituel',
  services_voyageurs: {
    non_defini: 'Choisir le service',
    regulier: 'Régulier non urbain (ligne > 50 km)',
    occasionnel: 'Occasionnel',
    demande: 'À la demande',
  },
  service_save_error: 'Le service n’a pas pu être enregistré. Réessayez.',
  service_scope:
    'Profil du conducteur, appliqué aussitôt à toutes les activités. Réservé à une activité homogène non urbaine soumise à la RSE ; les changements de métier et les périodes mixtes ne sont pas encore gérés.',
  voyageurs_supported:
    'Contrôles pris en charge : conduite journalière (9 h, jusqu’à 10 h deux fois par semaine), conduite sur une semaine (56 h) et deux semaines consécutives (90 h), repos journalier (11 h, réductions à 9 h et 3 h + 9 h), délai du repos hebdomadaire (6 × 24 h, signalement à vérifier en occasionnel), répartition des repos sur deux semaines avec vérification des dérogations, pauses de conduite (dont le fractionnement occasionnel depuis le 22 mai 2024), pauses de travail, travail de nuit au-delà de 10 h, travail effectif au-delà de 12 h et amplitude selon le service. En équipage, les limites de conduite (journalière, 56 h et 90 h), le repos journalier (9 h dans 30 h si l’équipage est attesté) et l’amplitude sont contrôlés.',
  voyageurs_unsupported:
    'Contrôle non pris en charge : conduite de nuit limitée à 4 h, validation de la dérogation internationale sur quatre semaines, compensations liées aux dérogations internationales ou occasionnelles, longues absences traversant plus de deux semaines, ferry/train, justification de la dérogation voyageurs à 25 h, validation de la dérogation des 12 jours, quotas et autorisations de travail entre 10 et 12 h, autorisations de prolongation d’amplitude, travail effectif et pauses en équipage. Une absence d’alerte ne valide pas ces situations.',
  voyageurs_eu_limits:
    'Les dérogations aux repos pour le transport de voyageurs, les repos en ferry ou en train et les longues absences demandent une vérification individuelle.',
  voyageurs_inactive:
    'Contrôles voyageurs non activés : choisissez un service dans les paramètres et vérifiez que votre activité est soumise à la RSE.',
  rse_exemption: 'Exemption RSE (Collecte de lait, etc.)',
  rse_exemption_desc: "Masque les infractions liées à la conduite et aux repos RSE si vous n'y êtes pas soumis",
  pause6h_strict: 'Pause 30 min exigée avant la 6e heure',
  pause6h_strict_desc:
    "Activé : les 30 min de pause doivent être cumulées avant d'atteindre 6h de service. Désactivé (défaut) : 30 min cumulables n'importe où dans l'amplitude ≤ 9h (pauses ≥ 15 min uniquement).",
  night_hours: {
    title: 'Heures de nuit',
    desc: "Plage horaire considérée comme travail de nuit pour les calculs de salaire, statistiques et l'affichage de la timeline.",
    debut: 'Début de nuit (ex: 21)',
    fin: 'Fin de nuit (ex: 6)',
  },
  theme: 'Thème',
  dark_mode: 'Mode sombre',
  vehicle_icon: {
    title: 'Icône véhicule',
    desc: "Choisissez l'icône qui représente le mieux le véhicule que vous conduisez (affichée à côté des immatriculations).",
    options: {
      truck: 'Camion',
      semi: 'Semi',
      bus: 'Autocar',
      van: 'Tracteur',
      car: 'Voiture',
    },
  },
  activity_colors: 'Couleurs des activités',
  colors_autosave: 'Les couleurs sont enregistrées automatiquement.',
  activities: {
    conduite: 'Conduite',
    repos: 'Repos',
    longRepos: 'Long repos',
    longRepos_desc: 'Avec motif rayé',
    disponibilite: 'Disponibilité',
    autreTravail: 'Autre travail',
    travail: 'Travail',
  },
  preview_title: 'Aperçu en temps réel',
  success_msg: 'Enregistré',
  reset: 'Réinitialiser',
  privacy: 'Confidentialité',
  privacy_desc:
    'Avec votre accord, Velmora transmet l’identifiant de l’installation, le numéro de carte du profil conducteur et des compteurs d’utilisation, dont les lectures, les jours analysés et les XP. Pour le décompte par pays, Velmora envoie le pays d’émission et une empreinte de la carte qui permet de la compter une seule fois.',
  stats_share: 'Partager les statistiques d’utilisation',
  stats_share_desc: 'Participez au classement mondial XP et à la répartition des cartes par pays d’émission.',
}
