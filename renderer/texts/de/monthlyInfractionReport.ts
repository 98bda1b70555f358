export const monthlyInfractionReport = {
  title: 'Bericht über Verstöße',
  exporting: 'Bericht wird erstellt …',
  saved: 'Der Bericht des gewählten Monats wurde als PDF gespeichert.',
  error: 'Der Bericht konnte nicht gespeichert werden. Versuchen Sie es erneut.',
}
