/*
 * Asks the desktop to preview a window after a short rest and passes the pictures it delivers on
 * as messages, together with one of the bare desktop. The windowId ref joins both halves: begin
 * sets it, forget clears it, and pictures that come while it is unset are dropped.
 */
import type { DesktopPicture } from '@shared/channels/linuxPanel'
import { useEffect, useMemo, useRef } from 'react'
import { linuxPanelClients } from '@pages/channels'
import { windowMessageChannel } from '@pages/window-system'
import { PanelMessage } from '../panelWindows'

const { window: client } = linuxPanelClients
const restMs = 100

/** Shows one window alone on the desktop's background while the pointer rests on its picture. */
export function useWindowPreview() {
  const windowId = useRef<string>(undefined)
  const resting = useRef<ReturnType<typeof setTimeout>>(undefined)

  useEffect(() => {
    let desktopScreenshot: DesktopPicture | undefined
    // Without the desktop's picture there is no preview.
    client.captureDesktopWindow().then(
      (picture) => (desktopScreenshot = picture),
      () => {},
    )
    return client.onWindowPreviewScreenshotChange(({ result: screenshot }) => {
      if (!windowId.current || !desktopScreenshot) return
      windowMessageChannel.send(PanelMessage.previewWindow, {
        windowId: windowId.current,
        screenshot,
        desktopScreenshot,
      })
    })
  }, [])

  // Made once, so that effects and callbacks depending on these functions are not renewed on each
  // render.
  return useMemo(() => {
    const forget = () => {
      clearTimeout(resting.current)
      windowId.current = undefined
    }
    return {
      forget,
      begin(id: string) {
        forget()
        windowId.current = id
        // Moving on within 100 ms clears this timer through forget, so windows merely passed over
        // are not requested.
        resting.current = setTimeout(() => void client.startPreviewWindow(id).catch(() => {}), restMs)
      },
      end() {
        forget()
        client.endPreviewWindow().catch(() => {})
        // A message without content stands for the end of the preview.
        windowMessageChannel.send(PanelMessage.previewWindow)
      },
    }
  }, [])
}
