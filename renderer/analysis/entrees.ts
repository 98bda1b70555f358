import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import { fuseauParDefaut, fuseauValide } from '../../shared/fuseaux'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { appliquerReglesFrancaisesPourPays } from '../../shared/pays'
import { joinPath } from '../store/chemins'
import { chargerConducteurParNumeroCarte } from '../store/conducteurs'
import { estContenuInvalide, estObjet, obtenirCheminDossierConducteur } from '../store/fichiers'
import { lireHistoriqueLisible } from '../store/lectureHistorique'
import { creerParametresParDefaut, type ParametresEnregistres } from '../store/parametres'
import { empreinte } from './empreinte'
import { reglagesAnalyse } from './engine/profil'

/** What an analysis is made from. */
export interface Entrees {
  actes: readonly ActiviteCarte[]
  /** The driver's settings over the defaults. */
  profil: ParametresEnregistres & { fuseauHoraire: string }
  appliquerReglesFrancaises: boolean
  empreinteActivites: string
  /** Of the settings that steer the analysis. */
  empreinteProfil: string
}

export async function lireEntrees(carte: NumeroCarte): Promise<Entrees> {
  const dossier = await obtenirCheminDossierConducteur(carte)
  const historique = await lireHistorique(dossier, carte)
  const profil = await lireProfil(dossier)
  const conducteur = await chargerConducteurParNumeroCarte(carte)
  const appliquerReglesFrancaises = appliquerReglesFrancaisesPourPays(conducteur?.PaysEmission)
  return {
    ...historique,
    profil,
    appliquerReglesFrancaises,
    empreinteProfil: await empreinte({ ...reglagesAnalyse(profil), appliquerReglesFrancaises }),
  }
}

type Historique = Pick<Entrees, 'actes' | 'empreinteActivites'>

/** Each analysis asks for its history three times, nearly always the same one: its digest alone takes half a second. */
const connus = new WeakMap<object, Historique>()

async function lireHistorique(dossier: string, carte: NumeroCarte): Promise<Historique> {
  const lu = await lireHistoriqueLisible(dossier)
  const contenu = lu ? lu.historique : {}
  if (!estHistorique(contenu)) throw new Error('Historique réglementaire illisible')
  const connu = connus.get(contenu)
  if (connu) return connu
  const actes = choisirActes(contenu, carte)
  const historique = { actes, empreinteActivites: await empreinte(actes) }
  connus.set(contenu, historique)
  return historique
}

/** A driver's own records; those without a card number are his. */
export const choisirActes = (historique: ActivitesParJour, carte: NumeroCarte): ActiviteCarte[] =>
  Object.values(historique)
    .flat()
    .filter(({ NumeroCarteConduite: numero }) => !numero || numero === carte)
    .map((acte) => (acte.NumeroCarteConduite ? acte : { ...acte, NumeroCarteConduite: carte }))

const estHistorique = (contenu: ActivitesParJour | null): contenu is ActivitesParJour =>
  estObjet(contenu) &&
  Object.values(contenu).every(
    (jour) => Array.isArray(jour) && jour.every((acte) => estObjet(acte) && typeof acte.Type === 'number'),
  )

async function lireProfil(dossier: string): Promise<Entrees['profil']> {
  // Damaged settings count as the defaults, here as on the pages, which tell the driver.
  const lu = await hostBridge.readJsonFile(joinPath(dossier, 'parametres.json')).catch((erreur) => {
    if (!estContenuInvalide(erreur)) throw erreur
  })
  const contenu = estObjet(lu) ? lu : {}
  const parametres: ParametresEnregistres = { ...creerParametresParDefaut(), ...contenu }
  const fuseauHoraire = parametres.fuseauHoraire || fuseauParDefaut()
  if (!fuseauValide(fuseauHoraire)) throw new Error('Fuseau réglementaire invalide')
  return { ...parametres, fuseauHoraire }
}
