import { ADRESSES } from '../../../shared/adresses'
import { MINUTES_JOUR } from '../../../shared/fuseaux'
import type { ReleveVehicule } from '../../duties/releveVehicule'
import { getLogoBase64 } from '../documents/document'
import { formaterDateFrais } from '../formats'
import { libellesExport } from '../mots'
import { libellesReleveVehicule } from '../mots/releveVehicule'
import { CHAMPS, colonnesServices, nommerPlaque, type OptionsReleveVehicule, palette } from '../releveVehicule'
import {
  fond,
  HEURES_DECIMALES,
  HEURES_MINUTES,
  hexEnArgb,
  police,
  RANG_TITRES,
  type Rang,
  type Style,
  XL,
} from './classeur'
import { produireClasseur } from './produire'

/** The driver's hours on one vehicle, ready to print on A4. */
export async function exporterReleveVehiculeExcel(
  releve: ReleveVehicule,
  options: OptionsReleveVehicule,
): Promise<Uint8Array> {
  const { conducteurNom, periode, lang, heuresDecimales, couleurs } = options
  const mots = libellesReleveVehicule(lang)
  const services = colonnesServices(releve, lang)
  const duree = (minutes: number) => minutes / (heuresDecimales ? 60 : MINUTES_JOUR)
  const format = heuresDecimales ? HEURES_DECIMALES : HEURES_MINUTES
  const colonnes = [
    { largeur: 16 },
    ...CHAMPS.map((_, i) => ({ largeur: i < 4 ? 20 : 23, format })),
    ...(services ? [{ largeur: 27 }, { largeur: 27 }, { largeur: 20, format }] : []),
  ]
  const n = colonnes.length

  const couleursChamps = palette(couleurs)
  const titres: Rang = {
    valeurs: [mots.date, ...CHAMPS.map((champ) => mots[champ]), ...(services?.titres ?? [])],
    styles: colonnes.map((_, i) => styleTitre(i, couleursChamps[i - 1])),
    hauteur: 32,
  }
  const styles = [false, true].map((paire) => colonnes.map((_, i) => styleLigne(i, paire)))
  const lignes = releve.jours.map((jour, i): Rang => {
    const service = services?.lignes[i]
    return {
      valeurs: [
        formaterDateFrais(jour.date, lang),
        ...CHAMPS.map((champ) => duree(jour[champ])),
        ...(service ? [service.debut, service.fin, duree(service.amplitude)] : []),
      ],
      styles: styles[i % 2],
      hauteur: 22,
    }
  })
  const totaux: Rang = {
    valeurs: [
      mots.total,
      ...CHAMPS.map((champ) => duree(releve.totaux[champ])),
      ...(services ? [null, null, duree(services.total)] : []),
    ],
    styles: colonnes.map((_, i) => styleTotal(i)),
    hauteur: 27,
  }

  const vide = lignes.length === 0
  const note = (texte: string, hauteur: number): Rang => ({ valeurs: [texte], styles: NOTE, hauteur, fusion: n })
  const notes = services
    ? note([...(vide ? [mots.videService] : []), mots.note, mots.noteService].join('\n'), vide ? 64 : 48)
    : note(mots.note, 32)
  const rangs: Rang[] = [
    ...enTete(n, [
      mots.titre,
      `${mots.conducteur} : ${conducteurNom}`,
      `${mots.plaque} : ${nommerPlaque(options)}`,
      `${mots.periode} : ${periode}`,
      ADRESSES.site,
    ]),
    {},
    titres,
    ...lignes,
    totaux,
    {},
    notes,
    ...(releve.attributionHistorique ? [note(mots.historique, 32)] : []),
  ]

  const derniere = String.fromCharCode('A'.charCodeAt(0) + n - 1)
  return produireClasseur({
    logo: await getLogoBase64(),
    feuilles: [
      {
        nom: libellesExport(lang).vehiculeFeuille,
        colonnes,
        rangs,
        logo: { place: 0.15, taille: 42 },
        rangsFiges: RANG_TITRES,
        filtre: `A${RANG_TITRES}:${derniere}${RANG_TITRES + lignes.length}`,
        piedDePage: `&CVelmora · ${ADRESSES.site}&R&P / &N`,
        zoneImpression: `A1:${derniere}${rangs.length}`,
      },
    ],
  })
}

const CENTRE = { horizontal: 'center', vertical: 'middle', wrapText: true } as const

function enTete(fusion: number, [titre = '', ...textes]: readonly string[]): Rang[] {
  const ligne = (texte: string, font: Style['font'], hauteur = 22): Rang => ({
    valeurs: [texte],
    styles: { font, alignment: CENTRE },
    hauteur,
    fusion,
  })
  return [
    ligne('VELMORA', police({ size: 23, bold: true, couleur: XL.brand }), 32),
    ligne(titre, police({ bold: true, couleur: XL.brand })),
    ...textes.map((texte) => ligne(texte, police({ couleur: XL.muted }))),
  ]
}

const aDroite = (colonne: number) => ({
  horizontal: colonne === 0 ? ('left' as const) : ('right' as const),
  vertical: 'middle' as const,
})

const styleTitre = (colonne: number, couleur: string | undefined): Style => ({
  font: police({ bold: true, couleur: 'FFFFFFFF' }),
  fill: fond(XL.brand),
  alignment: { ...aDroite(colonne), wrapText: true },
  ...(couleur && { border: { bottom: { style: 'medium', color: { argb: hexEnArgb(couleur) } } } }),
})

const styleLigne = (colonne: number, paire: boolean): Style => ({
  font: police({}),
  alignment: colonne > 6 ? CENTRE : aDroite(colonne),
  ...(paire && { fill: fond(XL.zebra) }),
})

const styleTotal = (colonne: number): Style => ({
  font: police({ bold: true, couleur: XL.brand }),
  fill: fond(XL.total),
  alignment: aDroite(colonne),
  border: { top: { style: 'thin', color: { argb: XL.brand } } },
})

const NOTE: Style = {
  font: police({ size: 10, italic: true, couleur: XL.muted }),
  alignment: { vertical: 'middle', wrapText: true },
}
