/** Stores whether the driver shares usage statistics; only the main process writes that key. */
export async function setUsageStatisticsConsent(accepte: boolean): Promise<void> {
  await hostBridge.setStatisticsConsent(accepte)
}
