export const carte = {
  title: 'Map of positions',
  empty_title: 'No session recorded',
  empty_desc: 'Read your driver card to collect the places where your duties started and ended.',
  sessions_count_one: '{{count}} session',
  sessions_count_other: '{{count}} sessions',
  positions_count_one: '{{count}} position',
  positions_count_other: '{{count}} positions',
  session_open: 'card still inserted',
  session_start: 'Start of duty',
  session_end: 'End of duty',
  sampling_note:
    'One position is recorded for every 3 h of accumulated driving. The points are not joined: the route between them is unknown.',
  session_sans_position: 'No position for this session',
  session_sans_position_desc:
    'A position is only recorded for every 3 h of accumulated driving, and only second-generation tachographs record where a duty started and ended.',
  gen1_title: 'First-generation card: no positions available',
  gen1_desc:
    'Your card records your sessions and your distance, but no GPS coordinates. Only ‘smart tachograph’ cards contain them.',
}
