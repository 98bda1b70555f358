/** The system's name of a failure, such as "ENOENT". */
export const codeErreur = (erreur: unknown): string | undefined => (erreur as NodeJS.ErrnoException | undefined)?.code
