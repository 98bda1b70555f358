export const weeklyWork = {
  category: 'Categoria no transporte de mercadorias (assalariado)',
  categories: {
    non_defini: 'Por definir',
    grand_routier: 'Motorista de longo curso — 56 h',
    autre_roulant: 'Outro trabalhador móvel — 52 h',
    messagerie_fonds: 'Entrega de encomendas / transporte de valores — 48 h',
    hors_champ: 'Independente / fora deste regime',
  },
  scope:
    'Confirme a sua categoria profissional junto da sua entidade patronal. Esta verificação destina-se aos assalariados abrangidos pelo artigo R3312-34 da lei francesa. A escolha aplica-se de imediato a todo o histórico; as mudanças de categoria no passado não são tidas em conta.',
  calculation:
    'Verificação do limite numa semana de segunda-feira a domingo: mínimo comprovado pela condução e pelo outro trabalho. A disponibilidade e o tempo como acompanhante não contam; a ausência de alertas não valida o total. As médias de vários meses e as derrogações excecionais não são verificadas.',
  inactive: 'A verificação do tempo de serviço semanal está inativa para este perfil.',
  settings: 'Definições',
  week: 'Semana de {{date}}',
}
