import type { UserInfo } from '@pages/classroom'
import { type GatewayClient, maskSecrets } from '@pages/gateway'
import type { Logger } from '@shared/logger'
import type { TeachingStatusResult } from '@pages/session'
import type { GlobalStoreState } from '@pages/stores/global'
import type { StoreApi } from '@pages/stores/types'
import type { LoginRecord } from './loginWay'

interface LoginTools {
  store: Pick<StoreApi<GlobalStoreState>, 'get' | 'set'>
  gateway: Pick<GatewayClient, 'post' | 'delete'>
  logger: Pick<Logger, 'info'>
  fetchUserTeachingStatus(): Promise<TeachingStatusResult>
  deleteTeaching(teachingUid: string): Promise<unknown>
  /** The teacher's class on another device would end. */
  askToEndOtherClass(): Promise<boolean>
  showError(message: string): void
  /** Calls back when the window goes, whoever closes it. Returns what ends that. */
  onLeave(handler: () => void): () => void
  /** Opens the app for the teacher. This window closes. */
  openApp(): void
}

const loginPath = '/quendal-gateway/user/common'

/** Turns an accepted login into a signed-in teacher, who teaches and is signed in on one device only. */
export function createLoginCompletion(tools: LoginTools) {
  const { store, gateway, logger } = tools

  const signOut = () => store.set({ userInfo: null, showLoginPanel: false })

  async function recordLogin() {
    const { deviceId } = store.get().device
    const { clientId, hasLogin } = await gateway.post<{ clientId: string; hasLogin: boolean }>(
      `${loginPath}/v1/device/${deviceId}/login/record`,
    )
    logger.info('recordLogin - hasLogin:', hasLogin)
    if (!hasLogin) return
    await gateway.delete(`${loginPath}/v2/device/${clientId || deviceId}/login`, { curDevice: clientId === deviceId })
  }

  /** False when the teacher would rather not sign in here. */
  async function takeOver(): Promise<boolean> {
    const { teachingStatus, teachingUid } = await tools.fetchUserTeachingStatus()
    logger.info('fetchIsTeachingUser - teachingStatus:', teachingStatus)
    if (teachingStatus) {
      if (!(await tools.askToEndOtherClass())) return false
      tools.deleteTeaching(teachingUid).catch(() => tools.showError('结束授课失败'))
    }
    await recordLogin()
    return true
  }

  return async function completeLogin(token: string, userInfo: LoginRecord): Promise<boolean> {
    const { token: _, ...described } = userInfo
    logger.info('loginSuccess--userInfo:', JSON.stringify(maskSecrets(described)))
    // The requests below carry the new token. A window that closes before the end must not leave half a login behind.
    store.set({ userInfo: { token } as UserInfo })
    const stopWatching = tools.onLeave(signOut)
    // Without an answer of the cloud the teacher gets in all the same.
    const isWanted = await takeOver().catch(() => true)
    stopWatching()
    // The cloud has refused the new token. The teacher has been signed out and told.
    if (!store.get().userInfo) return false
    if (!isWanted) {
      signOut()
      return false
    }

    store.get().updateUserInfo(userInfo as unknown as UserInfo)
    tools.openApp()
    return true
  }
}
