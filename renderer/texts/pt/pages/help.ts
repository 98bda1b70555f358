import { urlSiteVelmora } from '../../langues'

const boutique = urlSiteVelmora('pt', '/boutique').replace('https://', '')

export const help = {
  title: 'Centro de ajuda',
  subtitle: 'Encontre respostas às suas perguntas sobre o Velmora.',
  search_placeholder: 'Procurar uma pergunta…',
  all_categories: 'Todas as categorias',
  no_results: 'Nenhuma resposta corresponde à sua pesquisa.',
  questions_count_one: '{{count}} pergunta',
  questions_count_many: '{{count}} perguntas',
  questions_count_other: '{{count}} perguntas',
  still_stuck: {
    title: 'Ainda precisa de ajuda?',
    description:
      'Se nenhuma resposta resolver o seu problema, contacte o suporte, respeitando as condições indicadas na página de contacto.',
    cta: 'Contactar o suporte',
  },
  categories: {
    reader: {
      label: 'Leitor de cartões',
      questions: [
        {
          q: 'Que leitor de cartões escolher?',
          a: `Basta um leitor USB comum de cartões com chip: procure «PC/SC» ou «CCID» na caixa. Não precisa de ser feito para tacógrafos. Na nossa loja há leitores que servem: ${boutique}`,
        },
        {
          q: 'O meu leitor não é detetado. O que fazer?',
          a: 'Desligue-o e volte a ligá-lo diretamente ao computador, sem extensão nem concentrador USB. A página «Ler o cartão» mostra-o em poucos segundos, sem ser preciso reiniciar o Velmora. Se continuar a não aparecer, reinicie o computador; no Linux, basta escrever num terminal: sudo systemctl restart pcscd',
        },
        {
          q: 'O leitor está ligado, mas o Velmora pede o cartão. Porquê?',
          a: 'O cartão não está bem inserido ou está ao contrário. Empurre-o até ao fim, com o chip para a frente. Se o Velmora disser que o cartão não responde, vire-o.',
        },
        {
          q: 'O Velmora funciona no Mac e no Linux?',
          a: 'No Linux, sim, tal como no Windows 10 e 11. No Mac, ainda não.',
        },
        {
          q: 'Tenho vários leitores. Qual é utilizado?',
          a: 'O Velmora usa o que tem um cartão inserido. Se houver cartões em vários, escolha «Terminar ligação» na página «Ler o cartão», depois o leitor certo na lista e «Estabelecer ligação».',
        },
      ],
    },
    reading: {
      label: 'Leitura do cartão',
      questions: [
        {
          q: 'Quanto tempo demora uma leitura?',
          a: 'De meio minuto a alguns minutos, conforme o cartão e o leitor. Deixe o cartão inserido até aparecer «Leitura concluída». Entretanto, pode abrir outra página.',
        },
        {
          q: 'Até quando vai a memória do meu cartão?',
          a: 'Um cartão guarda pelo menos 28 dias de atividade, os mais recentes 56 dias. Depois apaga os dias mais antigos. O Velmora guarda tudo o que leu: leia o cartão pelo menos de quatro em quatro semanas e o seu histórico não terá falhas.',
        },
        {
          q: 'Apareceu um erro durante a leitura. Perdi dados?',
          a: 'Não. Uma leitura incompleta não é guardada e o seu histórico fica como estava. Retire o cartão, volte a inseri-lo e escolha de novo «Ler o cartão». A «Consola de leitura», na mesma página, diz em que ponto a leitura parou.',
        },
        {
          q: 'Li o cartão, mas o tacógrafo continua a pedir a transferência. É normal?',
          a: 'Sim. O Velmora não escreve nada no cartão, nem sequer a data da leitura, por isso o aviso do tacógrafo não muda. Desaparece quando a empresa transferir os dados do cartão com o seu próprio equipamento.',
        },
        {
          q: 'Como importar um ficheiro C1B ou DDD?',
          a: 'Na página «Ler o cartão», escolha «Selecionar um ficheiro C1B». Um ficheiro .ddd também serve. Os dias juntam-se aos que o Velmora já conhece.',
        },
        {
          q: 'O Velmora pode alterar o meu cartão?',
          a: 'Não. O Velmora só lê o cartão. As suas correções, notas e pernoitas ficam guardadas no computador, nunca no cartão.',
        },
      ],
    },
    data: {
      label: 'Dados e atividades',
      questions: [
        {
          q: 'Faltam atividades ou estão erradas. O que fazer?',
          a: 'Leia primeiro o cartão: os últimos dias só aparecem depois da leitura. Se as horas estiverem deslocadas, verifique o «Fuso horário do condutor» nas definições. O que o tacógrafo não registou aparece como «Desconhecido»: pode completá-lo.',
        },
        {
          q: 'Como corrigir uma atividade?',
          a: 'No painel, clique na atividade com o botão direito e escolha «Alterar a atividade». O que o cartão registou fica guardado: «Repor a atividade» recupera-o. As infrações são sempre calculadas com os dados do cartão.',
        },
        {
          q: 'Como adicionar uma atividade que o cartão não conhece?',
          a: 'No painel, clique com o botão direito no nome do dia e escolha «Adicionar uma atividade manual». Ela substitui o que o cartão registou entre essas horas.',
        },
        {
          q: 'Como escrever uma nota para um dia?',
          a: 'Clique no dia com o botão direito, no painel, e escolha «Adicionar / editar a nota». As notas do período aparecem por baixo dos dias.',
        },
        {
          q: 'Como indicar que dormi fora de casa?',
          a: 'Clique no dia com o botão direito e escolha «Marcar a pernoita». Aparece uma lua junto à data e o subsídio é somado às suas despesas.',
        },
        {
          q: 'Como registar as férias e as formações?',
          a: 'Na página «Salário», em «Férias e formações», escolha «Gerir» e depois «Registar». Estes dias também aparecem no painel.',
        },
        {
          q: 'O meu serviço passa da meia-noite. É contado duas vezes?',
          a: 'Não. A vista «Dia» corta o serviço à meia-noite e cada dia conta a sua parte. A vista «Serviço» mostra-o inteiro, do início ao fim, e conta-o no dia em que termina.',
        },
      ],
    },
    infractions: {
      label: 'Infrações',
      questions: [
        {
          q: 'Como são encontradas as infrações?',
          a: 'Depois de cada leitura, o Velmora compara o seu histórico com o Regulamento (CE) n.º 561/2006 e, se o cartão foi emitido em França, com as regras francesas sobre o tempo de trabalho. O separador «Regras» das definições diz que regras se aplicam a si.',
        },
        {
          q: 'O que significam as cores?',
          a: 'Indicam a gravidade: amarelo para uma infração leve, laranja para uma grave, vermelho para uma muito grave. O cinzento marca uma situação a verificar: os dados não chegam para saber se há infração.',
        },
        {
          q: 'O que quer dizer «12 dias restantes»?',
          a: 'Num controlo na estrada, os agentes podem pedir o próprio dia e os 56 dias anteriores. O Velmora conta os dias em que a infração ainda pode ser vista dessa forma.',
        },
        {
          q: 'Uma infração marcada «Histórico» foi apagada?',
          a: 'Não. É apenas mais antiga do que os 56 dias de um controlo na estrada. Ainda pode ser detetada de outra forma, por exemplo num controlo na empresa.',
        },
        {
          q: 'Os resultados têm valor legal?',
          a: 'Não. O Velmora ajuda a compreender os seus dias. Só contam os dados do tacógrafo e a apreciação dos agentes, e algumas derrogações não se reconhecem a partir do cartão.',
        },
        {
          q: 'Não estou sujeito às regras sociais da UE. O que fazer?',
          a: 'Se o seu transporte estiver isento das regras europeias de condução e repouso, ative a isenção no separador «Regras» das definições: as infrações a essas regras deixam de aparecer.',
        },
        {
          q: 'Porque há uma infração num dia em que não conduzi?',
          a: 'Algumas regras dizem respeito a uma semana inteira, ou ao trabalho e ao repouso e não à condução. A infração fica no dia em que foi ultrapassado um limite ou um prazo, por vezes no início das semanas em causa. Abra-a para ler a explicação.',
        },
        {
          q: 'Como evitar a próxima infração?',
          a: 'Abra uma infração: o Velmora recorda-lhe a regra e dá um conselho. Ao fundo do painel, o acompanhamento conta os dias longos de condução e os repousos reduzidos da semana. A página «Infrações» mostra o repouso que ainda tem de compensar.',
        },
      ],
    },
    stats: {
      label: 'Estatísticas e XP',
      questions: [
        {
          q: 'O que é o Velmo-Score?',
          a: 'Uma forma de ver o caminho percorrido: cada quilómetro, cada hora e cada dia sem infração dão pontos de experiência, os XP, e os XP fazem subir de nível. A pontuação não tem efeito na carta de condução nem no trabalho.',
        },
        {
          q: 'Como ganhar XP?',
          a: 'Um quilómetro dá 1 XP, uma hora de condução ou de trabalho 20, uma hora de noite mais 20, uma noite fora de casa 50, um dia sem infração 100 e um veículo novo 100. Os pormenores estão ao fundo da página «Estatísticas».',
        },
        {
          q: 'Como funciona a classificação?',
          a: 'Compara os seus XP com os dos outros condutores que partilham as suas estatísticas. A página «Estatísticas» mostra a sua posição entre os condutores. Ninguém vê lá o seu nome.',
        },
        {
          q: 'Porque não tenho lugar na classificação?',
          a: 'Ative «Partilhar as estatísticas de utilização» no separador «Privacidade» das definições e depois leia o cartão com ligação à Internet. O seu lugar aparece na página «Estatísticas».',
        },
        {
          q: 'Como deixar de partilhar as minhas estatísticas?',
          a: 'Desative «Partilhar as estatísticas de utilização» no separador «Privacidade» das definições. As suas estatísticas ficam no computador e deixa de ver a classificação.',
        },
      ],
    },
    salary: {
      label: 'Salário',
      questions: [
        {
          q: 'Onde indicar o valor por hora e as horas base?',
          a: 'Na página «Salário», em «Salário base». Estes números estão no recibo de vencimento. Depois escolha «Guardar».',
        },
        {
          q: 'Como são contadas as horas a 25 % e a 50 %?',
          a: 'As horas além das horas base e de equivalência têm um acréscimo de 25 % (ou o definido para as horas de equivalência), e as que passam o limiar das horas a +50 % um de 50 %. Os dois limites definem-se na página «Salário».',
        },
        {
          q: 'Porque é que o valor difere do meu recibo de vencimento?',
          a: 'É uma estimativa. O líquido é calculado com uma taxa média de 21,5 %, e o Velmora não conhece o seu contrato coletivo, nem os adiantamentos, nem os arredondamentos da empresa. Verifique primeiro as horas base e os prémios que indicou.',
        },
        {
          q: 'Para que servem os perfis de configuração?',
          a: 'Para guardar vários conjuntos de definições, por exemplo um por empresa. Dê um nome ao perfil e guarde-o; «Aplicar» recupera-o mais tarde.',
        },
        {
          q: 'Como são contados a noite, o domingo e as refeições?',
          a: 'A noite segue as «Horas noturnas» das definições. O prémio de domingo depende das horas trabalhadas nesse dia: menos de três, ou mais. As refeições e as pernoitas vêm da página «Despesas», onde as pode corrigir.',
        },
      ],
    },
    drivers: {
      label: 'Gestão dos condutores',
      questions: [
        {
          q: 'Como mudar de condutor?',
          a: 'Escolha «Condutor» no cimo da janela e depois o nome. Se ler outro cartão, o Velmora muda automaticamente para o condutor desse cartão.',
        },
        {
          q: 'Como eliminar um condutor?',
          a: 'Escolha «Condutor» no cimo da janela, aponte para o nome e escolha o caixote do lixo. Todo o histórico é eliminado definitivamente deste computador. O que está no servidor fica lá. Antes de deixar o computador a outra pessoa, termine também a sessão da sua conta, na página «A minha conta».',
        },
        {
          q: 'Os dados dos condutores estão separados?',
          a: 'Sim. Cada condutor tem o seu histórico, as suas correções, notas, despesas e definições. Mas quem usa a sua sessão neste computador pode ver todos os condutores.',
        },
      ],
    },
    pro: {
      label: 'Conta e sincronização',
      questions: [
        {
          q: 'Onde gerir a minha conta?',
          a: 'Escolha «A minha conta» no cimo da janela. Aí pode criar uma conta, iniciar sessão, ativar a sincronização e guardar a chave de recuperação. A conta é facultativa: sem ela, tudo fica no computador. A conta recebe os dados de todos os condutores deste computador.',
        },
        {
          q: 'Como saber se os meus dados estão sincronizados?',
          a: 'Na página «A minha conta», abra «Ver os detalhes dos dados»: para cada condutor vê a última atividade neste computador e na nuvem. «Sincronizar agora» inicia logo uma troca.',
        },
      ],
    },
    app: {
      label: 'Aplicação e definições',
      questions: [
        {
          q: 'Como atualizar o Velmora?',
          a: 'O Velmora procura novas versões e avisa. Escolha então «Instalar a atualização» no cimo da janela. O histórico e as definições mantêm-se.',
        },
        {
          q: 'Fechei a janela, mas o Velmora continua a funcionar. Como o termino?',
          a: 'O Velmora fica em segundo plano para se abrir quando inserir o cartão. Para o terminar, clique com o botão direito no seu ícone no painel do ambiente de trabalho e escolha «Sair». No Windows, o ícone está junto ao relógio, muitas vezes atrás da seta «^».',
        },
        {
          q: 'Como abrir o Velmora ao ligar o computador?',
          a: 'No separador «Geral» das definições, ative «Iniciar automaticamente». Pode desativá-lo no mesmo sítio.',
        },
        {
          q: 'Como mudar o tema?',
          a: 'No separador «Aspeto» das definições, ative ou desative o «Modo escuro».',
        },
        {
          q: 'Como mudar o idioma?',
          a: 'No separador «Geral» das definições, escolha o seu idioma. As páginas mudam de imediato.',
        },
        {
          q: 'Como mudar as cores das atividades?',
          a: 'No separador «Aspeto» das definições, escolha uma cor para cada atividade. A pré-visualização mostra o resultado e «Repor» devolve as cores originais.',
        },
      ],
    },
    privacy: {
      label: 'Privacidade e dados',
      questions: [
        {
          q: 'Onde estão os meus dados?',
          a: 'No seu computador: no Windows, na pasta %APPDATA%\\Velmora; no Linux, na pasta .config/Velmora da sua pasta pessoal. Os outros utilizadores do computador não a podem abrir. Copie a pasta «exports» que ela contém para ter uma cópia de segurança.',
        },
        {
          q: 'O que envia o Velmora pela Internet?',
          a: 'Em cada arranque: um número da instalação, o sistema e a versão do programa. Com o seu acordo: estatísticas de utilização e o número do cartão, para a classificação. Se ativar a sincronização: o seu histórico, encriptado no computador antes do envio. O que escreve ao suporte é enviado tal como está. A página «Mapa» pede a um serviço externo (Esri) os mapas dos locais mostrados.',
        },
        {
          q: 'Como eliminar a minha conta e os meus dados?',
          a: 'Peça ao suporte que elimine a conta, na página «Suporte». Os dados deste computador eliminam-se por condutor: escolha «Condutor» no cimo da janela e depois o caixote do lixo.',
        },
        {
          q: 'O Velmora é um programa oficial?',
          a: 'Não. O Velmora é um programa independente: não pertence a nenhuma autoridade nem a um fabricante de tacógrafos. Não substitui a transferência do cartão pela empresa nem o parecer de um jurista.',
        },
      ],
    },
  },
}
