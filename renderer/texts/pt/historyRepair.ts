export const historyRepair = {
  evidence: 'Leitura conservada: {{file}}',
  noEvidence: 'nenhuma disponível',
  timeTypes: {
    '0': 'Repouso',
    '1': 'Disponibilidade',
    '2': 'Outro trabalho',
    '3': 'Condução',
  },
  reasons: {
    borne_suivante: 'Reconstituída a partir dos registos seguintes',
    changement_heure: 'Correção da mudança de hora',
    lecture_conservee: 'Atividade confirmada pela leitura conservada',
    marqueur_minuit: 'Marca da meia-noite',
    decalage_un_jour: 'Desvio de um dia',
  },
  title: 'Reparar os horários do histórico',
  available: 'Há uma correção do histórico disponível',
  offer: 'Alguns horários antigos podem ser corrigidos. Consulte as alterações antes de as aplicar.',
  review: 'Ver a correção',
  later: 'Mais tarde',
  noHistory: 'Este condutor ainda não tem histórico.',
  working: 'Análise ou cópia de segurança em curso…',
  repaired:
    'A reparação foi guardada e os dados locais foram recarregados. Pode voltar aqui para anular a reparação, enquanto não houver uma nova leitura ou alteração.',
  restored: 'Foi restaurada a versão anterior à reparação.',
  summary: 'Atividades que podem ser reparadas: {{count}}. Datas abrangidas: {{days}}.',
  remaining: 'Divergências de horário ainda por resolver: {{count}}. Não constituem infrações.',
  guarantees:
    'Os dias, os quilómetros e as correções manuais são conservados. As alterações justificadas de duração ou de atividade são apresentadas abaixo. Antes de qualquer escrita, é feita uma cópia de segurança própria.',
  metric: 'Resultado local',
  before: 'Antes',
  after: 'Depois',
  events: 'Infrações e situações a verificar',
  score: 'VelmoScore local',
  recalculation:
    'As infrações são recalculadas com as regras desta versão, como após uma leitura do cartão. A pontuação local pode mudar. Esta operação não repara as pontuações antigas da classificação online.',
  dates: 'Datas abrangidas e exemplos',
  local: 'Hora local',
  undoDescription:
    'A cópia de segurança da última reparação está disponível. A anulação restaura também as infrações anteriores. Só é possível se os dados e as definições não tiverem mudado desde então.',
  undo: 'Anular a última reparação',
  apply: 'Fazer cópia e reparar',
  analyse: 'Analisar o histórico',
  close: 'Fechar',
  settings:
    'Analise os horários antigos, consulte uma correção ou anule a última reparação. A análise não altera nenhum ficheiro.',
}
