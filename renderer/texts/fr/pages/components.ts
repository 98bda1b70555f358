export const components = {
  manual_activity: {
    title: 'Ajouter une activité manuelle',
    desc: 'Saisissez manuellement une activité pour le {{date}}. Cela peut être utile pour les périodes de conduite VL ou les oublis de carte.',
    type: 'Type',
    start: 'Début',
    end: 'Fin',
    save: 'Ajouter',
  },
  activity_override: {
    title: "Modifier l'activité",
    desc: "Choisissez le nouveau type pour ce bloc d'activité. Cette modification sera conservée même après une nouvelle lecture de carte.",
    new_type: 'Activité',
    save: 'Enregistrer',
    delete: 'Réinitialiser',
  },
  activity_types: {
    conduite: 'Conduite',
    travail: 'Travail',
    repos: 'Repos',
    disponibilite: 'Disponibilité',
  },
}
