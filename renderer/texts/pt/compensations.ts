export const compensations = {
  title: 'Compensações de repouso',
  intro:
    'Acompanhamento das compensações de repouso. Uma compensação pendente ou a verificar não penaliza a pontuação.',
  refresh: 'Atualizar as compensações',
  loading: 'A analisar as compensações…',
  error:
    'Não foi possível carregar o acompanhamento. Tente novamente com o botão Atualizar; um resultado vazio não vale como validação.',
  exempt: 'O acompanhamento das compensações está desativado porque este perfil está isento das regras sociais da UE.',
  serviceRequired:
    'Escolha o seu tipo de serviço de passageiros nas definições para ativar o acompanhamento das compensações.',
  settings: 'Abrir as definições',
  observed: 'Dados observados até {{date}} · {{zone}}',
  partial: 'Alguns períodos estão incompletos ou são contraditórios. A ausência de alertas não valida esses períodos.',
  empty: 'Nenhuma compensação identificada nos períodos que é possível analisar.',
  more: 'Ver mais linhas ({{count}})',
  less: 'Reduzir a lista',
  foundGroup: 'Compensações encontradas, com reservas a examinar ({{count}})',
  coveredGroup: 'Repousos cobertos ({{count}})',
  regulatoryReview: 'A compensação está identificada; falta verificar em pormenor se cumpre as regras.',
  reduced: 'repouso reduzido de {{duration}}',
  found: 'Compensação encontrada',
  inconclusive: 'Sem conclusão possível',
  states: {
    couverte: 'Coberto',
    en_attente: 'Pendente',
    compensee: 'Coberto',
    depassee: 'Prazo ultrapassado',
  },
  foundAmount: 'encontradas dentro do prazo',
  missingAmount: 'em falta no fim do prazo',
  coveredAmount: 'cobertas',
  historicalAmount: 'de redução examinada',
  potential: 'possivelmente a compensar',
  toRecover: 'a compensar',
  foundAt: 'Compensação identificada em {{date}}',
  pastDeadline: 'Prazo terminado:',
  neutralDeadline: 'Prazo:',
  deadline: 'A concluir antes de',
  restRange: 'Repouso de {{start}} a {{end}}.',
  calculation: '45 h − {{rest}} = {{debt}} a compensar num só bloco, se este repouso reduzido for considerado.',
  historicalCalculation:
    'Redução examinada na altura: 45 h − {{rest}} = {{debt}}. Este valor não é uma compensação pedida hoje.',
  incompletePeriod:
    'O período contínuo utilizável vai de {{start}} a {{end}}. Não permite determinar a distribuição semanal deste repouso. As compensações só são procuradas nesse período; uma interrupção ou o fim do histórico não provam que falte uma compensação.',
  reasons: {
    obligation: 'Este repouso reduzido é necessário para a distribuição semanal no período analisado.',
    affectation:
      'São possíveis várias atribuições ou repousos adicionais. Não é possível determinar de forma única a redução e o seu prazo.',
    historique:
      'O histórico é demasiado curto ou tem interrupções e não permite tirar conclusões. Uma data ultrapassada não prova, por si só, que falte uma compensação.',
    derogation:
      'O serviço ocasional ou uma sucessão de repousos reduzidos exige a verificação das derrogações e dos respetivos comprovativos.',
    rattachement:
      'Ainda é possível ligar a compensação a outro repouso, mas essa ligação não pode ser validada sem reatribuir outros repousos ou sem risco de dupla contagem.',
    absence:
      'O prazo terminou num histórico contínuo e não foi encontrada nenhuma compensação suficiente num só bloco, nem mesmo ligada a um repouso mínimo de 9 h.',
    limite: 'O número de possibilidades impede uma conclusão automática. Não se afirma que falte uma compensação.',
  },
  reserves: {
    repos_reduits_successifs:
      'Há repousos semanais reduzidos seguidos. O Velmora não validou a sua atribuição nem as condições de uma eventual derrogação. Isto não significa que falte a compensação.',
    occasionnel: 'As condições particulares do serviço ocasional não são validadas automaticamente.',
  },
  coveredExplanation:
    'Não é certo que exista a obrigação de compensar, mas foi identificada uma compensação suficiente antes de todos os prazos possíveis, sem dupla contagem. Não é assinalada nenhuma compensação em falta.',
  support: 'Ligada ao repouso de {{start}} a {{end}}.',
  reserved: 'Repouso reservado para as outras obrigações: {{duration}}.',
  proposed: 'Compensação possível de {{start}} a {{end}}.',
  credited: 'Compensação identificada de {{start}} a {{end}}.',
  rule: 'Regra habitual: compensação num só bloco antes do fim da terceira semana seguinte, ligada a outro repouso de, pelo menos, 9 h (artigo 8.º, n.º 6-B, e artigo 8.º, n.º 7, do Regulamento (CE) n.º 561/2006). As derrogações exigem uma verificação separada.',
}
