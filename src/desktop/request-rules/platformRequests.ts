import { bridgeMessages } from '@shared/desktopFacts'
import { judgeAddress, type PlatformServers } from '@shared/judgeAddress'
import type { Servers, Settings } from '@shared/settings'
import type { Headers, Shell } from '@shell/types'
import { forwardRequests } from './forwardRequests'
import { playerOrigin, renamedServers } from './localHosts'

/**
 * Lets pages talk to the platform's servers, which are another site than theirs, with the referer and the login that the
 * servers expect, and passes the courseware player's requests on to the courseware service. Login and courseware service
 * are named by the host page.
 *
 * All this is for the app, the player and the platform's own pages. Pages of anybody else, also one that stands in or
 * around these, use the platform as strangers do.
 */
export function addPlatformRules(
  { ipc, requests, server }: Pick<Shell, 'ipc' | 'requests' | 'server'>,
  settings: Settings,
) {
  const renamed = renamedServers(settings.servers)
  const platform: PlatformServers = {
    servers: { ...settings.servers, ...Object.fromEntries(renamed.map(([address]) => [address, address])) },
    platformDomains: settings.platformDomains,
  }
  const isPlatform = (url: string) => judgeAddress(url, { platform }).kind === 'platform'
  const fileStores = originsOfFiles(settings.servers)
  const isPlatformPage = (origin: string) => isPlatform(origin) && !fileStores.has(origin)
  const isApp = (origin: string) => origin === server.origin || origin === playerOrigin

  const sites = originsOf(Object.values(platform.servers))

  let cookies: string | undefined
  const withIdentity = (headers: Headers): Headers => ({
    ...headers,
    ...(settings.refererOrigin && { referer: settings.refererOrigin }),
    ...(cookies !== undefined && { cookie: cookies }),
  })
  requests.add({
    urlPatterns: patternsOf(platform),
    isFor: isPlatform,
    isAsker: (origin) => isApp(origin) || isPlatformPage(origin),
    cors: true,
    onRequest: ({ headers }) => ({ headers: withIdentity(headers) }),
    // The platform's pages may have left cookies of their own, and the browser would add them.
    onForeignRequest: ({ headers }) => ({ headers: { ...headers, cookie: '' } }),
  })
  ipc.handle(bridgeMessages.setToken, async (_, text?: string) => {
    cookies = text || undefined
    if (!text) await requests.forgetUser(sites)
  })

  for (const [address, target] of renamed) {
    requests.add({
      urlPatterns: [`${address}/*`],
      isFor: (url) => new URL(url).origin === address,
      onRequest: ({ url }) => ({ url: movedTo(target, url) }),
    })
  }

  let isForwarding = false
  ipc.handle(bridgeMessages.setProxy, (_, rules: Record<string, { target: string }>) => {
    if (isForwarding) return
    isForwarding = true
    // No request rule: those get each body through the pipe to the browser, which makes large uploads ten times slower.
    for (const [prefix, { target }] of Object.entries(rules))
      if (URL.canParse(target)) server.route(playerOrigin + prefix, forwardRequests(target, withIdentity))
  })
}

/**
 * What teachers and students upload lies there, pages among it, and they don't speak for the platform. A server that has
 * pages of its own too counts as the platform.
 */
function originsOfFiles({ cloudStore, assets, ...others }: Servers) {
  const withPages = originsOf(Object.values(others))
  return new Set(originsOf([cloudStore, assets]).filter((origin) => !withPages.includes(origin)))
}

/** Sockets have no pages. */
const originsOf = (addresses: string[]) =>
  addresses.flatMap((address) => (judgeAddress(address).href ? [new URL(address).origin] : []))

/** What the browser is to stop; the judge of addresses decides. Domains count on every port. */
function patternsOf({ servers, platformDomains }: PlatformServers): string[] {
  const addresses = Object.values(servers).filter((address) => URL.canParse(address))
  return [
    ...platformDomains.flatMap((domain) => [`*://${domain}*`, `*://*.${domain}*`]),
    ...new Set(addresses.map((address) => `*://${new URL(address).host}/*`)),
  ]
}

/** The same path and query at another server. */
function movedTo(target: string, url: string) {
  const { pathname, search } = new URL(url)
  return new URL(target).origin + pathname + search
}
