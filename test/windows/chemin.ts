/** A file of this computer, as Windows names it under wine. */
export const cheminWindows = (chemin: string) => `Z:${chemin.replaceAll('/', '\\')}`
