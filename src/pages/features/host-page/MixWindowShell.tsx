import { useEffect } from 'react'
import { accNode } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'
import { ChildWindow, ChildWindowContainer } from '@pages/window-system'
import { followMachineCommands } from './machineCommands'
import { startForUser } from './startForUser'
import { useChildWindows } from './useChildWindows'

/** Declares every window and keeps this computer known to the cloud and to the local network. */
export function MixWindowShell() {
  const declarations = useChildWindows()
  useEffect(followMachineCommands, [])
  useEffect(startForUser, [])
  useDeviceToken()
  useLanNode()
  useWebSiteLogin()

  return (
    <ChildWindowContainer>
      {declarations.map((declaration) => (
        <ChildWindow key={declaration.cKey} {...declaration} />
      ))}
    </ChildWindowContainer>
  )
}

/** The cloud knows this computer by a token, which is renewed whenever the link to it comes up. */
function useDeviceToken() {
  const { deviceId, iotConnected } = GlobalStore(({ device }) => device)
  useEffect(() => {
    if (!deviceId || !iotConnected) return
    const { refreshDeviceToken, fetchBindingUnitInfo } = GlobalStore.get()
    void refreshDeviceToken(true).finally(fetchBindingUnitInfo)
  }, [deviceId, iotConnected])
}

/** Other teachers' computers see this one whenever the storage driver is there to announce it. */
function useLanNode() {
  const isConnected = GlobalStore(({ device }) => device.accConnected)
  useEffect(() => {
    if (isConnected) void accNode.regist()
  }, [isConnected])
}

/** Whoever signs out here, by whatever way, is signed out on the platform's own pages too. */
function useWebSiteLogin() {
  const isSignedIn = GlobalStore(({ userInfo }) => Boolean(userInfo?.token))
  useEffect(() => {
    if (!isSignedIn) void window.proxyHelper?.setToken()
  }, [isSignedIn])
}
