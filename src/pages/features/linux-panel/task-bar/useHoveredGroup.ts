/*
 * Waits until the pointer has rested on a button, asks the desktop for pictures of that group's
 * windows, and opens the detail window when they arrive. The hovered ref ties the answer to its
 * request, and the detail ref keeps what was sent last, so that closed windows can be taken out of
 * it. Nothing is drawn from the refs, so changing them causes no render.
 */
import type { DesktopWindow } from '@shared/channels/linuxPanel'
import { WindowKey } from '@shared/window-keys'
import { useEffect, useRef } from 'react'
import { linuxPanelClients } from '@pages/channels'
import { windowMessageChannel } from '@pages/window-system'
import { hideWindow, isWindowShown, PanelMessage, showWindow } from '../panelWindows'
import type { WindowDetailState } from '../window-detail/windowDetailState'
import type { WindowGroup } from './groupWindows'

const { window: client } = linuxPanelClients
const restMs = 500

/** Shows pictures of an application's windows while the pointer rests on its button. */
export function useHoveredGroup(windows: DesktopWindow[]) {
  const resting = useRef<ReturnType<typeof setTimeout>>(undefined)
  const hovered = useRef<{ x: number; group: WindowGroup }>(undefined)
  const detail = useRef<WindowDetailState>(undefined)

  useEffect(
    () =>
      client.onScreenshotChange(({ appId, result }) => {
        // An answer for another application is dropped, such as the editor's when files has been
        // requested since.
        if (!hovered.current || hovered.current.group.application !== appId) return
        const { x, group } = hovered.current
        // Pictures carry no window id here; they are paired by index with the group whose ids were
        // sent.
        const data = group.windows.map(({ id, caption, iconPath }, index) => {
          return { id, title: caption, iconPath, image: result[index] }
        })
        detail.current = { position: { x }, appId, data, supportPreview: true }
        if (!isWindowShown(WindowKey.linuxContextMenu)) showWindow(WindowKey.linuxWindowDetail, detail.current)
      }),
    [],
  )

  useEffect(() => {
    const shown = detail.current
    if (!shown) return
    // Windows opened since are not added. If 1 and 2 were shown and 2 has closed, 1 remains and is
    // sent again; equal lengths mean that nothing closed.
    const data = shown.data.filter(({ id }) => windows.some((window) => window.id === id))
    if (data.length === shown.data.length) return
    detail.current = data.length > 0 ? { ...shown, data } : undefined
    if (detail.current) showWindow(WindowKey.linuxWindowDetail, detail.current)
    else hideWindow(WindowKey.linuxWindowDetail)
  }, [windows])

  const cancel = () => clearTimeout(resting.current)
  useEffect(() => cancel, [])

  return {
    cancel,
    enter(group: WindowGroup, buttonLeft: number) {
      if (isWindowShown(WindowKey.linuxContextMenu)) return
      cancel()
      // Set when the rest is over, so merely crossing a button leaves the former request valid.
      resting.current = setTimeout(() => {
        hovered.current = { x: buttonLeft + 48, group }
        const winIds = group.windows.map(({ id }) => id)
        // Without pictures there is nothing to show.
        client.startScreenshotCapture({ appId: group.application, winIds }).catch(() => {})
      }, restMs)
    },
    // Sent without a duration, so the pictures stay for a grace in which the pointer can reach
    // them.
    leave() {
      cancel()
      windowMessageChannel.send(PanelMessage.closeDetail)
    },
  }
}
