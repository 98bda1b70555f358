export const weeklyWork = {
  category: 'Catégorie marchandises (salarié)',
  categories: {
    non_defini: 'À définir',
    grand_routier: 'Grand routier / longue distance — 56 h',
    autre_roulant: 'Autre personnel roulant — 52 h',
    messagerie_fonds: 'Messagerie / convoyeur de fonds — 48 h',
    hors_champ: 'Indépendant / hors de ce régime',
  },
  scope:
    'Choisissez votre catégorie professionnelle auprès de votre employeur. Ce contrôle vise les salariés relevant du régime français R3312-34. Le choix s’applique aussitôt à tout l’historique ; les changements de catégorie dans le passé ne sont pas gérés.',
  calculation:
    'Contrôle du plafond sur une semaine du lundi au dimanche : minimum prouvé par la conduite et l’autre travail. Disponibilité et accompagnement non comptés ; l’absence d’alerte ne valide pas le total. Moyennes sur plusieurs mois et dérogations exceptionnelles non vérifiées.',
  inactive: 'Contrôle du temps de service hebdomadaire inactif pour ce profil.',
  settings: 'Paramètres',
  week: 'Semaine du {{date}}',
}
