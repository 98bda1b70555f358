/** The system's name of a failure, such as "ENOENT". */
export const errorCode = (erreur: unknown): string | undefined => (erreur as NodeJS.ErrnoException | undefined)?.code

/** The disk, or the user's share of it. */
export const isDiskFull = (erreur: unknown): boolean => ['ENOSPC', 'EDQUOT'].includes(errorCode(erreur) ?? '')
