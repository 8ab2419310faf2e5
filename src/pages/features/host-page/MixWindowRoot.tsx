import { useEffect, useState } from 'react'
import { LoggerClient, MervikClient } from '@pages/channels'
import { AppEnvConfig } from '@pages/gateway'
import { GlobalStore } from '@pages/stores/global'
import { crossWindowStores } from './crossWindowStores'
import { MixWindowShell } from './MixWindowShell'

void window.proxyHelper?.setProxy(AppEnvConfig.proxy)
MervikClient.setAppId(AppEnvConfig.mervik.appId)

/** The host page: never seen, and the centre of all pages. No window exists before the shared stores are there. */
export default function MixWindowRoot() {
  const [isLoaded, setIsLoaded] = useState(false)

  useEffect(() => {
    LoggerClient.info('mixWindow', 'mixWindow', 'render')
    void loadAppData().then(() => setIsLoaded(true))
  }, [])

  return isLoaded ? <MixWindowShell /> : null
}

/** Without its data the app still starts; what is missing is fetched or asked for again. */
async function loadAppData() {
  try {
    await Promise.all(crossWindowStores.map((store) => store.mount()))
    GlobalStore.get().initBaseInfo()
  } catch (error) {
    LoggerClient.error('mixWindow', '[Bootstrap]', 'loadAppData error', error)
  }
}
