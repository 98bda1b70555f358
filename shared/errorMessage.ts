/** What a failure says: the message of an error, or whatever else was thrown, as text. */
export const errorMessage = (error: unknown): string => (error instanceof Error ? error.message : String(error))
