export const questionnaire = {
  welcome_title: 'Bienvenue sur Velmora !',
  welcome_subtitle: "Aidez-nous à améliorer l'application en répondant à quelques questions",
  source: {
    title: '📍 Comment avez-vous découvert Velmora ?',
    placeholder: 'Sélectionnez une option',
    options: {
      search: 'Moteur de recherche (Google, Bing...)',
      referral: 'Recommandation d’un collègue ou d’un ami',
      forum: 'Forum routier',
      social: 'Réseaux sociaux (Facebook, Instagram...)',
      discord: 'Discord',
      other: 'Autre',
    },
  },
  profile: {
    title: '👤 Quel est votre profil ?',
    placeholder: 'Sélectionnez votre profil',
    options: {
      international: 'Conducteur routier international',
      regional: 'Conducteur régional/national',
      urban: 'Conducteur urbain',
      manager: 'Gérant d’entreprise de transport',
      instructor: 'Formateur/Enseignant',
      other: 'Autre',
    },
  },
  stats: {
    title: '📊 Statistiques d’utilisation',
    question: 'Acceptez-vous de partager vos statistiques d’utilisation avec Velmora ?',
    help_intro: 'Ces données nous aident à :',
    help_1: "Comprendre comment améliorer l'application",
    help_2: 'Prioriser les nouvelles fonctionnalités',
    help_3: 'Compter les cartes par pays d’émission',
    privacy:
      'Les statistiques incluent l’identifiant de votre installation, le numéro de carte de votre profil conducteur et vos compteurs de lectures, de jours analysés et d’XP. Pour le décompte par pays, Velmora envoie le pays d’émission et une empreinte de la carte.',
    accept: "Oui, j'accepte",
    decline: 'Non merci',
  },
  submit: 'Valider et continuer',
  submitting: 'Envoi en cours...',
  settings_hint: 'Ces paramètres peuvent être modifiés plus tard dans la page Paramètres',
  error: {
    select_source: 'Veuillez sélectionner comment vous avez découvert Velmora.',
    select_profile: 'Veuillez sélectionner votre profil.',
    send_failed:
      "Impossible d'envoyer les données (pas de connexion Internet ?). Vous pouvez continuer à utiliser Velmora normalement.",
    unknown: 'Une erreur est survenue. Vous pouvez continuer à utiliser Velmora.',
  },
}
