import { LoggerClient } from '../channels'
import { AppEnvConfig } from './appEnvConfig'
import { createGatewayClient } from './gatewayClient'
import type { GatewayClient as Client, GatewaySession } from './types'

export { AppEnvConfig } from './appEnvConfig'
export { isTokenInvalidCode } from './gatewayClient'
export { maskSecrets } from './maskSecrets'
export { GatewayErrorCode, type GatewayRequestOptions, type GatewayResponse, type GatewaySession } from './types'

const session: GatewaySession = {
  userToken: () => undefined,
  deviceToken: () => undefined,
  ipAddress: () => undefined,
  isLoginMode: () => false,
  refreshDeviceToken() {},
  logout() {},
}

/** Tells this page's client who is signed in, and what to do about tokens that are no longer valid. */
export function connectGateway(parts: Partial<GatewaySession>) {
  Object.assign(session, parts)
}

export type GatewayClient = Client
export const GatewayClient: Client = createGatewayClient({
  baseUrl: AppEnvConfig.servers.default.url,
  session,
  logger: LoggerClient,
  // The host page asks the cloud too, but shows nothing: it doesn't load the toasts with itself.
  showMessage: (message) => void import('../ui-kit/toast/showMessage').then((toast) => toast.showMessage(message)),
})
