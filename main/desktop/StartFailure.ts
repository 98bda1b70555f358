/** Why the program cannot start, as a text of `main/texts/` with its values: only the driver himself can change it. */
export class StartFailure extends Error {
  constructor(
    readonly reason: 'browserMissing' | 'browserForbidden' | 'browserSilent' | 'foreignFolder',
    readonly values: Readonly<Record<string, string>> = {},
  ) {
    super(`${reason} ${Object.values(values).join()}`)
  }
}
