export const carte = {
  title: 'Mapa das posições',
  empty_title: 'Nenhuma sessão registada',
  empty_desc: 'Leia o seu cartão de condutor para obter os locais de início e de fim do serviço.',
  sessions_count_one: '{{count}} sessão',
  sessions_count_many: '{{count}} sessões',
  sessions_count_other: '{{count}} sessões',
  positions_count_one: '{{count}} posição',
  positions_count_many: '{{count}} posições',
  positions_count_other: '{{count}} posições',
  session_open: 'cartão ainda inserido',
  session_start: 'Início do serviço',
  session_end: 'Fim do serviço',
  sampling_note:
    'É registada uma posição a cada 3 h de condução acumulada. Os pontos não estão ligados: o trajeto entre dois registos é desconhecido.',
  session_sans_position: 'Nenhuma posição nesta sessão',
  session_sans_position_desc:
    'Só é registada uma posição a cada 3 h de condução acumulada, e apenas os tacógrafos de 2.ª geração guardam as coordenadas do início e do fim do serviço.',
  gen1_title: 'Cartão de 1.ª geração: posições indisponíveis',
  gen1_desc:
    'O seu cartão regista as sessões e os quilómetros, mas não as coordenadas GPS. Só os cartões para «tacógrafo inteligente» as contêm.',
}
