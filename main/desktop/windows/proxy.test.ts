import { expect, it } from 'vitest'
import { readDesktopProxy } from './proxy'

it.each([
  { ProxyEnable: 1, ProxyServer: 'proxy.example:3128', proxy: 'proxy.example:3128' },
  { ProxyEnable: 0, ProxyServer: 'proxy.example:3128', proxy: undefined },
  { ProxyEnable: 1, ProxyServer: null, proxy: undefined },
  { ProxyEnable: 1, ProxyServer: 'http=a:80; https=b:443;socks=c:1080', proxy: 'b:443' },
  { ProxyEnable: 1, ProxyServer: 'http=a:80;socks=c:1080', proxy: 'socks4://c:1080' },
  { ProxyEnable: 1, ProxyServer: 'http=a:80', proxy: undefined },
])('$ProxyServer ($ProxyEnable) leads to the map through $proxy', ({ proxy, ...values }) => {
  expect(readDesktopProxy((_key, name) => values[name as keyof typeof values])).toBe(proxy)
})
