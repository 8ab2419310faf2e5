import { useEffect } from 'react'
import { WindowKey } from '@shared/window-keys'
import { ToastManager } from '@pages/ui-kit'
import { useCurrentWindow, withWindowProvider } from '@pages/window-system'
import { ApplicationWhiteList } from './applications/ApplicationWhiteList'
import { ControlView } from './controlViews'
import { ViolationList } from './violations/ViolationList'
import { WebSiteWhiteList } from './web-sites/WebSiteWhiteList'

/** What student devices may run and visit. */
function DeviceControlWindow() {
  // On the title bar. Below it stands what explains the list.
  useEffect(() => ToastManager.setGlobalConfig({ top: 12 }), [])
  const { extraState } = useCurrentWindow<{ type?: ControlView }>()
  if (extraState?.type === ControlView.applications) return <ApplicationWhiteList />
  if (extraState?.type === ControlView.violations) return <ViolationList />
  return <WebSiteWhiteList />
}

export default withWindowProvider(WindowKey.control)(DeviceControlWindow)
