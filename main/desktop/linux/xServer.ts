import x11, { type XClient, type XEvent } from 'x11'

const BAD_WINDOW = 3
const FORMAT_32 = 32
const { SubstructureNotify, SubstructureRedirect } = x11.eventMask as Record<string, number> & {
  SubstructureNotify: number
  SubstructureRedirect: number
}

const noScreen = (cause?: unknown) => new Error('Velmora n’a pas trouvé d’écran sur lequel s’afficher.', { cause })

/** The X server, with promises in place of callbacks and names in place of atoms. */
export class XServer {
  private constructor(
    private readonly client: XClient,
    readonly root: number,
  ) {}

  static async open(display: string | undefined): Promise<XServer> {
    // The package would try the first screen of the computer, which can be another user's.
    if (!display) throw noScreen()
    return new Promise((resolve, reject) => {
      const client = x11.createClient({ display }, (cause, opened) => {
        if (!opened) {
          reject(noScreen(cause))
          return
        }
        const { client, screen } = opened
        // The package keeps one list of atoms for all connections, but every server numbers its own.
        client.atoms = { ...(client.atoms as object) }
        // A server that ends with requests unread breaks the connection off, and the package tells no end.
        client.stream.once('close', () => client.emit('end'))
        resolve(new XServer(client, screen[0]!.root))
      })
      client.on('error', (error: Error & { error?: number }) => {
        reject(error)
        // A window can go at any moment; whoever asked about it has the answer.
        if (error.error !== BAD_WINDOW) console.warn('X server:', error.message)
      })
    })
  }

  close(): void {
    this.client.removeAllListeners('end')
    this.client.terminate()
  }

  /** Calls back when the server ends, as it does when the user logs out. */
  onLost(listener: () => void): void {
    this.client.once('end', listener)
  }

  newId(): number {
    return this.client.AllocID()
  }

  /** Any request of the protocol; settled once the server has carried it out. */
  request(name: string, ...args: unknown[]): Promise<unknown> {
    return new Promise((resolve, reject) => {
      const send = this.client[name] as (...args: unknown[]) => void
      send.call(this.client, ...args, (error: Error | null | undefined, answer: unknown) => {
        if (error) reject(new Error(`${name}: ${error.message}`))
        else resolve(answer)
        return true
      })
    })
  }

  listen(listener: (event: XEvent) => void): () => void {
    this.client.on('event', listener)
    return () => this.client.off('event', listener)
  }

  async atom(name: string): Promise<number> {
    return (await this.request('InternAtom', false, name)) as number
  }

  async readText(window: number, property: string): Promise<string> {
    return (await this.readProperty(window, property)).toString()
  }

  async readNumbers(window: number, property: string): Promise<number[]> {
    const data = await this.readProperty(window, property)
    return Array.from({ length: data.length / 4 }, (_, index) => data.readUInt32LE(index * 4))
  }

  async writeText(window: number, property: string, text: string): Promise<void> {
    const [name, type] = await Promise.all([this.atom(property), this.atom('STRING')])
    await this.request('ChangeProperty', 0, window, name, type, 8, Buffer.from(text))
  }

  async writeNumbers(window: number, property: string, type: string, values: readonly number[]): Promise<void> {
    const [name, typeAtom] = await Promise.all([this.atom(property), this.atom(type)])
    await this.request('ChangeProperty', 0, window, name, typeAtom, FORMAT_32, [...values])
  }

  /** Asks the window manager for something that concerns this window. */
  async askWindowManager(window: number, message: string, data: readonly number[]): Promise<void> {
    await this.request('SendClientMessage', this.root, window, await this.atom(message), FORMAT_32, [...data])
  }

  /** Tells the window manager that a window is gone, as it expects to hear it even when it had been minimised. */
  async announceUnmapped(window: number): Promise<void> {
    const event = { name: 'UnmapNotify', event: this.root, wid: window, fromConfigure: false }
    await this.request('SendEvent', this.root, 0, SubstructureNotify | SubstructureRedirect, event)
  }

  private async readProperty(window: number, property: string): Promise<Buffer> {
    const ANY_TYPE = 0
    const LONGEST = 10_000
    const answer = await this.request('GetProperty', 0, window, await this.atom(property), ANY_TYPE, 0, LONGEST)
    return (answer as { data: Buffer }).data
  }
}
