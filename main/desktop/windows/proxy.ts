const SETTINGS = 'Software\\Microsoft\\Windows\\CurrentVersion\\Internet Settings'

/** The proxy that the user or his company has entered in Windows' settings; undefined when there is none. */
export function readDesktopProxy(read: (key: string, name: string) => string | number | null): string | undefined {
  const servers = read(SETTINGS, 'ProxyServer')
  if (read(SETTINGS, 'ProxyEnable') !== 1 || typeof servers !== 'string') return undefined
  // Either one for all, or "http=a:80;https=b:80;socks=c:1080".
  if (!servers.includes('=')) return servers || undefined
  const byKind = new Map(servers.split(';').map((server) => server.trim().split('=') as [string, string]))
  const socks = byKind.get('socks')
  return byKind.get('https') ?? (socks && `socks4://${socks}`)
}
