import { MINUTES_JOUR } from '../../../shared/fuseaux'
import { joursEntre } from '../../duties/jours'
import type { LigneRecap, RecapVueService } from '../../duties/recapVueService'
import { cleDateCivile } from '../../period/periode'
import { COULEURS_ACTIVITE_DEFAUT, type CouleursActivites } from '../../store/parametres'
import { localeAffichage } from '../../texts'
import { getLogoBase64 } from '../documents/document'
import { estMoisCivilComplet, formaterDate, formaterHeuresExport } from '../formats'
import { additionnerFrais, cumulerFraisParJour } from '../frais'
import { formaterHorairesServiceExcel } from '../horairesService'
import { estHorsLecture } from '../joursLus'
import { libellesExport } from '../mots'
import type { OptionsExport } from '../options'
import { jourSansActivite, type ResumeJour } from '../resumeParJour'
import {
  cadre,
  EUROS,
  fond,
  HEURES_DECIMALES,
  HEURES_MINUTES,
  hexEnArgb,
  police,
  type Rang,
  type Style,
  XL,
} from './classeur'
import { creerEnTeteVelmora, LOGO, piedVelmora } from './enTete'
import { ajouterFeuilleFrais } from './frais'
import { produireClasseur } from './produire'
import { aligner, enTeteColonne } from './tableau'

/** A row of the sheet: a day, or a duty with the data of its day on the first of them. */
type Ligne = ResumeJour & Partial<Pick<LigneRecap, 'service' | 'donneesDuJour'>>

/** The lengths, in the order of their columns. */
const DUREES = [
  'totalConduite',
  'totalTravail',
  'totalDisponibilite',
  'totalTravailPlusConduite',
  'amplitude',
  'totalNuit',
  'totalRepos',
] as const

/** A period day by day; with a recap, duty by duty. */
export async function exporterResumeExcel(
  resumes: readonly ResumeJour[],
  conducteurNom: string,
  periode: string,
  debutPeriode?: Date,
  finPeriode?: Date,
  couleurs?: Partial<CouleursActivites>,
  options: Partial<OptionsExport> = {},
  recap?: RecapVueService,
): Promise<Uint8Array> {
  const { lang, heuresDecimales, moisComplet, frais, joursLus } = options
  const mots = libellesExport(lang)
  const palette = { ...COULEURS_ACTIVITE_DEFAUT, ...couleurs }
  const jours = debutPeriode && finPeriode && joursEntre(debutPeriode, finPeriode)
  const fraisParJour = moisComplet && frais ? cumulerFraisParJour(frais) : undefined

  /** A number where the column adds up in the workbook, else a text. */
  const duree = (minutes: number) => {
    if (heuresDecimales) return minutes / 60
    return moisComplet ? minutes / MINUTES_JOUR : formaterHeuresExport(minutes, false, lang)
  }
  const formatDuree = heuresDecimales ? HEURES_DECIMALES : moisComplet ? HEURES_MINUTES : undefined

  const noteAmplitude = recap ? mots.noteAmplitudeServiceTermine : mots.noteAmplitudeJour
  const colonnes: Colonne[] = [
    { titre: mots.date, largeur: 20 },
    { titre: mots.conduite, largeur: 18, format: formatDuree, couleur: palette.conduite },
    { titre: mots.travail, largeur: 18, format: formatDuree, couleur: palette.autreTravail },
    { titre: mots.dispo, largeur: 20, format: formatDuree, couleur: palette.disponibilite },
    { titre: mots.tempsService, largeur: 25, format: formatDuree },
    { titre: mots.amplitude, largeur: 16, format: formatDuree, note: moisComplet ? noteAmplitude : '' },
    { titre: mots.nuit, largeur: 14, format: formatDuree },
    { titre: mots.repos, largeur: 18, format: formatDuree, couleur: palette.repos },
    { titre: `${mots.distance} (km)`, largeur: 15, format: '0.0', note: recap ? mots.noteKm : '' },
  ]
  if (recap) colonnes.push({ titre: mots.embauche, largeur: 27 }, { titre: mots.debauche, largeur: 27 })
  if (fraisParJour) {
    colonnes.push({ titre: `${mots.frais} (€)`, largeur: 16, format: EUROS, note: recap ? mots.noteFrais : '' })
  }

  const lignes: readonly Ligne[] = recap?.lignes ?? (jours ? remplirJours(jours, resumes) : resumes)
  const montants: number[] = []
  const styles = [false, true].map((paire) => colonnes.map((_, i) => styleLigne(i, paire)))
  const rangs = lignes.map((ligne, i): Rang => {
    const montant = ligne.donneesDuJour === false ? undefined : fraisParJour?.get(cleDateCivile(ligne.date))
    if (montant !== undefined) montants.push(montant)
    const nonLu = DUREES.every((champ) => !(ligne[champ] > 0)) && estHorsLecture(ligne.date, joursLus)
    const horaires = ligne.service ? formaterHorairesServiceExcel(ligne.service, ligne.date, lang) : [null, null]
    return {
      valeurs: [
        formaterDate(ligne.date, localeAffichage(lang)),
        ...DUREES.map((champ) =>
          ligne[champ] > 0 ? duree(ligne[champ]) : nonLu || champ === 'amplitude' ? null : '-',
        ),
        ligne.distance > 0 ? ligne.distance : null,
        ...(recap ? horaires : []),
        ...(fraisParJour ? [montant === undefined ? null : montant / 100] : []),
      ],
      // The first row stands in row 9.
      styles: styles[i % 2],
      hauteur: 20,
    }
  })

  const totaliser = (champ: (typeof DUREES)[number] | 'distance') =>
    recap ? recap.totaux[champ] : lignes.reduce((somme, ligne) => somme + ligne[champ], 0)
  const periodePartielle = debutPeriode && finPeriode && !estMoisCivilComplet(debutPeriode, finPeriode)
  const avecAmplitude = moisComplet || (recap && periodePartielle)
  const distance = totaliser('distance')
  const total: Rang = {
    valeurs: [
      moisComplet ? mots.totalMois : mots.total,
      ...DUREES.map((champ) => (champ === 'amplitude' && !avecAmplitude ? null : duree(totaliser(champ)))),
      distance > 0 ? distance : null,
      ...(recap ? [null, null] : []),
      ...(fraisParJour ? [additionnerFrais(montants) / 100] : []),
    ],
    styles: colonnes.map((_, i) => styleTotal(i)),
    hauteur: 25,
  }

  return produireClasseur({
    logo: await getLogoBase64(),
    feuilles: [
      {
        nom: mots.resume,
        colonnes,
        logo: LOGO,
        rangs: [
          ...creerEnTeteVelmora({
            typeExport: 'resume',
            conducteurNom,
            periode,
            nombre: jours ? jours.length : resumes.length,
            lang,
            largeur: moisComplet || recap ? colonnes.length : 7,
          }),
          {
            valeurs: colonnes.map(({ titre }) => titre),
            styles: colonnes.map(({ couleur }, i) => enTeteColonne(i, couleur ? hexEnArgb(couleur) : XL.brand)),
            hauteur: 30,
            notes: Object.fromEntries(colonnes.map(({ note = '' }, i) => [i, note])),
          },
          ...rangs,
          total,
          {},
          piedVelmora(colonnes.length, lang),
        ],
      },
      ...ajouterFeuilleFrais(options, conducteurNom, periode),
    ],
  })
}

interface Colonne {
  titre: string
  largeur: number
  format?: string
  /** Of the activity that it counts. */
  couleur?: string
  note?: string
}

function remplirJours(jours: readonly Date[], resumes: readonly ResumeJour[]): ResumeJour[] {
  const parJour = new Map(resumes.map((resume) => [cleDateCivile(resume.date), resume]))
  return jours.map((date) => parJour.get(cleDateCivile(date)) ?? jourSansActivite(date))
}

const styleLigne = (colonne: number, paire: boolean): Style => ({
  font: police({}),
  alignment: { ...aligner(colonne), vertical: 'middle', wrapText: colonne > 8 },
  border: cadre('thin', 'FFCCCCCC'),
  ...(paire && { fill: fond(XL.zebra) }),
})

const styleTotal = (colonne: number): Style => {
  const [epais, fin] = [cadre('medium', 'FF000000'), cadre('thin', 'FF000000')]
  return {
    font: police({ bold: true }),
    fill: fond(XL.total),
    alignment: { ...aligner(colonne), vertical: 'middle' },
    border: { top: epais.top, bottom: epais.bottom, left: fin.left, right: fin.right },
  }
}
