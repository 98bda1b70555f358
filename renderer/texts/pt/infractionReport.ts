export const infractionReport = {
  noticeTitle: 'Pedir uma verificação',
  noticeSubject: 'Verificação de uma situação',
  title: 'Comunicar um erro numa infração',
  report: 'Comunicar erro',
  warningTitle: 'Deteção de infrações em desenvolvimento',
  foreignCardScope:
    'Para este cartão emitido fora de França, o Velmora verifica as regras europeias de condução, de repouso e de pausa no trabalho, de acordo com o perfil escolhido.',
  warning:
    'O Velmora ainda não verifica todas as regras. Consoante a sua atividade e a sua situação, são possíveis erros ou omissões. Pode comunicar um resultado que lhe pareça incorreto; a ausência de alertas não garante a conformidade.',
  privacy:
    'Ao enviar, transmite ao suporte o seu nome, a versão da aplicação, o seu sistema, o evento em causa, o número do seu cartão, as suas definições das regras e as atividades do período indicado, com os respetivos horários e veículos. Pode consultar o anexo antes do envio.',
  range: 'Em anexo: {{count}} atividades de {{start}} a {{end}} ({{size}} KB).',
  current:
    'Extrato do último histórico disponível: pode ter mudado desde o cálculo deste resultado. Os dias em falta não são reconstituídos.',
  preview: 'Consultar os dados transmitidos',
  comment: 'Explique o que lhe parece incorreto (obrigatório)',
  loading: 'A preparar o extrato…',
  send: 'Enviar ao suporte',
  sending: 'A enviar…',
  sendError: 'Envio não confirmado. Antes de tentar novamente, consulte o Suporte para evitar um envio duplicado.',
  tooLarge: 'O anexo ultrapassa 5 MB. Contacte o suporte; nenhuma atividade será retirada sem aviso.',
  cancel: 'Cancelar',
  close: 'Fechar',
  blocked:
    'Nesta conversa já foi enviada, ou tentada, uma comunicação de erro. Explique as suas outras observações na mesma conversa com o suporte, sem anexar uma nova comunicação.',
  openSupport: 'Continuar no Suporte',
  limit:
    'Só é possível anexar um relatório por conversa aberta. Se houver vários erros, escolha um exemplo e explique os outros ao suporte.',
  greeting:
    'Comece por «Bom dia» ou «Boa tarde» e depois explique o problema. Sem esta saudação, não é possível enviar.',
  placeholder: 'Bom dia, penso que este resultado está incorreto porque…',
}
