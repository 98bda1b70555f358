import { version } from '../../package.json'

/** The program's version, as the pages show and send it. */
export const APP_VERSION: string = version
