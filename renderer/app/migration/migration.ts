import { type FicheConducteur, trouverFicheConducteur } from '../../../shared/conducteurs'
import { errorMessage } from '../../../shared/errorMessage'
import { joinPath } from '../../store/chemins'
import { sauvegarderConducteur } from '../../store/conducteurs'
import { ecrireJson, obtenirDossierDonnees } from '../../store/fichiers'

/** Takes over settings and drivers from the maker's earlier Windows application. */
export interface MigrationStatus {
  needsMigration: boolean
  windowsAppDataPath: string | null
  hasExports: boolean
  hasParametres: boolean
}

export async function checkMigrationStatus(): Promise<MigrationStatus> {
  const ancien = await hostBridge.checkWindowsAppData()
  if (!ancien) return { needsMigration: false, windowsAppDataPath: null, hasExports: false, hasParametres: false }
  const hasExports = await hostBridge.checkPathExists(joinPath(ancien, 'exports'))
  const hasParametres = await hostBridge.checkPathExists(joinPath(ancien, 'parametres.json'))
  const needsMigration = (hasExports || hasParametres) && !(await isMigrationComplete())
  return { needsMigration, windowsAppDataPath: ancien, hasExports, hasParametres }
}

const cheminMarque = async () => joinPath(await obtenirDossierDonnees(), '.migration-complete')

/** Whether the driver has settled the matter, by copying or by passing on. */
export async function isMigrationComplete(): Promise<boolean> {
  try {
    return await hostBridge.checkPathExists(await cheminMarque())
  } catch {
    return false
  }
}

export async function markMigrationComplete(): Promise<void> {
  try {
    await ecrireJson(await cheminMarque(), { migrated: true, migratedAt: new Date().toISOString() })
  } catch (erreur) {
    console.error('Erreur lors du marquage de la migration:', erreur)
  }
}

export interface MigrationResult {
  success: boolean
  filesCopied: number
  /** What could not be copied, and why. */
  errors: string[]
  /** Paths of the copies in the user-data folder. */
  migratedItems: string[]
}

/** Copies what is missing here and never fails; what this program has written itself stays. */
export async function migrateFromWindowsApp(): Promise<MigrationResult> {
  const resultat: MigrationResult = { success: false, filesCopied: 0, errors: [], migratedItems: [] }
  const tenter = async (quoi: string, action: () => Promise<void>) => {
    try {
      await action()
    } catch (erreur) {
      resultat.errors.push(`${quoi}: ${errorMessage(erreur)}`)
    }
  }
  const compter = (element: string) => {
    resultat.filesCopied++
    resultat.migratedItems.push(element)
  }

  await tenter('Erreur générale de migration', async () => {
    const { needsMigration, windowsAppDataPath: ancien, hasParametres, hasExports } = await checkMigrationStatus()
    if (!needsMigration || !ancien) {
      resultat.errors.push('Aucune donnée à migrer ou migration déjà effectuée')
      resultat.success = true
      return
    }
    const copie: Copie = { ancien, donnees: await obtenirDossierDonnees(), compter }
    if (hasParametres) await tenter('Erreur migration parametres.json', () => copierParametres(copie))
    if (hasExports) {
      await tenter('Erreur migration dossier exports', () => copierRegistre(copie))
      await tenter('Erreur migration dossier exports', async () => {
        for (const { name, isDirectory } of await hostBridge.readDirectory(joinPath(ancien, 'exports'))) {
          if (isDirectory) await tenter(`Erreur migration dossier ${name}`, () => copierConducteur(copie, name))
        }
      })
    }
    resultat.success = resultat.errors.length === 0 || resultat.filesCopied > 0
  })
  return resultat
}

interface Copie {
  ancien: string
  donnees: string
  compter(element: string): void
}

/** The consent to statistics does not come along: the main process keeps the one given here. */
async function copierParametres({ ancien, donnees, compter }: Copie): Promise<void> {
  const lus = (await hostBridge.readJsonFile(joinPath(ancien, 'parametres.json'))) as object | null
  if (!lus) return
  const {
    dernierPingMensuel: _ping,
    totalCardReadsStatistiques: _lectures,
    totalDaysStatistiques: _jours,
    derniereLectureCarte: _derniere,
    statsParConducteur: _stats,
    ...parametres
  } = lus as Record<string, unknown>
  await ecrireJson(joinPath(donnees, 'parametres.json'), { ...parametres, installationImportedFromWindows: true })
  compter('parametres.json')
}

async function copierRegistre({ ancien, donnees, compter }: Copie): Promise<void> {
  const element = 'exports/conducteurs.json'
  const anciennes = (await hostBridge.readJsonFile(joinPath(ancien, element))) as FicheConducteur[] | null
  if (!anciennes) return
  if (!Array.isArray(anciennes)) throw new Error('Liste des conducteurs illisible')
  const actuelles = await hostBridge.readJsonFile(joinPath(donnees, element))
  if (actuelles === null) {
    await ecrireJson(joinPath(donnees, element), anciennes)
    return compter(element)
  }
  const manquantes = anciennes.filter(
    ({ NumeroCarteConduite }) => !trouverFicheConducteur(actuelles, NumeroCarteConduite),
  )
  for (const fiche of manquantes) await sauvegarderConducteur(fiche)
  if (manquantes.length > 0) compter(element)
}

async function copierConducteur({ ancien, donnees, compter }: Copie, dossier: string): Promise<void> {
  for (const { name, isDirectory } of await hostBridge.readDirectory(joinPath(ancien, 'exports', dossier))) {
    const element = joinPath('exports', dossier, name)
    const destination = joinPath(donnees, element)
    if (isDirectory || (await hostBridge.checkPathExists(destination))) continue
    if (await copierFichier(joinPath(ancien, element), destination)) compter(element)
  }
}

/** False for a JSON file that holds nothing. */
async function copierFichier(source: string, destination: string): Promise<boolean> {
  if (source.endsWith('.json')) {
    try {
      const contenu = await hostBridge.readJsonFile(source)
      if (contenu) await ecrireJson(destination, contenu)
      return Boolean(contenu)
    } catch {
      // Damaged content is the driver's too: it comes along byte for byte.
    }
  }
  return hostBridge.copyFile(source, destination, true)
}
