export const banned = {
  title: 'Accès Interdit',
  description: "L'accès à cette application a été suspendu pour ce compte.",
  admin_message: "Message de l'administrateur",
  quit: "Quitter l'application",
  error_code: 'Code erreur',
}
