import { JOUR } from '../../shared/fuseaux'
import type { HeuresReleve, ReleveVehicule } from '../duties/releveVehicule'
import { cleDateCivile } from '../period/periode'
import type { CouleursActivites } from '../store/parametres'
import { FILTRE_SANS_VEHICULE } from '../store/vehicules'
import { dateNavigationService, formaterHeure } from '../texts/dates'
import { COULEUR_MARQUE, COULEURS_ACTIVITE_DEFAUT } from './couleurs'
import { formaterDateFrais, jourCivil } from './formats'
import { libellesExport } from './mots'
import { libellesReleveVehicule } from './mots/releveVehicule'

/** What the hours statement of a vehicle says, printed or as a workbook. */

export interface OptionsReleveVehicule {
  conducteurNom: string
  /** As the page names the vehicle. */
  immatriculation: string
  periode: string
  lang: string
  heuresDecimales: boolean
  couleurs?: Partial<CouleursActivites>
}

export const CHAMPS = [
  'conduite',
  'travail',
  'disponibilite',
  'repos',
  'travailEffectif',
  'service',
] as const satisfies readonly (keyof HeuresReleve)[]

/** The colour of each hour column. */
export function palette(couleurs: Partial<CouleursActivites> = {}): string[] {
  const couleurSure = (cle: keyof CouleursActivites) =>
    /^#[\da-f]{6}$/i.test(couleurs[cle] ?? '') ? couleurs[cle]! : COULEURS_ACTIVITE_DEFAUT[cle]
  return [
    couleurSure('conduite'),
    couleurSure('autreTravail'),
    couleurSure('disponibilite'),
    couleurSure('repos'),
    COULEUR_MARQUE,
    COULEUR_MARQUE,
  ]
}

export const nommerPlaque = ({ immatriculation, lang }: OptionsReleveVehicule) =>
  immatriculation === FILTRE_SANS_VEHICULE ? libellesReleveVehicule(lang).sansVehicule : immatriculation

/** When each duty of the statement began and ended, and how long it took; null in a statement by days. */
export function colonnesServices(releve: ReleveVehicule, lang: string) {
  const { fuseauService: fuseau } = releve
  if (fuseau === undefined) return null
  const { embauche, debauche, amplitude, veille } = libellesExport(lang)
  const lignes = releve.jours.map(({ date, debut, fin, amplitude }) => {
    const jourDebut = dateNavigationService(debut, fuseau)
    const ecart = Date.parse(date) / JOUR - jourCivil(jourDebut)
    const precision = ecart === 1 ? veille : formaterDateFrais(cleDateCivile(jourDebut), lang)
    const heure = formaterHeure(debut, fuseau)
    return { debut: ecart === 0 ? heure : `${heure} (${precision})`, fin: formaterHeure(fin, fuseau), amplitude }
  })
  return { titres: [embauche, debauche, amplitude], lignes, total: releve.totaux.amplitude }
}

/** What must be known to read the hours. */
export function notesReleve({ fuseauService, attributionHistorique }: ReleveVehicule, lang: string): string[] {
  const mots = libellesReleveVehicule(lang)
  return [
    mots.note,
    ...(fuseauService === undefined ? [] : [mots.noteService]),
    ...(attributionHistorique ? [mots.historique] : []),
  ]
}
