import * as http from 'node:http'
import { FONDS } from '../../../shared/adresses'
import type { ShellFacts } from '../shell'

/** The map's tiles are all that the pages ask for themselves; every other request goes through the main process. */
const TILE_HOSTS = [...new Set(Object.values(FONDS).map((address) => new URL(address).hostname))]

/** Nobody listens there. */
const NOWHERE = '127.0.0.1:9'

/**
 * Keeps Chromium from speaking to its maker, who would learn at every start that the driver is there: no list of
 * switches ends all of it, and the next version asks others. So whatever is not for the map goes nowhere.
 */
export function networkArguments(proxy: string | undefined): string[] {
  const way = proxy && describeProxy(proxy)
  if (!way) return [`--proxy-server=${NOWHERE}`, `--proxy-bypass-list=${TILE_HOSTS.join(';')}`]
  const script = `function FindProxyForURL(url, host) {
    return ${JSON.stringify(TILE_HOSTS)}.includes(host) ? ${JSON.stringify(way)} : 'PROXY ${NOWHERE}'
  }`
  const encoded = Buffer.from(script).toString('base64')
  return [`--proxy-pac-url=data:application/x-ns-proxy-autoconfig;base64,${encoded}`]
}

/** The company's proxy, as this variable of the environment names it. */
export const environmentProxy = (environment: ShellFacts['environment']): string | undefined =>
  ['https_proxy', 'HTTPS_PROXY', 'all_proxy', 'ALL_PROXY'].map((name) => environment[name]).find(Boolean)

/**
 * The main process's own requests take the window's way, too: to our service, to the site and for updates. The Node.js of
 * our packages can do that; an older one goes on without.
 */
export function followProxy(proxy: string | undefined, { no_proxy, NO_PROXY }: ShellFacts['environment']): void {
  const { setGlobalProxyFromEnv } = http as {
    setGlobalProxyFromEnv?: (environment: ShellFacts['environment']) => void
  }
  const address = proxy && readProxy(proxy)
  if (!address || !/^https?:$/.test(address.protocol)) return
  try {
    setGlobalProxyFromEnv?.({ https_proxy: address.href, no_proxy: no_proxy || NO_PROXY })
  } catch (error) {
    // A "%" in the password, for example. The message may quote it.
    console.error('Proxy:', (error as Error).name)
  }
}

const KINDS: Record<string, { name: string; port: number }> = {
  'http:': { name: 'PROXY', port: 80 },
  'https:': { name: 'HTTPS', port: 443 },
  'socks:': { name: 'SOCKS5', port: 1080 },
  'socks4:': { name: 'SOCKS4', port: 1080 },
  'socks5:': { name: 'SOCKS5', port: 1080 },
  'socks5h:': { name: 'SOCKS5', port: 1080 },
}

/** "http://user:password@proxy:3128" is "PROXY proxy:3128" there; other programs could read the password. */
function describeProxy(address: string): string | null {
  const { protocol = '', hostname, port } = readProxy(address) ?? {}
  const kind = KINDS[protocol]
  return kind ? `${kind.name} ${hostname}:${port || kind.port}` : null
}

function readProxy(address: string): URL | null {
  const full = address.includes('://') ? address : `http://${address}`
  return URL.canParse(full) ? new URL(full) : null
}
