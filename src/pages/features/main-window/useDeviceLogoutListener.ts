import { useEffect } from 'react'
import { IotClient } from '@pages/channels'
import { logout } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'

/** The cloud signs the teacher out of this computer, for instance after a login elsewhere. */
export const useDeviceLogoutListener = () =>
  useEffect(
    () =>
      IotClient.onPull('thing.service.logoutDevice', () => {
        if (!GlobalStore.get().userInfo?.token) return
        void logout({ msg: false, tokenInValid: false, reason: '账号已在其他设备登录，本机已退出登录' })
      }),
    [],
  )
