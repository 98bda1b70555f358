/** The system's name of a failure, such as "ENOENT". */
export const errorCode = (erreur: unknown): string | undefined => (erreur as NodeJS.ErrnoException | undefined)?.code
