export const banned = {
  title: 'Acceso bloqueado',
  description: 'Se ha suspendido el acceso de esta cuenta a la aplicación.',
  admin_message: 'Mensaje del administrador',
  quit: 'Salir de la aplicación',
  error_code: 'Código de error',
}
