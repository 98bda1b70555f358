/** The files of a driver card, by identifier. */
export const FileIds = {
  APPLICATION_IDENTIFICATION: 0x0501,
  IDENTIFICATION: 0x0520,
  CARD_DOWNLOAD: 0x050e,
  DRIVER_ACTIVITY_DATA: 0x0504,
  VEHICLES_USED: 0x0505,
  EVENTS_DATA: 0x0502,
  FAULTS_DATA: 0x0503,
  PLACES: 0x0506,
  /** Only in the second-generation application. */
  GNSS_PLACES: 0x0524,
} as const
