/** What this folder uses of the package, which brings no types of its own. */
declare module 'x11' {
  import type { EventEmitter } from 'node:events'

  interface XEvent {
    name: string
    /** The window that the event is about; where it is `wid1`, `wid` is the one that heard of it. */
    wid: number
    wid1?: number
    atom?: number
    keycode?: number
    rootx?: number
    rooty?: number
    width?: number
    height?: number
    time?: number
    overrideRedirect?: boolean
  }

  interface XClient extends EventEmitter {
    readonly stream: EventEmitter
    AllocID(): number
    terminate(): void
    [request: string]: unknown
  }

  interface XDisplay {
    client: XClient
    screen: { root: number }[]
  }

  const x11: {
    createClient(options: { display?: string }, opened: (error: Error | undefined, display?: XDisplay) => void): XClient
    eventMask: Record<string, number>
  }
  export default x11
  export type { XClient, XEvent }
}
