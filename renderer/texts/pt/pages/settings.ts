export const settings = {
  title: 'Definições',
  tabs: {
    general: 'Geral',
    rules: 'Regras',
    appearance: 'Aspeto',
    privacy: 'Privacidade',
  },
  language: 'Idioma da interface / Language',
  system: {
    title: 'Sistema (segundo plano)',
    desc: 'Escolha como o Velmora funciona em segundo plano.',
    autostart: 'Iniciar automaticamente',
    autostart_desc: 'Iniciar o Velmora discretamente, em segundo plano, quando o computador arranca.',
    open_on_card: 'Abrir ao inserir um cartão',
    open_on_card_desc: 'Abrir automaticamente a aplicação quando é inserido um cartão no leitor.',
  },
  timezone: 'Fuso horário do condutor',
  timezone_desc: 'O cartão regista as atividades em UTC. Este fuso serve para as converter na hora local.',
  timezone_scope: 'Aplica-se às próximas leituras. Os dias já registados não são recalculados.',
  calculations: {
    title: 'Cálculos e regras',
    desc: 'Estas definições determinam as regras aplicadas aos seus dias na deteção das infrações.',
  },
  regime_transport: 'Transporte de passageiros',
  regime_transport_desc:
    'Seleciona o conjunto de regras nacionais aplicado. Deixe desativado para o transporte de mercadorias.',
  service_voyageurs: 'Serviço de passageiros habitual',
  services_voyageurs: {
    non_defini: 'Escolher o serviço',
    regulier: 'Regular não urbano (linha > 50 km)',
    occasionnel: 'Ocasional',
    demande: 'A pedido',
  },
  service_save_error: 'Não foi possível guardar o serviço. Tente novamente.',
  service_scope:
    'Perfil do condutor, aplicado de imediato a todas as atividades. Reservado a uma atividade homogénea, não urbana e sujeita às regras sociais da UE; as mudanças de função e os períodos mistos ainda não são tidos em conta.',
  voyageurs_supported:
    'Verificações efetuadas: condução diária (9 h, até 10 h duas vezes por semana), condução numa semana (56 h) e em duas semanas consecutivas (90 h), repouso diário (11 h, reduções para 9 h e 3 h + 9 h), prazo do repouso semanal (6 × 24 h, situação a verificar no serviço ocasional), distribuição dos repousos por duas semanas com verificação das derrogações, pausas de condução (incluindo o fracionamento no serviço ocasional desde 22 de maio de 2024), pausas de trabalho, trabalho noturno além de 10 h, trabalho efetivo além de 12 h e amplitude consoante o serviço. Em tripulação múltipla, são verificados os limites de condução (diária, 56 h e 90 h), o repouso diário (9 h em 30 h, se a tripulação múltipla estiver comprovada) e a amplitude.',
  voyageurs_unsupported:
    'Verificações não efetuadas: condução noturna limitada a 4 h, validação da derrogação internacional em quatro semanas, compensações ligadas às derrogações internacionais ou ocasionais, ausências longas que abranjam mais de duas semanas, ferry/comboio, justificação da derrogação de 25 h no transporte de passageiros, validação da derrogação dos 12 dias, quotas e autorizações de trabalho entre 10 e 12 h, autorizações de prolongamento da amplitude, trabalho efetivo e pausas em tripulação múltipla. A ausência de alertas não valida estas situações.',
  voyageurs_eu_limits:
    'As derrogações aos repousos no transporte de passageiros, os repousos em ferry ou em comboio e as ausências longas exigem uma verificação caso a caso.',
  voyageurs_inactive:
    'Verificações do transporte de passageiros não ativadas: escolha um serviço nas definições e confirme que a sua atividade está sujeita às regras sociais da UE.',
  rse_exemption: 'Isenção das regras sociais da UE (RSE): recolha de leite, etc.',
  rse_exemption_desc: 'Oculta as infrações às regras da UE de condução e de repouso, se não se aplicarem ao seu caso',
  pause6h_strict: 'Pausa de 30 min exigida antes da 6.ª hora',
  pause6h_strict_desc:
    'Ativado: os 30 min de pausa têm de ser acumulados antes de completar 6 h de serviço. Desativado (predefinição): os 30 min podem ser acumulados em qualquer momento de uma amplitude ≤ 9 h (só pausas ≥ 15 min).',
  night_hours: {
    title: 'Horas noturnas',
    desc: 'Período considerado trabalho noturno nos cálculos do salário, nas estatísticas e na cronologia.',
    debut: 'Início da noite (ex.: 21)',
    fin: 'Fim da noite (ex.: 6)',
  },
  theme: 'Tema',
  dark_mode: 'Modo escuro',
  vehicle_icon: {
    title: 'Ícone do veículo',
    desc: 'Escolha o ícone que melhor representa o veículo que conduz (apresentado ao lado das matrículas).',
    options: {
      truck: 'Camião',
      semi: 'Articulado',
      bus: 'Autocarro',
      van: 'Trator',
      car: 'Automóvel',
    },
  },
  activity_colors: 'Cores das atividades',
  colors_autosave: 'As cores são guardadas automaticamente.',
  activities: {
    conduite: 'Condução',
    repos: 'Repouso',
    longRepos: 'Repouso longo',
    longRepos_desc: 'às riscas',
    disponibilite: 'Disponibilidade',
    autreTravail: 'Outro trabalho',
    travail: 'Trabalho',
  },
  preview_title: 'Pré-visualização',
  success_msg: 'Guardado',
  reset: 'Repor',
  privacy: 'Privacidade',
  privacy_desc:
    'Com o seu acordo, o Velmora transmite o identificador da instalação, o número de cartão do perfil de condutor e contadores de utilização, entre os quais as leituras, os dias analisados e os XP. Para a contagem por país, o Velmora envia o país de emissão e um resumo criptográfico do cartão, que permite contá-lo uma única vez.',
  stats_share: 'Partilhar as estatísticas de utilização',
  stats_share_desc: 'Participe na classificação mundial de XP e na distribuição dos cartões por país de emissão.',
}
