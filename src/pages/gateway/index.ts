import { LoggerClient } from '@pages/channels'
import { windowMessageChannel } from '@pages/window-system/messages/windowMessageChannel'
import { AppEnvConfig } from './appEnvConfig'
import { createGatewayClient } from './gatewayClient'
import { tellTeacher } from './tellTeacher'
import type { GatewayClient as Client, GatewaySession } from './types'

export { AppEnvConfig } from './appEnvConfig'
export { isTokenInvalidCode } from './gatewayClient'
export { withoutGaps } from './gatewayReply'
export { maskSecrets } from '@shared/maskSecrets'
export { GatewayErrorCode, type GatewayRequestOptions, type GatewayResponse, type GatewaySession } from './types'

const session: GatewaySession = {
  userToken: () => undefined,
  followTeacher: () => () => true,
  deviceToken: () => undefined,
  ipAddress: () => undefined,
  isLoginMode: () => false,
  async refreshDeviceToken() {},
  // The page that asks may close with it, so the host page signs the teacher out.
  async logout(reason) {
    try {
      await windowMessageChannel.invoke(userTokenInvalid, reason)
    } catch (error) {
      LoggerClient.error(userTokenInvalid, error)
    }
  },
}

/** The message by which a page has the teacher signed out. */
export const userTokenInvalid = 'user-token-invalid'

/** Tells this page's client who is signed in. */
export function connectGateway(parts: Partial<GatewaySession>) {
  Object.assign(session, parts)
}

export type GatewayClient = Client
export const GatewayClient: Client = createGatewayClient({
  baseUrl: AppEnvConfig.servers.default.url,
  session,
  logger: LoggerClient,
  showMessage: tellTeacher,
})
