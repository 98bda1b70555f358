/** Joins path parts with "/", on Windows too; the first part keeps its leading slashes or drive letter. */
export function joinPath(...segments: string[]): string {
  const [premier = '', ...suite] = segments.filter(Boolean).map((segment) => segment.replaceAll('\\', '/'))
  const debut = premier.replace(/\/+$/, '')
  const parties = suite.map((segment) => segment.replace(/^\/+|\/+$/g, '')).filter(Boolean)
  return [debut, ...parties].join('/') || premier
}

/** The folder of a file and the file's name, whatever separator the path uses. */
export function separerChemin(chemin: string): { dossier: string; nom: string } {
  const fin = Math.max(chemin.lastIndexOf('/'), chemin.lastIndexOf('\\'))
  return { dossier: chemin.slice(0, Math.max(fin, 0)), nom: chemin.slice(fin + 1) }
}

/** A file's path written like its folder's, so that the start of a network path stays what it is. */
export function cheminDans(dossier: string, ...noms: string[]): string {
  const separateur = dossier.includes('\\') ? '\\' : '/'
  return [dossier.replace(/[\\/]+$/, ''), ...noms].join(separateur)
}
