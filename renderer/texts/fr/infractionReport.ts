export const infractionReport = {
  noticeTitle: 'Demander une vérification',
  noticeSubject: 'Vérification d’un signalement',
  title: 'Signaler une infraction',
  report: 'Signaler',
  warningTitle: 'Détection des infractions en cours de développement',
  foreignCardScope:
    'Pour cette carte émise hors de France, Velmora vérifie les règles européennes de conduite, de repos et de pause au travail selon le profil choisi.',
  warning:
    'Tous les contrôles ne sont pas encore pris en charge. Selon votre activité et votre situation, des erreurs ou des omissions sont possibles. Vous pouvez signaler un résultat qui vous semble incorrect ; l’absence d’alerte ne garantit pas la conformité.',
  privacy:
    'En envoyant, vous transmettez au support votre nom, la version de l’application, votre système, l’événement concerné, votre numéro de carte, vos paramètres réglementaires et les activités de la période indiquée, avec leurs horaires et véhicules. Vous pouvez consulter la pièce jointe avant l’envoi.',
  range: 'Du {{start}} au {{end}} : {{count}} activités jointes ({{size}} Ko).',
  current:
    'Extrait du dernier historique disponible : il peut avoir changé depuis le calcul de ce résultat. Les jours absents ne sont pas reconstitués.',
  preview: 'Consulter les données transmises',
  comment: 'Expliquez ce qui vous semble incorrect (obligatoire)',
  loading: 'Préparation de l’extrait…',
  send: 'Envoyer au support',
  sending: 'Envoi…',
  sendError: 'Envoi non confirmé. Consultez le Support avant de réessayer pour éviter un doublon.',
  tooLarge: 'La pièce jointe dépasse 5 Mo. Contactez le support ; aucune activité ne sera retirée silencieusement.',
  cancel: 'Annuler',
  close: 'Fermer',
  blocked:
    'Un signalement a déjà été envoyé ou tenté dans cette conversation. Expliquez vos autres remarques dans le même échange avec le support, sans joindre un nouveau signalement.',
  openSupport: 'Continuer dans le Support',
  limit:
    'Un seul rapport joint par conversation ouverte. Pour plusieurs erreurs, choisissez un exemple et expliquez les autres au support.',
  greeting:
    'Commencez par « Bonjour » ou « Bonsoir », puis expliquez le problème. La salutation est obligatoire pour envoyer le signalement.',
  placeholder: 'Bonjour, je pense que ce résultat est incorrect parce que…',
}
