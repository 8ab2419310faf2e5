import { useEffect } from 'react'
import { LoggerClient } from '../../channels'
import { GlobalStore } from '../../stores/global'
import { ChildWindow, ChildWindowContainer, ChildWindowManager, windowMessageChannel } from '../../window-system'
import { clickApp } from './clickApp'
import { loadTeacherData } from './loadTeacherData'
import { followMachineCommands } from './machineCommands'
import { useChildWindows } from './useChildWindows'

/** Declares every window, opens the first one and answers what concerns the whole app. */
export function MixWindowShell() {
  const declarations = useChildWindows()
  useDeviceToken()
  useEffect(followMachineCommands, [])
  useEffect(start, [])

  return (
    <ChildWindowContainer>
      {declarations.map((declaration) => (
        <ChildWindow key={declaration.cKey} {...declaration} />
      ))}
    </ChildWindowContainer>
  )
}

function start() {
  const stopListening = [
    windowMessageChannel.on('click-tray', clickApp),
    windowMessageChannel.on('login-success', () => void loadTeacherData()),
  ]
  if (startedWithoutUser()) GlobalStore.set({ startupEndTeaching: true })
  const { isNoLoginMode, isTeaching, updateAllTeachingDeviceToOffline } = GlobalStore.get()
  // They come back one by one as the classroom service finds them.
  if (!isNoLoginMode() && isTeaching()) updateAllTeachingDeviceToOffline()
  clickApp()

  const manager = ChildWindowManager.getInstance()
  manager.on('show', ({ key }) => LoggerClient.info('ChildWindowManager', 'window show', key))
  manager.on('close', ({ key }) => LoggerClient.info('ChildWindowManager', 'window close', key))
  return () => stopListening.forEach((stop) => stop())
}

const startedWithoutUser = () => new URLSearchParams(location.hash.replace(/^[^?]*/, '')).get('loginArgv') === 'hidden'

/** The cloud knows this computer by a token, which is renewed whenever the link to it comes up. */
function useDeviceToken() {
  const { deviceId, iotConnected } = GlobalStore(({ device }) => device)
  useEffect(() => {
    if (!deviceId || !iotConnected) return
    const { refreshDeviceToken, fetchBindingUnitInfo } = GlobalStore.get()
    void refreshDeviceToken(true).finally(fetchBindingUnitInfo)
  }, [deviceId, iotConnected])
}
