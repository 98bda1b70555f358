export const weeklyWork = {
  category: 'Categoría de mercancías (asalariado)',
  categories: {
    non_defini: 'Por definir',
    grand_routier: 'Conductor de larga distancia — 56 h',
    autre_roulant: 'Otro personal de conducción — 52 h',
    messagerie_fonds: 'Paquetería / transporte de fondos — 48 h',
    hors_champ: 'Autónomo / fuera de este régimen',
  },
  scope:
    'Pregunte a su empresa cuál es su categoría profesional. Este control se aplica a los asalariados sujetos al régimen francés del artículo R3312-34. La elección se aplica de inmediato a todo el historial; no se tienen en cuenta los cambios de categoría del pasado.',
  calculation:
    'Control del límite semanal, de lunes a domingo: mínimo demostrado por la conducción y los otros trabajos. No cuentan la disponibilidad ni el tiempo de acompañante; que no haya alertas no valida el total. No se comprueban las medias de varios meses ni las excepciones extraordinarias.',
  inactive: 'El control del tiempo de servicio semanal está inactivo para este perfil.',
  settings: 'Ajustes',
  week: 'Semana del {{date}}',
}
