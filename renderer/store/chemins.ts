/** Joins path parts with "/", on Windows too; the first part keeps its leading slashes or drive letter. */
export function joinPath(...segments: string[]): string {
  const [premier = '', ...suite] = segments.filter(Boolean).map((segment) => segment.replaceAll('\\', '/'))
  const debut = premier.replace(/\/+$/, '')
  const parties = suite.map((segment) => segment.replace(/^\/+|\/+$/g, '')).filter(Boolean)
  return [debut, ...parties].join('/') || premier
}
