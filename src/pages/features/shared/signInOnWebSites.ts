import { GlobalStore } from '@pages/stores/global'
import { AppName } from '@shared/window-keys'

/** From now on the platform's sites, where a window embeds them, know the teacher. */
export const signInOnWebSites = () =>
  window.proxyHelper?.setToken(`x-auth-app=${AppName.dare};x-auth-token=${GlobalStore.get().userInfo?.token ?? ''}`)
