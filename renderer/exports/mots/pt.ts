/*
 * Holds the Portuguese texts that reports print, one string for each key of the French reference.
 * The LibellesExport annotation ties the two lists together: a key missing here, or a misspelt one
 * written directly in the list, is a type error. Expense category names are kept apart, in the
 * Portuguese texts folder, and join the list through the spread. The index beside it stores the
 * list under pt, and libellesExport returns that same object on each call, so callers share it;
 * its type is read-only. An empty string would pass the type check, although the reference asks
 * for none.
 */
import { expenseCategories } from '../../texts/pt/expenseCategories'
import type { LibellesExport } from './fr'

/**
 * The place of the expenseCategories spread matters: it would replace a key of the same name
 * written above it, and a key written below would replace its own. Category names therefore have
 * to differ from the other keys. In the explanations, the zone placeholder follows dates and
 * times, whereas the zone key is a word of the expenses. Each placeholder must keep its exact
 * French name, since a renamed one still passes the type check: detailDeuxSemaines needs first,
 * last and zone. Sentences may reorder them, as detailCompensation does with start and minutes.
 * Article references follow Portuguese style: French 8.6a becomes "artigo 8.º, n.º 6-A".
 */
export const pt: LibellesExport = {
  // Titles, headers and footers
  activites: 'Atividades',
  resume: 'Resumo',
  exportResume: 'Relatório de resumo',
  exportActivites: 'Relatório de atividades',
  sousTitreResume: 'Atividades dia a dia',
  sousTitreActivites: 'Todas as atividades do período',
  conducteur: 'Condutor',
  periode: 'Período',
  nombreLignes: 'Número de linhas',
  distanceTotale: 'Distância total',
  nombreActivites: 'Número de atividades',
  rapport: 'Relatório',
  jours: 'Dias',
  exporteLe: 'Exportado em',
  badge: 'Gestão das horas de condução',
  generePar: 'Gerado pelo Velmora',
  pied: 'Documento gerado pelo VELMORA — aplicação de leitura de cartões de condutor',
  genere: 'Gerado em',
  carte: 'Cartão',
  page: 'Página',
  semaine: 'Semana',

  // Columns, activity words and totals
  date: 'Data',
  conduite: 'Condução',
  travail: 'Outro trabalho',
  autreTravail: 'Outro trabalho',
  dispo: 'Disponibilidade',
  tempsService: 'Tempo de serviço',
  amplitude: 'Amplitude',
  nuit: 'Trabalho noturno',
  repos: 'Repouso',
  distance: 'Distância',
  debutDate: 'Data de início',
  debutHeure: 'Hora de início',
  finDate: 'Data de fim',
  finHeure: 'Hora de fim',
  type: 'Tipo',
  duree: 'Duração',
  plaque: 'Matrícula',
  remarques: 'Observações',
  sansActivite: 'Sem atividade',
  total: 'TOTAL',
  totalMois: 'TOTAL DO MÊS',
  inconnu: 'Desconhecido',
  autre: 'Outro',
  manuel: 'Registo manual',
  courtRepos: 'Repouso curto',
  longRepos: 'Repouso longo (≥ 9 h)',
  vehicule: 'Veículo',

  // Duty periods, duty timeline and notes
  totalServicesFinis: 'Total dos serviços terminados no período',
  serviceHorsTotal: 'Fora do total do período',
  aucunServiceTermine: 'Nenhum serviço terminado neste dia',
  distanceCarte: 'Quilómetros do cartão',
  embauche: 'Hora de entrada',
  debauche: 'Hora de saída',
  noteAmplitudeServiceTermine: 'O total do mês soma as amplitudes dos serviços que terminam durante o mês.',
  noteAmplitudeJour:
    'O total do mês soma as amplitudes apresentadas. Cada serviço conta no dia em que começa. Se começarem vários serviços no mesmo dia, conta apenas o mais longo.',
  noteKm: 'Quilómetros do dia do cartão, indicados uma só vez por data.',
  noteFrais: 'Despesas na data em que foram registadas, indicadas uma só vez por data.',
  lendemain: 'dia seguinte',
  veille: 'véspera',
  jourSuivant: 'D+',
  timelineService: 'Cronologia - Serviço',
  service: 'Serviço',
  aucunService: 'Nenhum serviço neste período.',
  precedent: 'Começado antes deste período',
  intervalles: 'Sem atividade apresentada',
  periodeInvalide: 'Período da cronologia inválido.',
  vehiculeFeuille: 'Horas do veículo',

  // Expenses
  frais: 'Despesas',
  fraisTitre: 'Despesas e subsídios',
  fraisAucun: 'Nenhuma despesa neste período.',
  totalFrais: 'Total das despesas',
  zone: 'Zona',
  quantite: 'Quantidade',
  tarif: 'Valor',
  tarifUnitaire: 'Valor unitário',
  montant: 'Montante',
  national: 'Nacional',
  international: 'Internacional',
  ...expenseCategories,

  // Monthly infraction report
  rapportInfraction: 'Relatório de infrações',
  debutFin: 'Início / fim (hora local)',
  evenementDetails: 'Situação / pormenores',
  dureeCumul: 'Duração / total',
  gravite: 'Gravidade',
  suspecte: 'A verificar',
  mineure: 'Leve',
  serieuse: 'Grave',
  tres_serieuse: 'Muito grave',
  fuseau: 'Fuso horário',
  evaluee: 'Análise feita em',
  infractions: 'Infrações detetadas',
  signalements: 'Situações a verificar',
  aucuneInfraction: 'Nenhuma infração detetada neste mês nos dados analisados.',
  anomalies: 'Anomalias e situações a verificar',

  // Explanations of events
  detailCompensation:
    'O repouso iniciado em {{start}} foi reduzido em {{minutes}} min. O histórico contínuo não mostra nenhuma compensação num só bloco ligada a um repouso de, pelo menos, 9 h antes de {{end}} ({{zone}}). Regulamento (CE) n.º 561/2006, artigo 8.º, n.º 6-B, e artigo 8.º, n.º 7. Os comprovativos de circunstâncias excecionais têm de ser examinados separadamente.',
  detailTravailHebdo:
    'Mínimo registado {{work}}, limite {{limit}}, semana de {{start}} ({{zone}}). Só a condução e o outro trabalho contam para este mínimo; a disponibilidade fica excluída. R3312-50. Os prolongamentos excecionais do artigo R3312-52 têm de ser justificados separadamente. As médias de vários meses não são verificadas.',
  detailHebdo:
    'Fim do repouso anterior {{start}}. O repouso seguinte de, pelo menos, 24 h devia começar, o mais tardar, em {{end}} ({{zone}}). Atraso observado {{delay}}.',
  detailHebdoException:
    'Serviço ocasional. Sob condições, o repouso pode ser adiado até doze períodos de 24 h após o anterior (artigo 8.º, n.º 6-A). Verifique a viagem e os comprovativos. Nenhuma derrogação é validada automaticamente.',
  detailHebdoRegle:
    'Artigo 8.º, n.º 6: seis períodos completos de 24 h. As eventuais derrogações do artigo 12.º têm de ser justificadas.',
  detailTardif:
    'Último início possível do repouso {{deadline}} ({{zone}}). O repouso começou em {{start}}. Atraso {{delay}}.',
  detailDeuxSemaines: 'Semanas de {{first}} a {{last}} ({{zone}}).',
  detailAffectation:
    'Cada par de semanas pode cumprir a regra em separado. Nenhuma atribuição conjunta dos repousos a cumpre em todos os pares sem contar um repouso duas vezes.',
  detailNormal: 'Nenhum repouso regular de 45 h nos pares em causa. Repouso reduzido mais longo {{duration}}.',
  detailNombre:
    'Não é possível comprovar dois repousos semanais, dos quais pelo menos um regular. Falta verificar qual é o repouso insuficiente a considerar.',
  detailTransportInternational:
    'Mercadorias. Antes de concluir, verifique se o transporte foi internacional, em que países foram feitos os repousos e se foi cumprida a regra das quatro semanas (artigo 8.º, n.º 6).',
  detailTransportOccasionnel:
    'Serviço ocasional de passageiros. Verifique a derrogação e os comprovativos da viagem (artigo 8.º, n.º 6-A).',
  detailLimiteDeuxSemaines:
    'Artigo 8.º, n.os 6 e 9. Esta verificação não valida as compensações nem as outras condições de uma derrogação.',
  detailContinu:
    'Duração {{duration}}, limite 4 h 30 min. Total observado sem pausas nem outras atividades. Uma eventual derrogação do artigo 12.º tem de ser justificada separadamente.',
}
