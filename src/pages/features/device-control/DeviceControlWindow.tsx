import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { WindowKey } from '@shared/window-keys'
import { ToastManager, useLeaveQuestion } from '@pages/ui-kit'
import { useCurrentWindow, withWindowProvider } from '@pages/window-system'
import { ApplicationWhiteList } from './applications/ApplicationWhiteList'
import { ControlView, unsaved } from './controlViews'
import { ViolationList } from './violations/ViolationList'
import { WebSiteWhiteList } from './web-sites/WebSiteWhiteList'

/** What student devices may run and visit. */
function DeviceControlWindow() {
  // On the title bar. Below it stands what explains the list.
  useEffect(() => ToastManager.setGlobalConfig({ top: 12 }), [])
  const view = useShownView()
  if (view === ControlView.applications) return <ApplicationWhiteList />
  if (view === ControlView.violations) return <ViolationList />
  return <WebSiteWhiteList />
}

/** What the window was last asked for, unless the teacher rather keeps what the view before holds. */
function useShownView() {
  const { extraState: asked } = useCurrentWindow<{ type?: ControlView }>()
  const [view, setView] = useState(asked?.type)
  const answered = useRef(asked)
  const askToLeave = useLeaveQuestion()
  useLayoutEffect(() => {
    if (answered.current === asked) return
    answered.current = asked
    const turn = () => setView(asked?.type)
    // Not while the page is being drawn: the last question may have to go first.
    if (unsaved.current && asked?.type !== view) queueMicrotask(() => askToLeave(turn))
    else turn()
  })
  return view
}

export default withWindowProvider(WindowKey.control)(DeviceControlWindow)
