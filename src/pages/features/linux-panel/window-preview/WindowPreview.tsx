import type { DesktopPicture } from '@shared/channels/linuxPanel'
import { WindowKey } from '@shared/window-keys'
import { useEffect, useState } from 'react'
import { windowMessageChannel } from '@pages/window-system'
import { LocalPicture } from '../LocalPicture'
import { panelPage, type PanelPageProps } from '../PanelPage'
import { PanelMessage } from '../panelWindows'
import styles from './WindowPreview.module.css'

type PlacedPicture = DesktopPicture & { x: number; y: number }

interface PreviewMessage {
  windowId: string
  screenshot?: PlacedPicture
  desktopScreenshot?: DesktopPicture
}

/** One window alone on the desktop, as large as the screen. */
function WindowPreview({ currentWindow }: PanelPageProps) {
  const [background, setBackground] = useState<DesktopPicture>()
  const [overlay, setOverlay] = useState<PlacedPicture>()
  const [isOverlayShown, setOverlayShown] = useState(false)

  useEffect(() => {
    const follow = (_sender: unknown, message?: PreviewMessage) => {
      setOverlayShown(Boolean(message?.screenshot))
      if (!message) return currentWindow.minimize()
      if (message.desktopScreenshot) {
        currentWindow.show()
        setBackground(message.desktopScreenshot)
      }
      if (message.screenshot) setOverlay(message.screenshot)
    }
    windowMessageChannel.on(PanelMessage.previewWindow, follow)
    return () => windowMessageChannel.off(PanelMessage.previewWindow, follow)
  }, [currentWindow])

  const { width, height } = background ?? {}
  useEffect(() => {
    if (width && height) void currentWindow.setSize(width, height, { left: 0, top: 0 })
  }, [currentWindow, width, height])

  return (
    <div className={styles.preview}>
      {background && <LocalPicture className={styles.background} path={background.imagePath} record={background} />}
      {overlay && (
        <LocalPicture
          className={styles.overlay}
          style={{
            left: overlay.x,
            top: overlay.y,
            width: overlay.width,
            height: overlay.height,
            opacity: isOverlayShown ? 1 : 0,
          }}
          path={overlay.imagePath}
          record={overlay}
        />
      )}
    </div>
  )
}

export default panelPage(WindowKey.linuxWindowPreview, WindowPreview)
