/**
 * Addresses of the maker's services: settings of the build.
 *
 * The pages never build a request from them: they name the service, and the main process, which an environment variable
 * can point elsewhere, puts the address before the path.
 */
export const ADRESSES = {
  /** Accounts, synchronisation, support, statistics and ban lists. */
  api: 'https://api.velmora.example',
  /** Web site with the update feed. */
  site: 'https://velmora.example',
} as const

export type ServiceName = keyof typeof ADRESSES

/** What the driver opens in his browser: settings of the build, to which the program itself sends nothing. */
export const LIENS = {
  /** The support on a messaging app, also for his phone: the build draws it as a QR code. */
  contactSupport: 'https://whatsapp.velmora.example/support',
  facebook: 'https://facebook.velmora.example/groupe',
  discord: 'https://discord.velmora.example/invitation',
  don: 'https://paypal.velmora.example/don',
  /** The mobile application in the two shops. */
  android: 'https://velmora.example/application/android',
  ios: 'https://velmora.example/application/ios',
} as const

/** Tiles of the map, on a light and on a dark ground. They and their credit belong to the same provider. */
export const FONDS = {
  clair: 'https://server.arcgisonline.com/ArcGIS/rest/services/Canvas/World_Light_Gray_Base/MapServer/tile/{z}/{y}/{x}',
  sombre: 'https://server.arcgisonline.com/ArcGIS/rest/services/Canvas/World_Dark_Gray_Base/MapServer/tile/{z}/{y}/{x}',
} as const

/** Under which terms the map's data may be shown; its credit leads there. */
export const LICENCE_FONDS = 'https://www.openstreetmap.org/copyright'
