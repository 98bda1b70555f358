import { type MessageBus, Variant } from 'dbus-next'
import { callMethod, connectSessionBus, type Environment, followSignal } from './sessionBus'

const SERVICE = 'org.freedesktop.secrets'
const PATH = '/org/freedesktop/secrets'
const NOTHING = '/'

/** A text that the desktop's secret store keeps for the program; null when it has none of that name. */
export function readSecret(environment: Environment, name: string): Promise<string | null> {
  return withStore(environment, async (store) => {
    const [item] = await store.find(name)
    return item ? store.read(item) : null
  })
}

export function writeSecret(environment: Environment, name: string, value: string): Promise<void> {
  return withStore(environment, (store) => store.write(name, value))
}

async function withStore<T>(environment: Environment, action: (store: SecretStore) => Promise<T>): Promise<T> {
  const bus = await connectSessionBus(environment)
  if (!bus) throw new Error('This desktop has no message bus')
  try {
    const [, session] = await callMethod(bus, service('OpenSession', 'sv', ['plain', new Variant('s', '')]))
    return await action(new SecretStore(bus, session as string))
  } finally {
    bus.disconnect()
  }
}

/** One session with the store; the texts cross the local bus as they are. */
class SecretStore {
  constructor(
    private readonly bus: MessageBus,
    private readonly session: string,
  ) {}

  /** Unlocked items of that name; the desktop may ask the user for the password of the store. */
  async find(name: string): Promise<string[]> {
    const [unlocked, locked] = await callMethod(this.bus, service('SearchItems', 'a{ss}', [attributes(name)]))
    return [...(unlocked as string[]), ...(await this.unlock(locked as string[]))]
  }

  async read(item: string): Promise<string> {
    const call = { path: item, interface: 'org.freedesktop.Secret.Item', member: 'GetSecret' }
    const [secret] = await callMethod(this.bus, { destination: SERVICE, ...call, signature: 'o', body: [this.session] })
    const [, , value] = secret as [string, Buffer, Buffer, string]
    return Buffer.from(value).toString()
  }

  async write(name: string, value: string): Promise<void> {
    const [collection] = await callMethod(this.bus, service('ReadAlias', 's', ['default']))
    if (collection === NOTHING) throw new Error('The secret store has no collection')
    const [unlocked] = await this.unlock([collection as string])
    if (!unlocked) throw new Error('The secret store stayed locked')
    const properties = {
      'org.freedesktop.Secret.Item.Label': new Variant('s', `Velmora: ${name}`),
      'org.freedesktop.Secret.Item.Attributes': new Variant('a{ss}', attributes(name)),
    }
    const secret = [this.session, Buffer.alloc(0), Buffer.from(value), 'text/plain']
    const [, prompt] = await callMethod(this.bus, {
      destination: SERVICE,
      path: unlocked,
      interface: 'org.freedesktop.Secret.Collection',
      member: 'CreateItem',
      signature: 'a{sv}(oayays)b',
      body: [properties, secret, true],
    })
    await this.answerPrompt(prompt as string)
  }

  private async unlock(objects: string[]): Promise<string[]> {
    if (objects.length === 0) return []
    const [unlocked, prompt] = await callMethod(this.bus, service('Unlock', 'ao', [objects]))
    const accepted = await this.answerPrompt(prompt as string)
    return prompt === NOTHING ? (unlocked as string[]) : accepted ? objects : []
  }

  /** Lets the desktop ask the user its question, however long that takes; answers whether the user agreed. */
  private async answerPrompt(prompt: string): Promise<boolean> {
    if (prompt === NOTHING) return true
    const call = { path: prompt, interface: 'org.freedesktop.Secret.Prompt' }
    const answer = new Promise<boolean>((resolve, reject) => {
      const signal = { sender: SERVICE, interface: call.interface, member: 'Completed' }
      followSignal(this.bus, signal, (dismissed: boolean) => resolve(!dismissed)).catch(reject)
    })
    await callMethod(this.bus, { destination: SERVICE, ...call, member: 'Prompt', signature: 's', body: [''] })
    return answer
  }
}

const attributes = (name: string) => ({ application: 'Velmora', name })
const service = (member: string, signature: string, body: unknown[]) => ({
  destination: SERVICE,
  path: PATH,
  interface: 'org.freedesktop.Secret.Service',
  member,
  signature,
  body,
})
