export const components = {
  manual_activity: {
    title: 'Adicionar uma atividade manual',
    desc: 'Registe manualmente uma atividade em {{date}}. Pode ser útil para os períodos de condução de um veículo ligeiro ou em caso de esquecimento do cartão.',
    type: 'Tipo',
    start: 'Início',
    end: 'Fim',
    invalid_time: 'Escreva as horas como 08:30, de 00:00 a 24:00.',
    end_before_start: 'A atividade tem de terminar depois de começar, no mesmo dia.',
    save: 'Adicionar',
  },
  activity_override: {
    title: 'Alterar a atividade',
    desc: 'Escolha o novo tipo para este bloco de atividade. A alteração mantém-se mesmo após uma nova leitura do cartão.',
    new_type: 'Atividade',
    save: 'Guardar',
    delete: 'Repor',
  },
  activity_types: {
    conduite: 'Condução',
    travail: 'Outro trabalho',
    repos: 'Repouso',
    disponibilite: 'Disponibilidade',
  },
}
