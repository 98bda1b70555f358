/** Ends what a test has started with the test, or with the file when it was started at its top; outside tests nothing. */
export async function arreterAvecLeTest(arreter: () => Promise<void>): Promise<void> {
  if (!process.env.VITEST) return
  const { afterAll, onTestFinished } = await import('vitest')
  try {
    onTestFinished(arreter)
  } catch {
    afterAll(arreter)
  }
}
