/** For scripts in TypeScript. */
export function apt(...args: string[]): number | null
