import { formaterDateFrais } from '../formats'
import { additionnerFrais, libelleFraisExport, montantFraisExport } from '../frais'
import { libellesExport } from '../mots'
import type { OptionsExport } from '../options'
import { EUROS, type Feuille, fond, police, XL } from './classeur'
import { creerEnTeteVelmora, LOGO } from './enTete'

/** The period's expenses on a sheet of their own, for a driver who wants them there. */
export function ajouterFeuilleFrais(
  { frais, lang }: Partial<OptionsExport>,
  conducteurNom: string,
  periode: string,
): Feuille[] {
  if (!frais) return []
  const mots = libellesExport(lang)
  const total = additionnerFrais(frais.map(montantFraisExport))
  const feuille: Feuille = {
    nom: mots.frais,
    colonnes: [
      { largeur: 16 },
      { largeur: 32 },
      { largeur: 18 },
      { largeur: 12 },
      { largeur: 20, format: EUROS },
      { largeur: 20, format: EUROS },
    ],
    logo: LOGO,
    rangs: [
      ...creerEnTeteVelmora({ typeExport: 'fraisTitre', conducteurNom, periode, nombre: frais.length, lang }),
      {
        valeurs: [mots.date, mots.frais, mots.zone, mots.quantite, `${mots.tarifUnitaire} (€)`, `${mots.montant} (€)`],
        styles: { font: police({ bold: true, couleur: 'FFFFFFFF' }), fill: fond(XL.brand) },
      },
      ...frais.map((ligne) => ({
        valeurs: [
          formaterDateFrais(ligne.date, lang),
          libelleFraisExport(ligne, lang),
          ligne.zone === 'national' ? mots.national : mots.international,
          ligne.quantite,
          ligne.tarifUnitaireCentimes / 100,
          montantFraisExport(ligne) / 100,
        ],
      })),
      {
        valeurs: [mots.total, null, null, null, null, total / 100],
        styles: { font: police({ bold: true, couleur: XL.brand }) },
      },
    ],
  }
  return [feuille]
}
