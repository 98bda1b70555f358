export const infractions = {
  title: 'Calendário das infrações',
  subtitle: 'A sua atividade, dia a dia, por cores',
  no_driver: 'Nenhum condutor selecionado',
  legend: {
    no_infraction: 'Sem infrações',
    suspect: 'Situações a verificar',
    minor: 'Infração leve',
    serious: 'Infração grave',
    very_serious: 'Infração muito grave',
    back_to_calendar: 'Voltar ao calendário',
    no_results: 'Nenhuma infração deste tipo',
  },
  rest_shortfall: 'Repouso em falta',
  start_delay: 'Atraso de {{duration}}',
  rest_start_deadline: 'Hora-limite para o início do repouso · {{time}}',
  notices: {
    badge: 'Situação a verificar',
    count_one: '{{count}} situação a verificar',
    count_many: '{{count}} situações a verificar',
    count_other: '{{count}} situações a verificar',
    empty: 'Nenhuma situação a verificar',
    context: 'Porque é preciso verificar',
  },
  prescription: {
    history: 'Histórico',
    days_left: 'dias restantes',
  },
  details: {
    title: 'Detalhes do dia',
    day_prefix: 'Dia',
    count_one: '{{count}} infração detetada',
    count_many: '{{count}} infrações detetadas',
    count_other: '{{count}} infrações detetadas',
    select_day: 'Selecione um dia no calendário',
    help_msg: 'Selecione um dia para consultar as infrações e as situações a verificar.',
    close: 'Fechar',
    understood: 'Compreendi estas regras',
  },
  items: {
    rule: 'A regra',
    council: 'O conselho',
    rse: '(regras sociais da UE)',
    labor_law: '(Código do Trabalho francês)',
    eu_working_time: '(tempo de trabalho na UE)',
  },
  content: {
    supplement: {
      titre: 'Período sem registo',
      regle:
        'O cartão foi retirado e não foi introduzida nenhuma atividade para este período, que vai do início do período desconhecido até à retoma documentada.',
      conseil: 'Verifique o período nos seus registos e complete as suas atividades quando voltar a inserir o cartão.',
    },
    disponibilite_equipage_verification: {
      titre: 'Disponibilidade em tripulação múltipla: qualificação a verificar',
      regle:
        'A disponibilidade em tripulação múltipla não prova nem trabalho efetivo, nem uma pausa, nem um repouso. Os contadores mantêm separados o mínimo de condução e o de outro trabalho; uma interrupção apenas possível não demonstra que falte uma pausa.',
      conseil:
        'Verifique as condições reais: veículo em movimento, ajuda prestada ao condutor, pausas realmente feitas. O tempo de serviço francês e a pausa de condução europeia seguem regras diferentes. Esta situação exige uma verificação, não é uma infração comprovada.',
    },
    carte_non_inseree: {
      titre: 'Dados suspeitos — cartão não inserido',
      regle:
        'Situação assinalada por uma versão antiga: uma atividade foi registada como trabalho com o cartão retirado. Deve ser verificada nos seus registos.',
      conseil: 'Confirme o seu repouso quando inserir o cartão.',
    },
    repos_45_9h: {
      titre: 'Pausas insuficientes (9 h de trabalho)',
      regle:
        'Após 9 horas de trabalho total (condução e outro trabalho), devem ter sido feitos, pelo menos, 45 minutos de pausa.',
      conseil:
        'A condução conta como trabalho: faça os 45 minutos de pausa antes de completar 9 horas de atividade total.',
    },
    repos_30_6h: {
      titre: 'Total de pausas insuficiente (> 6 h de trabalho)',
      regle: 'Para um trabalho total entre 6 h e 9 h, devem ter sido acumulados, pelo menos, 30 minutos de pausa.',
      conseil: 'É uma regra de acumulação: duas pausas de 15 minutos contam.',
    },
    travail_consecutif: {
      titre: 'Trabalho consecutivo sem pausa',
      regle: 'Não mais de 6 horas de trabalho consecutivas sem uma paragem de, pelo menos, 15 minutos.',
      conseil:
        'É uma regra de continuidade: uma única pausa de 15 minutos repõe o contador a zero, mesmo que o total das pausas continue baixo.',
    },
    travail_hebdomadaire_marchandises: {
      titre: 'Tempo de serviço semanal excedido',
      regle:
        'O artigo R3312-50 da lei francesa limita o tempo de serviço numa semana isolada: 56 h para os motoristas de longo curso, 52 h para os outros trabalhadores móveis e 48 h para a entrega de encomendas e o transporte de valores, consoante a categoria escolhida.',
      conseil:
        'O total apresentado é um mínimo: condução e outro trabalho registados, sem a disponibilidade e sem preencher as lacunas. Verifique a categoria e as atividades da semana. Os prolongamentos do artigo R3312-52 justificam-se separadamente. O nível laranja é um alerta interno, não uma classificação europeia nem uma coima.',
    },
    conduite_continue: {
      titre: 'Condução contínua excedida',
      regle:
        'Após 4 h 30 min de condução, é obrigatória uma pausa ininterrupta de 45 minutos. Pode ser substituída por 15 minutos seguidos de 30 minutos e, no serviço ocasional de passageiros, desde 22 de maio de 2024, por duas pausas de, pelo menos, 15 minutos que totalizem, pelo menos, 45 minutos.',
      conseil:
        'Pare antes de completar 4 h 30 min. A gravidade depende da duração atingida: menos de 5 h, de 5 h a menos de 6 h, 6 h ou mais. Se não estiver em tripulação múltipla, nem o trabalho nem a disponibilidade substituem uma pausa.',
    },
    travail_nuit: {
      titre: 'Trabalho noturno excedido',
      regle:
        'Se um período de trabalho incluir trabalho entre as 00:00 e as 05:00, o trabalho diário não pode ultrapassar 10 horas.',
      conseil:
        'Basta entrar no período noturno para o dia de trabalho ficar mais curto: planeie o regresso à base mais cedo.',
    },
    conduite_journaliere: {
      titre: 'Condução diária excedida',
      regle: 'A condução diária não pode ultrapassar 9 horas, ou 10 horas até duas vezes por semana.',
      conseil: 'Conte os seus dois dias de 10 horas: depois de os utilizar, não conduza mais de 9 horas por dia.',
    },
    conduite_hebdomadaire: {
      titre: 'Condução semanal excedida',
      regle:
        'A condução está limitada a 56 h por semana, de segunda-feira às 00:00 a domingo às 24:00 (Regulamento (CE) n.º 561/2006, artigo 4.º e artigo 6.º, n.º 2). Nem um repouso nem uma mudança de veículo repõem este total a zero.',
      conseil:
        'Planeie o total da semana. Uma derrogação do artigo 12.º justifica-se separadamente e não se deduz do cartão.',
    },
    conduite_deux_semaines: {
      titre: 'Condução excedida em duas semanas',
      regle:
        'Não mais de 90 h de condução em duas semanas de calendário consecutivas (artigo 6.º, n.º 3). É verificado cada par: semanas 1 e 2, depois 2 e 3.',
      conseil:
        'Após uma semana de 56 h, restam, no máximo, 34 h para a seguinte. O regresso excecional a casa do artigo 12.º não aumenta o limite de 90 h. Num histórico incompleto, a ausência de alertas não certifica nada.',
    },
    repos_analyse_incomplete: {
      titre: 'Análise dos repousos incompleta',
      regle:
        'Alguns períodos não podem ser verificados: dados em falta ou contraditórios, tripulação mista, trajeto de ferry ou de comboio impossível de verificar.',
      conseil:
        'Não é uma infração e a pontuação não muda. A ausência de alertas não valida nada nos períodos excluídos. Exportações antigas incoerentes podem exigir uma nova leitura ou uma nova importação a partir da origem.',
    },
    repos_derogation_voyageurs: {
      titre: 'Repouso no transporte de passageiros: derrogação a verificar',
      regle:
        'O artigo 8.º, n.º 2-A, permite, sob condições, um prazo de 25 h para um serviço ocasional com, no máximo, 7 h de condução, numa viagem de, pelo menos, 6 dias (uma utilização) ou 8 dias (duas utilizações).',
      conseil:
        'O cartão não prova a viagem nem o número de utilizações. Esta situação exige comprovativos, não é uma infração comprovada.',
    },
    repos_hebdomadaire_delai: {
      titre: 'Prazo do repouso semanal excedido',
      regle:
        'O repouso semanal seguinte começa, o mais tardar, seis períodos de 24 h após o fim do anterior (artigo 8.º, n.º 6). Um repouso regular dura, pelo menos, 45 h e um repouso reduzido, pelo menos, 24 horas consecutivas.',
      conseil:
        'O atraso mede-se em horas reais, mesmo quando muda a hora. Se o repouso seguinte não for conhecido, trata-se de um mínimo observado. As lacunas nos dados interrompem a verificação. A distribuição por duas semanas e as compensações são acompanhadas separadamente; as derrogações do artigo 12.º têm de ser justificadas.',
    },
    repos_hebdomadaire_derogation: {
      titre: 'Repouso semanal no transporte de passageiros: derrogação a verificar',
      regle:
        'O artigo 8.º, n.º 6-A, permite a um serviço ocasional adiar o repouso semanal até doze períodos de 24 h após um repouso semanal regular. Esta situação indica que os seis períodos habituais foram ultrapassados.',
      conseil:
        'Verifique a viagem, os repousos antes e depois, as condições de condução noturna e os comprovativos. O Velmora não valida nenhuma derrogação. Esta situação não baixa a pontuação e não é uma infração comprovada.',
    },
    compensation_repos: {
      titre: 'Compensação de repouso não efetuada',
      regle:
        'Regra habitual: compensação num só bloco antes do fim da terceira semana seguinte, ligada a outro repouso de, pelo menos, 9 h (artigo 8.º, n.º 6-B, e artigo 8.º, n.º 7). As derrogações verificam-se separadamente.',
      conseil:
        'O prazo terminou num histórico contínuo e não foi encontrado nenhum bloco suficiente, nem mesmo ligado a um repouso mínimo de 9 h.',
    },
    repos_deux_semaines_normal: {
      titre: 'Repouso semanal regular em falta',
      regle:
        'Em duas semanas de calendário consecutivas, são necessários, pelo menos, dois repousos semanais, dos quais um repouso regular de 45 h (artigo 8.º, n.º 6). Um repouso repartido por duas semanas conta para uma delas, com uma atribuição coerente nos pares seguintes.',
      conseil:
        'Foram encontrados repousos reduzidos, mas nenhum repouso regular suficiente. A gravidade apresentada baseia-se no repouso reduzido mais longo, ou seja, no mínimo demonstrável. Os pares vizinhos em falta são agrupados. As compensações são acompanhadas separadamente e as derrogações têm de ser verificadas.',
    },
    repos_deux_semaines_verification: {
      titre: 'Distribuição dos repousos a verificar',
      regle:
        'Não é possível confirmar a combinação habitual em duas semanas: repousos em número insuficiente, nenhum repouso regular ou atribuições incompatíveis. O detalhe indica as semanas e o motivo.',
      conseil:
        'No transporte de mercadorias, verifique a derrogação internacional: países dos dois repousos reduzidos, país de residência e de estabelecimento, quatro repousos, dos quais dois regulares, em quatro semanas. No serviço ocasional de passageiros, verifique a viagem e o artigo 8.º, n.º 6-A. Os países e os comprovativos não se deduzem do cartão. Esta situação não baixa a pontuação e não valida nenhuma derrogação.',
    },
    repos_journalier: {
      titre: 'Repouso diário insuficiente',
      regle:
        'O repouso diário regular é de 11 h, ou de 3 h seguidas de 9 h ininterruptas, por esta ordem, nas 24 h que se seguem ao fim do repouso anterior. Pode ser reduzido para 9 h até três vezes entre dois repousos semanais. Para uma tripulação múltipla comprovada, é de 9 h em 30 h.',
      conseil:
        'Se o repouso anterior terminar às 06:00, o repouso exigido tem de estar concluído antes das 06:00 do dia seguinte: começá-lo antes não basta. As lacunas, os horários contraditórios e as tripulações mistas não permitem tirar conclusões. O ferry, o comboio e as derrogações do artigo 12.º verificam-se separadamente.',
    },
    debut_repos_journalier_tardif: {
      titre: 'Início tardio do repouso diário',
      regle:
        'O repouso diário começou depois da hora-limite considerada pela análise. O atraso é o tempo decorrido entre essa hora-limite e o início do repouso.',
      conseil: 'Compare a hora-limite com o início do repouso nos seus registos.',
    },
    amplitude_voyageurs: {
      titre: 'Amplitude excedida no transporte de passageiros',
      regle:
        'Amplitude de referência: 12 h no serviço a pedido, 13 h no regular, 14 h no ocasional, 18 h em tripulação múltipla. Alguns prolongamentos até 14 h exigem interrupções e, no máximo, 9 h de trabalho efetivo (artigos R3312-9 a R3312-11 e R3312-28 da lei francesa).',
      conseil:
        'As autorizações administrativas e os acordos mais rigorosos não são verificados. As pausas antes e depois do serviço não fazem parte da amplitude.',
    },
    travail_voyageurs: {
      titre: 'Trabalho além de 12 h no transporte de passageiros',
      regle:
        'O limite habitual é de 10 h, com prolongamentos até 12 h sob condições (artigo D3312-6 da lei francesa). A verificação só assinala o trabalho além de 12 h.',
      conseil:
        'O número de prolongamentos, os acordos e as circunstâncias excecionais não são verificados. Entre 10 h e 12 h, a ausência de alertas não significa que o prolongamento esteja autorizado.',
    },
    amplitude: {
      titre: 'Amplitude máxima excedida',
      regle:
        'A amplitude (do início ao fim do serviço) não pode ultrapassar 15 h, o que deixa, pelo menos, 9 h de repouso em 24 h.',
      conseil: 'As longas esperas são a armadilha: um dia começado às 05:00 termina, o mais tardar, às 20:00.',
    },
    default: {
      titre: 'Situação a verificar',
      regle: 'Esta situação deve ser verificada antes de se concluir que há uma infração.',
      conseil: 'Verifique os dados do período e peça aconselhamento se a situação continuar por explicar.',
    },
  },
}
