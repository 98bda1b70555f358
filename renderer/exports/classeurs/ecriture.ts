import ExcelJS, { type Style as StyleExcel, type Workbook, type Worksheet } from 'exceljs'
import { type Classeur, type Feuille, IMPRESSION, type Rang, type Style } from './classeur'

/** The bytes of a workbook. It runs in a worker, and in unit tests without one. */
export async function ecrireClasseur({ feuilles, logo }: Classeur): Promise<Uint8Array> {
  const classeur = new ExcelJS.Workbook()
  classeur.creator = 'Velmora'
  const image = ajouterLogo(classeur, logo)
  for (const feuille of feuilles) {
    const page = classeur.addWorksheet(feuille.nom)
    ecrireFeuille(page, feuille)
    const { place, taille } = feuille.logo
    if (image !== null) page.addImage(image, { tl: { col: place, row: place }, ext: { width: taille, height: taille } })
  }
  return new Uint8Array(await classeur.xlsx.writeBuffer())
}

function ajouterLogo(classeur: Workbook, logo: string): number | null {
  if (!logo) return null
  try {
    return classeur.addImage({ base64: logo, extension: 'png' })
  } catch (erreur) {
    console.error("Erreur lors de l'ajout du logo:", erreur)
    return null
  }
}

function ecrireFeuille(
  page: Worksheet,
  { colonnes, rangs, zoneImpression, piedDePage, rangsFiges, filtre }: Feuille,
): void {
  for (const [i, { largeur, format }] of colonnes.entries()) {
    const colonne = page.getColumn(i + 1)
    colonne.width = largeur
    if (format) colonne.numFmt = format
  }
  const habiller = creerHabilleur()
  for (const [i, rang] of rangs.entries()) ecrireRang(page, i + 1, rang, colonnes, habiller)
  Object.assign(page.pageSetup, IMPRESSION, zoneImpression && { printArea: zoneImpression })
  if (piedDePage) page.headerFooter.oddFooter = piedDePage
  if (rangsFiges) page.views = [{ state: 'frozen', ySplit: rangsFiges }]
  if (filtre) page.autoFilter = filtre
}

function ecrireRang(
  page: Worksheet,
  numero: number,
  { valeurs = [], styles = {}, hauteur, fusion, notes = {} }: Rang,
  colonnes: Feuille['colonnes'],
  habiller: ReturnType<typeof creerHabilleur>,
): void {
  const rang = page.getRow(numero)
  if (hauteur) rang.height = hauteur
  for (const [i, valeur] of valeurs.entries()) {
    const cellule = rang.getCell(i + 1)
    cellule.value = valeur
    const style = Array.isArray(styles) ? styles[i] : styles
    cellule.style = habiller(style ?? {}, fusion ? undefined : colonnes[i]?.format)
    if (notes[i]) cellule.note = notes[i]
  }
  if (fusion) page.mergeCells(numero, 1, numero, fusion)
}

/** The same object for the same look: the library writes each of them once. */
function creerHabilleur() {
  const habits = new Map<Style, Map<string | undefined, Partial<StyleExcel>>>()
  return (style: Style, format?: string) => {
    const siens = habits.get(style) ?? new Map<string | undefined, Partial<StyleExcel>>()
    habits.set(style, siens)
    const habit = siens.get(format) ?? { ...style, ...(format && { numFmt: format }) }
    siens.set(format, habit)
    return habit
  }
}
