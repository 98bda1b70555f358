export const components = {
  manual_activity: {
    title: 'Ajouter une activité manuelle',
    desc: 'Saisissez manuellement une activité pour le {{date}}. Cela peut être utile pour les périodes de conduite VL ou les oublis de carte.',
    type: 'Type',
    start: 'Début',
    end: 'Fin',
    invalid_time: 'Écrivez les heures comme 08:30, de 00:00 à 24:00.',
    end_before_start: 'L’activité doit finir après son début, le même jour.',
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
