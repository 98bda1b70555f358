import { activites } from './activites'
import { banned } from './banned'
import { carte } from './carte'
import { components } from './components'
import { help } from './help'
import { home } from './home'
import { infractions } from './infractions'
import { lecture_carte } from './lecture_carte'
import { questionnaire } from './questionnaire'
import { salaire } from './salaire'
import { selection_conducteur } from './selection_conducteur'
import { settings } from './settings'
import { soutien } from './soutien'
import { stats } from './stats'
import { support } from './support'
import { synchronisation } from './synchronisation'
import { timeline } from './timeline'

export const pages = {
  settings,
  help,
  infractions,
  home,
  stats,
  timeline,
  lecture_carte,
  carte,
  activites,
  selection_conducteur,
  banned,
  support,
  soutien,
  synchronisation,
  salaire,
  questionnaire,
  components,
}
