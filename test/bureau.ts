import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { MessageBus } from 'dbus-next'
import { connectSessionBus } from '../main/desktop/linux/sessionBus'
import { type Commandes, installerCommandes } from './bureau/commandes'
import { type NotificationMontree, ServiceNotifications } from './bureau/notifications'
import { ZoneNotification } from './bureau/zoneNotification'

/** A private desktop for one test: nothing of it shows on the real one, and several can run at the same time. */
export interface Bureau extends Commandes {
  /** What the program needs in its environment to live on this desktop. */
  env: Record<string, string>
  /** What was notified so far, oldest first. */
  notifications: readonly NotificationMontree[]
  /** The panel's notification area, with the program's icon. */
  zone: ZoneNotification
  arreter(): Promise<void>
}

export interface OptionsBureau {
  /** False for a desktop without notifications. */
  notifications?: boolean
  /** False for a panel without notification area; `zone.ouvrir()` adds it later. */
  zone?: boolean
}

export async function demarrerBureau({ notifications = true, zone = true }: OptionsBureau = {}): Promise<Bureau> {
  const dossier = await mkdtemp(join(tmpdir(), 'velmora-bureau-'))
  const daemon = await demarrerBus(dossier)
  const bus = await connecter(daemon.adresse)
  const service = new ServiceNotifications()
  if (notifications) await service.ouvrir(bus)
  const zoneNotification = new ZoneNotification(bus)
  if (zone) await zoneNotification.ouvrir()
  const { chemin, fermer, ...commandes } = await installerCommandes(dossier)

  return {
    ...commandes,
    env: { DBUS_SESSION_BUS_ADDRESS: daemon.adresse, PATH: `${chemin}:${process.env.PATH}` },
    notifications: service.montrees,
    zone: zoneNotification,
    async arreter() {
      bus.disconnect()
      fermer()
      await daemon.arreter()
      await rm(dossier, { recursive: true, force: true })
    },
  }
}

/** Anybody may do anything on it, and it starts no service of the computer's own. */
const configuration = (adresse: string) => `<busconfig>
  <type>session</type>
  <listen>${adresse}</listen>
  <auth>EXTERNAL</auth>
  <policy context="default">
    <allow send_destination="*" eavesdrop="true"/>
    <allow eavesdrop="true"/>
    <allow own="*"/>
  </policy>
</busconfig>`

async function demarrerBus(dossier: string) {
  const fichier = join(dossier, 'bus.conf')
  const adresse = `unix:path=${join(dossier, 'bus')}`
  await writeFile(fichier, configuration(adresse))
  const daemon = spawn('dbus-daemon', [`--config-file=${fichier}`, '--nofork', '--print-address'], {
    stdio: ['ignore', 'pipe', 'ignore'],
  })
  const tuer = () => daemon.kill()
  process.once('exit', tuer)
  const echec = once(daemon, 'exit').then(([code]) => {
    throw new Error(`dbus-daemon ended with code ${code}`)
  })
  await Promise.race([once(daemon.stdout, 'data'), echec])
  return {
    adresse,
    async arreter() {
      process.removeListener('exit', tuer)
      tuer()
      if (daemon.exitCode === null && daemon.signalCode === null) await once(daemon, 'exit')
    },
  }
}

async function connecter(adresse: string): Promise<MessageBus> {
  const bus = await connectSessionBus({ DBUS_SESSION_BUS_ADDRESS: adresse })
  if (!bus) throw new Error(`No message bus at ${adresse}`)
  return bus
}
