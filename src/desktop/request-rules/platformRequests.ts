import { bridgeMessages } from '@shared/desktopFacts'
import type { Settings } from '@shared/settings'
import type { Headers, Shell } from '@shell/types'
import { forwardRequests } from './forwardRequests'
import { platformAddresses } from './platformAddresses'

/**
 * Lets pages talk to the platform's servers, which are another site than theirs, with the referer and the login that the
 * servers expect, and passes the courseware pages' requests on to the courseware service. Login and courseware service
 * are named by the host page. The browser's profile lets the servers' cookies through.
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
    requests.add({ urlPattern, cors: true, onRequest: ({ headers }) => ({ headers: withIdentity(headers) }) })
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
