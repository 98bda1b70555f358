export const carte = {
  title: 'Carte des positions',
  empty_title: 'Aucune session enregistrée',
  empty_desc: 'Lisez votre carte conducteur pour récupérer les lieux de prise et de fin de service.',
  sessions_count_one: '{{count}} session',
  sessions_count_other: '{{count}} sessions',
  positions_count_one: '{{count}} position',
  positions_count_other: '{{count}} positions',
  session_open: 'carte encore insérée',
  session_start: 'Prise de service',
  session_end: 'Fin de service',
  sampling_note:
    'Une position est relevée toutes les 3 h de conduite cumulée. Les points ne sont pas reliés : le trajet entre deux relevés est inconnu.',
  session_sans_position: 'Aucune position pour cette session',
  session_sans_position_desc:
    "Une position n'est relevée que toutes les 3 h de conduite cumulée, et seules les unités embarquées de 2e génération enregistrent les coordonnées de prise et de fin de service.",
  gen1_title: 'Carte de 1re génération : positions indisponibles',
  gen1_desc:
    'Votre carte enregistre vos sessions et votre kilométrage, mais pas de coordonnées GPS. Seules les cartes « tachygraphe intelligent » les contiennent.',
}
