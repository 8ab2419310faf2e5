import { bridgeMessages } from '@shared/desktopFacts'
import type { Settings } from '@shared/settings'
import type { Headers, Shell } from '@shell/types'
import { forwardRequests } from './forwardRequests'
import { platformAddresses } from './platformAddresses'

/**
 * Sends the platform's servers the referer and the login that they expect, and passes the courseware pages' requests on
 * to the courseware service. Both begin when the host page names them.
 */
export function addPlatformRules(
  { ipc, requests, server }: Pick<Shell, 'ipc' | 'requests' | 'server'>,
  settings: Settings,
) {
  let cookies: string | undefined
  const withIdentity = (headers: Headers): Headers => ({
    ...headers,
    ...(settings.refererOrigin && { referer: settings.refererOrigin }),
    ...(cookies !== undefined && { cookie: cookies }),
  })
  for (const urlPattern of platformAddresses(settings)) {
    requests.add({ urlPattern, onRequest: ({ headers }) => ({ headers: withIdentity(headers) }) })
  }
  ipc.handle(bridgeMessages.setToken, (_, text: string) => void (cookies = text))

  let isForwarding = false
  ipc.handle(bridgeMessages.setProxy, (_, rules: Record<string, { target: string }>) => {
    if (isForwarding) return
    isForwarding = true
    for (const [prefix, { target }] of Object.entries(rules)) {
      if (URL.canParse(target)) server.route(prefix, forwardRequests(target, withIdentity))
    }
  })
}
