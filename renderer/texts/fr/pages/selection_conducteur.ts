export const selection_conducteur = {
  title: 'Sélectionner votre compte',
  subtitle: 'Plusieurs conducteurs détectés sur cet appareil',
  no_driver: 'Aucun conducteur trouvé',
  select_error: 'Erreur lors de la sélection du conducteur : {{error}}',
  delete_error: 'Erreur lors de la suppression : {{error}}',
  add_driver: 'Ajouter un nouveau conducteur',
  delete_hint: 'Supprimer ce conducteur',
  delete_title: 'Supprimer le conducteur',
  delete_item: 'Supprimer {{name}} ?',
  delete_detail:
    'Tout son historique sera définitivement supprimé de cet ordinateur, avec ses notes, ses frais et ses fichiers de carte. Ce qui est sur le serveur y reste.',
  delete_confirm: 'Supprimer',
  delete_cancel: 'Annuler',
}
