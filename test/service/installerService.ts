import { installerHostBridge } from '../hostBridge'
import { demarrerService } from './ServiceVelmora'

/** For one test: the stand-in for the maker's service, and a `hostBridge` that leads to it. */
export async function installerService() {
  const bridge = await installerHostBridge()
  const service = await demarrerService()
  Object.assign(bridge.shell.facts.environment, service.env)
  return { bridge, service }
}
