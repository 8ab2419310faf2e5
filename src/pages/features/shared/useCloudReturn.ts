import { useEffect, useRef } from 'react'
import { GatewayClient } from '@pages/gateway'
import { GlobalStore } from '@pages/stores/global'

const firstWaitMs = 3000
/** Where the cloud answers but what the page needs still fails, it is asked for less and less. */
const longestWaitMs = 60_000

/** For what could not be loaded: watches for the cloud to come back, and then loads it again. */
export function useCloudReturn(reload: () => unknown, isNeeded = true) {
  const newest = useRef(reload)
  useEffect(() => void (newest.current = reload))

  useEffect(() => {
    if (!isNeeded) return
    let isEnded = false
    let waitMs = firstWaitMs
    let timer = setTimeout(look, waitMs)
    async function look() {
      const isBack = await isCloudThere()
      if (isEnded) return
      if (isBack) {
        void newest.current()
        waitMs = Math.min(waitMs * 2, longestWaitMs)
      }
      timer = setTimeout(look, waitMs)
    }
    return () => {
      isEnded = true
      clearTimeout(timer)
    }
  }, [isNeeded])
}

/** Any proper answer will do, also a refusal. */
async function isCloudThere(): Promise<boolean> {
  const path = `/quendal-gateway/device/common/v1/device/${GlobalStore.get().device.deviceId}/bind/info/cdt`
  try {
    await GatewayClient.get(path, null, { isBackground: true, noCheckToken: true, limitMs: firstWaitMs })
    return true
  } catch (error) {
    return !(error instanceof Error)
  }
}
