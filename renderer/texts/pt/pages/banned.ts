export const banned = {
  title: 'Acesso proibido',
  description: 'O acesso a esta aplicação foi suspenso para esta conta.',
  admin_message: 'Mensagem do administrador',
  quit: 'Sair da aplicação',
  error_code: 'Código de erro',
}
