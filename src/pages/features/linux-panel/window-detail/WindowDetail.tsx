/*
 * Shows the pictures of one application's windows and lets the user preview, choose or close a
 * window. Each new state resizes and places the window anew. useDelayedHide decides when it
 * disappears and useWindowPreview which window is previewed; hiding also ends the preview, because
 * preview.end is passed as onHide. The task bar can ask for hiding too, through the closeDetail
 * message.
 */
import { WindowKey } from '@shared/window-keys'
import { useEffect, type MouseEvent } from 'react'
import { linuxPanelClients } from '@pages/channels'
import { Button, CloseIcon, EllipsisText } from '@pages/ui-kit'
import { windowMessageChannel } from '@pages/window-system'
import { LocalPicture } from '../LocalPicture'
import { panelPage, type PanelPageProps } from '../PanelPage'
import { PanelMessage } from '../panelWindows'
import { useDelayedHide } from './useDelayedHide'
import { useWindowPreview } from './useWindowPreview'
import styles from './WindowDetail.module.css'
import { placeDetail, type WindowDetailState } from './windowDetailState'

const { window: client } = linuxPanelClients

/** Pictures of an application's open windows, over its button in the task bar. */
function WindowDetail({ currentWindow, state }: PanelPageProps<WindowDetailState>) {
  const preview = useWindowPreview()
  // The preview functions are memoised once, which gives onHide the stable identity that
  // useDelayedHide requires.
  const { hide, hideSoon, stay } = useDelayedHide(currentWindow, preview.end)

  useEffect(() => {
    if (!state?.data.length) return
    // Cancels a hide still pending from the button the pointer has just left; it would otherwise
    // take the new pictures away.
    stay()
    const { width, height, position } = placeDetail(state, screen.availWidth)
    void currentWindow.setSize(width, height, position)
  }, [currentWindow, state, stay])

  useEffect(() => {
    const stopListening = currentWindow.on('blur', hideSoon)
    // A duration of 0 comes with the opening of the context menu; without one, the pointer has
    // left a button and the grace applies.
    const close = (_sender: unknown, options?: { duration?: number }) => (options?.duration === 0 ? hide() : hideSoon())
    windowMessageChannel.on(PanelMessage.closeDetail, close)
    return () => {
      stopListening()
      windowMessageChannel.off(PanelMessage.closeDetail, close)
    }
  }, [currentWindow, hide, hideSoon])

  if (!state) return null
  const { data, supportPreview } = state

  // With previews, hiding comes first, so the preview is ended before the chosen window is
  // requested. Without them the window is toggled and the pictures stay.
  function choose(id: string) {
    if (!supportPreview) {
      preview.forget()
      return client.toggleWindow(id)
    }
    hide()
    client.showWindow(id)
  }

  function close(event: MouseEvent, id: string) {
    // Otherwise the click would go on to the picture around the button and choose the window that
    // is being closed.
    event.stopPropagation()
    preview.end()
    client.closeWindow(id)
    // The data still includes the window being closed, so a length of 1 means that none remains.
    // With more, useHoveredGroup sends the shorter list once the desktop reports the change.
    if (data.length === 1) hide()
  }

  return (
    <div className={styles.detail}>
      {data.map(({ id, title, iconPath, image }) => (
        <div
          key={id}
          className={styles.window}
          style={{ width: image.width + 16 }}
          onMouseEnter={() => {
            // Coming back within the grace keeps the window open.
            stay()
            if (supportPreview) preview.begin(id)
          }}
          onMouseLeave={() => {
            // Drops a waiting preview without ending a running one; that ends when the delayed
            // hide takes place, or earlier by closing a window.
            preview.forget()
            hideSoon()
          }}
          onClick={() => choose(id)}
        >
          <div className={styles.title}>
            <LocalPicture path={iconPath} />
            <EllipsisText text={title} ellipsis className={styles.name} />
            <Button
              type="text"
              size="small"
              title="关闭"
              className={styles.close}
              onClick={(event) => close(event, id)}
            >
              <CloseIcon />
            </Button>
          </div>
          <LocalPicture path={image.imagePath} record={state} width={image.width} height={image.height} />
        </div>
      ))}
    </div>
  )
}

export default panelPage(WindowKey.linuxWindowDetail, WindowDetail)
