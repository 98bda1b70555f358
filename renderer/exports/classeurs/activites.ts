import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { COULEURS_ACTIVITE_DEFAUT, type CouleursActivites } from '../../store/parametres'
import { localeAffichage } from '../../texts'
import { formaterHeure } from '../../texts/dates'
import { getLogoBase64 } from '../documents/document'
import { formaterDate, formaterHeuresExport } from '../formats'
import { listerActivites } from '../listeActivites'
import { libellesExport } from '../mots'
import type { OptionsExport } from '../options'
import { libelleActiviteExport, obtenirLibelleTypeActivite, suffixeTypeActivite } from '../typesActivite'
import { cadre, fond, HEURES_DECIMALES, hexEnArgb, police, type Rang, type Style, XL } from './classeur'
import { creerEnTeteVelmora, LOGO, piedVelmora } from './enTete'
import { ajouterFeuilleFrais } from './frais'
import { produireClasseur } from './produire'
import { aligner, enTeteColonne } from './tableau'

/** Every record of a period, with the totals of each kind of activity. */
export async function exporterActivitesExcel(
  activites: readonly ActiviteCarte[],
  conducteurNom: string,
  periode: string,
  couleurs?: Partial<CouleursActivites>,
  heureDebutNuit?: number,
  heureFinNuit?: number,
  options: Partial<OptionsExport> = {},
): Promise<Uint8Array> {
  const { lang, heuresDecimales } = options
  const mots = libellesExport(lang)
  const langueDates = localeAffichage(lang)
  const duree = (minutes: number) => (heuresDecimales ? minutes / 60 : formaterHeuresExport(minutes, false, lang))
  const { lignes, totaux, totalNuit } = listerActivites(
    activites,
    ({ Activite }) => obtenirLibelleTypeActivite(Activite),
    heureDebutNuit,
    heureFinNuit,
  )

  const palette = { ...COULEURS_ACTIVITE_DEFAUT, ...couleurs }
  const types = new Map(
    [...totaux.keys()].map((libelle) => {
      const couleur = couleurActiviteExcel(libelle, palette)
      const nom = libelleActiviteExport(libelle, mots)
      return [libelle, { nom, styles: [false, true].map((paire) => stylesLigne(paire, couleur)) }]
    }),
  )
  const rangs = lignes.map(({ debut, fin, libelle, minutes, nuit, plaque }, i): Rang => {
    const type = types.get(libelle)
    return {
      valeurs: [
        formaterDate(debut, langueDates),
        formaterHeure(debut),
        fin && formaterDate(fin, langueDates),
        fin && formaterHeure(fin),
        type?.nom ?? libelle,
        duree(minutes),
        nuit > 0 ? duree(nuit) : '-',
        plaque || null,
        null,
      ],
      // The first record stands in row 9.
      styles: type?.styles[i % 2],
      hauteur: 20,
    }
  })
  const total = (libelle: string, minutes: number): Rang => {
    const nom = `${mots.total} ${libelleActiviteExport(libelle, mots)}`.toLocaleUpperCase(langueDates)
    return { valeurs: [null, null, null, null, nom, duree(minutes), null, null, null], styles: STYLES_TOTAL }
  }

  const format = heuresDecimales ? HEURES_DECIMALES : undefined
  const nombre = activites.length
  return produireClasseur({
    logo: await getLogoBase64(),
    feuilles: [
      {
        nom: mots.activites,
        colonnes: TITRES.map((titre) => ({
          largeur: LARGEURS[titre],
          format: titre === 'duree' || titre === 'nuit' ? format : undefined,
        })),
        logo: LOGO,
        rangs: [
          ...creerEnTeteVelmora({ typeExport: 'activites', conducteurNom, periode, nombre, lang }),
          {
            valeurs: TITRES.map((titre) => mots[titre]),
            styles: TITRES.map((_, i) => enTeteColonne(i, XL.brand)),
            hauteur: 30,
          },
          ...rangs,
          {},
          ...[...totaux].map(([libelle, minutes]) => total(libelle, minutes)),
          total('Nuit', totalNuit),
          {},
          {},
          piedVelmora(TITRES.length, lang),
        ],
      },
      ...ajouterFeuilleFrais(options, conducteurNom, periode),
    ],
  })
}

/** The columns, in their order. */
const LARGEURS = {
  debutDate: 15,
  debutHeure: 12,
  finDate: 15,
  finHeure: 12,
  type: 20,
  duree: 12,
  nuit: 12,
  plaque: 18,
  remarques: 30,
}
const TITRES = Object.keys(LARGEURS) as (keyof typeof LARGEURS)[]

const COULEURS = { conduite: 'conduite', travail: 'autreTravail', dispo: 'disponibilite', repos: 'repos' } as const

export function couleurActiviteExcel(libelle: string, palette: CouleursActivites): string | undefined {
  const suffixe = suffixeTypeActivite(libelle)
  return suffixe && palette[COULEURS[suffixe]]
}

function stylesLigne(paire: boolean, couleur: string | undefined): Style[] {
  return TITRES.map((titre, i) => ({
    font: titre === 'type' && couleur ? police({ bold: true, couleur: hexEnArgb(couleur) }) : police({}),
    alignment: { ...aligner(i), vertical: 'middle' },
    border: cadre('thin', 'FFCCCCCC'),
    ...(paire && { fill: fond(XL.zebra) }),
  }))
}

const STYLES_TOTAL: readonly Style[] = TITRES.map((titre) => ({
  font: police({ bold: true, couleur: XL.brand }),
  ...(titre === 'type' && { alignment: { horizontal: 'right' } }),
  ...(titre === 'duree' && { alignment: { horizontal: 'center' }, fill: fond(XL.total) }),
}))
