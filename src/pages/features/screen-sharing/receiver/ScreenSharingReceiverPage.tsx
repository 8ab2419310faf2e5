/*
 * Shows the picture of a phone in a window that stays hidden until there is something to see. The
 * first picture size sets the window's size, and half a second later the host is asked with
 * mayShow; the window appears if it agrees. Later sizes and turns of the phone change the window
 * through the same state. The stop button, a close request and a lost phone all end in stop, which
 * tells the host first and then closes.
 */
import { useEffect, useState } from 'react'
import { globalMessageClient } from '@pages/features/global-message'
import { Tooltip, ToolIcon, type ToolIconName } from '@pages/ui-kit'
import {
  DragArea,
  getCurrentWindow,
  NoDragArea,
  useCloseRequest,
  useCurrentWindow,
  windowMessageChannel,
  withWindowProvider,
} from '@pages/window-system'
import type { Size } from '@shared/window-geometry'
import { WindowKey } from '@shared/window-keys'
import { type PhoneOffer, type PhoneOrientation, ScreenSharingChannelEvent } from '../screenSharingMessages'
import { fitWindow, keepLargest } from './phonePicture'
import styles from './ScreenSharingReceiverPage.module.css'
import { SharedScreenVideo } from './SharedScreenVideo'

/** The window gets its size before it is seen. */
const settleMs = 500

/** The screen of a phone, over everything else. */
function ScreenSharingReceiverPage() {
  const { currentWindow, extraState } = useCurrentWindow<{ iceServer: PhoneOffer }>()
  // A new sharing opens a new window.
  const [offer] = useState(extraState?.iceServer)
  // Full screen from the start, but the window itself enters it in useWindowSize, after its first
  // size.
  const [isFullScreen, setFullScreen] = useState(true)
  const [orientation, setOrientation] = useState<number>()
  const [picture, setPicture] = useState<Size>()
  const [isShown, setShown] = useState(false)
  // Undefined until the first picture. A picture of 1080 x 2340 on a screen 900 high gives 375 x
  // 813.
  const windowSize = picture && fitWindow(picture, window.screen.height, orientation)
  useWindowSize(windowSize, { isFullScreen, isShown })

  // The host holds these messages back until answerInvite, which is sent some promises after
  // mounting, so this listener is there in time.
  useEffect(
    () =>
      windowMessageChannel.on(ScreenSharingChannelEvent.notifyOrientationChange, (_sender, phone: PhoneOrientation) =>
        setOrientation(phone.orientation),
      ),
    [],
  )

  // As a boolean it changes once; with the size itself as dependency, each new size would start
  // the wait and the question again.
  const hasPicture = Boolean(picture)
  useEffect(() => {
    if (!hasPicture) return
    const timer = setTimeout(async () => {
      // Takes as long as the teacher is being asked. False when the sharing has ended or another
      // has replaced it; then the window stays hidden.
      if (!(await windowMessageChannel.invoke(ScreenSharingChannelEvent.mayShow))) return
      currentWindow?.show()
      setShown(true)
    }, settleMs)
    return () => clearTimeout(timer)
  }, [currentWindow, hasPicture])

  function toggleFullScreen() {
    currentWindow?.setFullscreen(!isFullScreen)
    setFullScreen(!isFullScreen)
  }

  function stop() {
    // May come more than once: without a running sharing the host ignores it, so the phone gets
    // one farewell.
    void windowMessageChannel.invoke(ScreenSharingChannelEvent.bye)
    currentWindow?.close()
  }
  function lose() {
    globalMessageClient.message('手机连接已断开，投屏结束', { type: 'warning', duration: 5000 })
    stop()
  }
  useCloseRequest(stop)

  return (
    <DragArea disabled={isFullScreen} className={styles.stage} style={{ opacity: isShown ? 1 : 0 }}>
      {offer && (
        <SharedScreenVideo
          {...{ offer, orientation, windowSize, picture }}
          onPictureSize={(next) => setPicture(keepLargest(next))}
          onLost={lose}
        />
      )}
      <NoDragArea className={styles.tools}>
        <StageButton title="停止投屏" icon="x" onPress={stop} />
        <StageButton
          title={isFullScreen ? '退出全屏' : '开启全屏'}
          icon={isFullScreen ? 'arrows-in' : 'arrows-out'}
          onPress={toggleFullScreen}
        />
      </NoDragArea>
    </DragArea>
  )
}

/** Fits the window to the picture. In full screen that waits, but a window without any size never appears. */
function useWindowSize(size: Size | undefined, { isFullScreen, isShown }: { isFullScreen: boolean; isShown: boolean }) {
  // fitWindow returns a new object at each render, so the effect depends on the two numbers
  // instead.
  const { width, height } = size ?? {}
  // Leaving the full screen makes this false, which runs the effect again and applies the size
  // that had to wait.
  const isWaiting = isFullScreen && isShown
  useEffect(() => {
    const currentWindow = getCurrentWindow()
    if (!currentWindow || !width || !height || isWaiting) return
    const fit = () => currentWindow.setSize(width, height)
    // Some systems end the full screen with it.
    void fit().then(() => isFullScreen && currentWindow.setFullscreen(true))
    // In full screen the effect gets this far only before the window is shown.
    if (isFullScreen) return
    // A window that leaves the full screen may get its former size back after this one.
    const timer = setTimeout(() => void fit(), settleMs)
    // Without this, a fit still pending would set an outdated size, or resize a window that is
    // back in full screen.
    return () => clearTimeout(timer)
  }, [width, height, isWaiting, isFullScreen])
}

const StageButton = ({ title, icon, onPress }: { title: string; icon: ToolIconName; onPress: () => void }) => (
  <Tooltip title={title}>
    <button type="button" className={styles.button} aria-label={title} onPointerDown={onPress}>
      <ToolIcon name={icon} />
    </button>
  </Tooltip>
)

export default withWindowProvider(WindowKey.vxScreenSharing)(ScreenSharingReceiverPage)
