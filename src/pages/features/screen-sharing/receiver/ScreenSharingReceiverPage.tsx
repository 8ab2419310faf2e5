import { useEffect, useState } from 'react'
import { Tooltip, ToolIcon, type ToolIconName } from '@pages/ui-kit'
import { DragArea, NoDragArea, useCurrentWindow, windowMessageChannel, withWindowProvider } from '@pages/window-system'
import type { Size } from '@shared/window-geometry'
import { WindowKey } from '@shared/window-keys'
import { type PhoneOffer, type PhoneOrientation, ScreenSharingChannelEvent } from '../screenSharingMessages'
import { fitWindow, turnWindow } from './phonePicture'
import styles from './ScreenSharingReceiverPage.module.css'
import { SharedScreenVideo } from './SharedScreenVideo'

/** The window gets its size before it is seen. */
const settleMs = 500

/** The screen of a phone, over everything else. */
function ScreenSharingReceiverPage() {
  const { currentWindow, extraState } = useCurrentWindow<{ iceServer: PhoneOffer }>()
  // A new sharing opens a new window.
  const [offer] = useState(extraState?.iceServer)
  const [isFullScreen, setFullScreen] = useState(true)
  const [orientation, setOrientation] = useState(1)
  const [windowSize, setWindowSize] = useState<Size>()
  const [isReady, setReady] = useState(false)

  useEffect(
    () =>
      windowMessageChannel.on(ScreenSharingChannelEvent.notifyOrientationChange, (_sender, phone: PhoneOrientation) => {
        setOrientation(phone.orientation)
        setWindowSize((size) => size && turnWindow(size, phone.orientation))
      }),
    [],
  )

  useEffect(() => {
    if (!isFullScreen && windowSize) void currentWindow?.setSize(windowSize.width, windowSize.height)
  }, [currentWindow, isFullScreen, windowSize])

  function showPicture(picture: Size) {
    setWindowSize(fitWindow(picture, window.screen.height))
    currentWindow?.setFullscreen(true)
    setTimeout(() => {
      currentWindow?.show()
      setReady(true)
    }, settleMs)
  }

  function toggleFullScreen() {
    currentWindow?.setFullscreen(!isFullScreen)
    setFullScreen(!isFullScreen)
  }

  async function stop() {
    await windowMessageChannel.invoke(ScreenSharingChannelEvent.bye)
    currentWindow?.close()
  }

  return (
    <DragArea disabled={isFullScreen} className={styles.stage} style={{ opacity: isReady ? 1 : 0 }}>
      {offer && (
        <SharedScreenVideo offer={offer} orientation={orientation} windowSize={windowSize} onReady={showPicture} />
      )}
      <NoDragArea className={styles.tools}>
        <StageButton title="停止投屏" icon="x" onPress={() => void stop()} />
        <StageButton
          title={isFullScreen ? '退出全屏' : '开启全屏'}
          icon={isFullScreen ? 'arrows-in' : 'arrows-out'}
          onPress={toggleFullScreen}
        />
      </NoDragArea>
    </DragArea>
  )
}

const StageButton = ({ title, icon, onPress }: { title: string; icon: ToolIconName; onPress: () => void }) => (
  <Tooltip title={title}>
    <button type="button" className={styles.button} aria-label={title} onPointerDown={onPress}>
      <ToolIcon name={icon} />
    </button>
  </Tooltip>
)

export default withWindowProvider(WindowKey.vxScreenSharing)(ScreenSharingReceiverPage)
