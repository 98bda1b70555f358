import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import { fuseauParDefaut, fuseauValide } from '../../shared/fuseaux'
import { appliquerReglesFrancaisesPourPays } from '../../shared/pays'
import { joinPath } from '../store/chemins'
import { chargerConducteurParNumeroCarte } from '../store/conducteurs'
import { estObjet, obtenirCheminDossierConducteur } from '../store/fichiers'
import { creerParametresParDefaut, type ParametresEnregistres } from '../store/parametres'
import { empreinte, estIdentique } from './empreinte'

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

export async function lireEntrees(carte: string): Promise<Entrees> {
  const dossier = await obtenirCheminDossierConducteur(carte)
  const actes = await lireActes(dossier, carte)
  const profil = await lireProfil(dossier)
  const conducteur = await chargerConducteurParNumeroCarte(carte)
  const appliquerReglesFrancaises = appliquerReglesFrancaisesPourPays(conducteur?.PaysEmission)
  return {
    ...(await reconnaitre(actes)),
    profil,
    appliquerReglesFrancaises,
    empreinteProfil: await empreinte({
      fuseauHoraire: profil.fuseauHoraire,
      regimeTransport: profil.regimeTransport ?? 'marchandises',
      serviceVoyageurs: profil.serviceVoyageurs ?? null,
      categorieMarchandises: profil.categorieMarchandises ?? null,
      exemptRSE: Boolean(profil.exemptRSE),
      interpretationPause6h: profil.interpretationPause6h ?? 'amplitude9h',
      appliquerReglesFrancaises,
    }),
  }
}

async function lireActes(dossier: string, carte: string): Promise<ActiviteCarte[]> {
  const plusRecent = (await hostBridge.listFiles(dossier, 'activites_traitees_*.json')).sort().at(-1)
  const contenu = plusRecent ? await hostBridge.readJsonFile(joinPath(dossier, plusRecent)) : {}
  if (!estHistorique(contenu)) throw new Error('Historique réglementaire illisible')
  return Object.values(contenu)
    .flat()
    .filter(({ NumeroCarteConduite: numero }) => !numero || numero === carte)
    .map((acte) => (acte.NumeroCarteConduite ? acte : { ...acte, NumeroCarteConduite: carte }))
}

const estHistorique = (contenu: unknown): contenu is ActivitesParJour =>
  estObjet(contenu) &&
  Object.values(contenu).every(
    (jour) => Array.isArray(jour) && jour.every((acte) => estObjet(acte) && typeof acte.Type === 'number'),
  )

async function lireProfil(dossier: string): Promise<Entrees['profil']> {
  const contenu = await hostBridge.readJsonFile(joinPath(dossier, 'parametres.json'))
  if (contenu !== null && !estObjet(contenu)) throw new Error('Profil réglementaire illisible')
  const parametres: ParametresEnregistres = { ...creerParametresParDefaut(), ...contenu }
  const fuseauHoraire = parametres.fuseauHoraire || fuseauParDefaut()
  if (!fuseauValide(fuseauHoraire)) throw new Error('Fuseau réglementaire invalide')
  return { ...parametres, fuseauHoraire }
}

type HistoriqueReconnu = Pick<Entrees, 'actes' | 'empreinteActivites'>

let dernier: HistoriqueReconnu | undefined

/**
 * The fingerprint of a history. Each analysis reads its history three times, nearly always the same one: comparing two
 * takes a tenth of the time that the text of 30 MB and its digest take.
 */
async function reconnaitre(actes: readonly ActiviteCarte[]): Promise<HistoriqueReconnu> {
  if (dernier && estIdentique(dernier.actes, actes)) return dernier
  const reconnu = { actes, empreinteActivites: await empreinte(actes) }
  dernier = reconnu
  return reconnu
}
