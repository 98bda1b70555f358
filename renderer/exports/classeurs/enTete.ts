import { ADRESSES } from '../../../shared/adresses'
import { formaterMoment } from '../formats'
import { libellesExport } from '../mots'
import { police, type Rang, XL } from './classeur'

interface EnTete {
  /** Also the word that names the report. */
  typeExport: 'activites' | 'resume' | 'fraisTitre'
  conducteurNom?: string
  periode?: string
  nombre?: number
  lang?: string
  /** Columns over which it reaches. */
  largeur?: number
}

const CENTRE = { horizontal: 'center' } as const

/** Rows 1 to 7 of a sheet: whose program, which report, of whom, from when. */
export function creerEnTeteVelmora(enTete: EnTete): Rang[] {
  const { typeExport, conducteurNom, periode, nombre, lang } = enTete
  const { largeur: fusion = typeExport === 'resume' ? 7 : 8 } = enTete
  const mots = libellesExport(lang)
  const rapport = [
    `${mots.rapport} – ${mots[typeExport]}`,
    periode && `${mots.periode} : ${periode}`,
    conducteurNom && `${mots.conducteur} : ${conducteurNom}`,
    nombre !== undefined && `${typeExport === 'resume' ? mots.jours : mots.nombreLignes} : ${nombre}`,
  ]
  const espace: Rang = { hauteur: 5 }
  return [
    {
      valeurs: ['VELMORA'],
      styles: {
        font: police({ bold: true, size: 24, couleur: XL.brand }),
        alignment: { ...CENTRE, vertical: 'middle' },
      },
      hauteur: 35,
      fusion,
    },
    {
      valeurs: [`${mots.badge} - ${ADRESSES.site}`],
      styles: { font: police({ size: 12, couleur: XL.muted }), alignment: CENTRE },
      hauteur: 20,
      fusion,
    },
    {
      valeurs: [rapport.filter(Boolean).join(' - ')],
      styles: { font: police({ bold: true }), alignment: CENTRE },
      hauteur: 20,
      fusion,
    },
    {
      valeurs: [`${mots.exporteLe} ${formaterMoment(new Date(), lang)}`],
      styles: { font: police({ size: 10, italic: true, couleur: XL.muted }), alignment: CENTRE },
      hauteur: 18,
      fusion,
    },
    espace,
    espace,
    espace,
  ]
}

export const LOGO = { place: 0.2, taille: 60 }

export const piedVelmora = (fusion: number, lang?: string): Rang => ({
  valeurs: [`${libellesExport(lang).generePar} - ${ADRESSES.site} - ${formaterMoment(new Date(), lang)}`],
  styles: { font: police({ size: 10, italic: true, couleur: XL.muted }), alignment: CENTRE },
  fusion,
})
