import { it } from 'vitest'
import { demarrerEcran } from '../../../test/ecran'
import { XServer } from './xServer'

it('tells of the end of a server that has not read the last request', async () => {
  const ecran = await demarrerEcran()
  const [server, other] = await Promise.all([XServer.open(ecran.env.DISPLAY), XServer.open(ecran.env.DISPLAY)])
  const lost = new Promise<void>((resolve) => server.onLost(resolve))
  await other.request('GrabServer') // from now on it reads nobody else's
  void server.request('GetInputFocus')
  await ecran.arreter()
  await lost
})
