/*
 * Draws the whole task bar over stubbed desktop clients and checks what presses and resting ask of
 * them. openTaskBar answers the list calls with fixed data, records the requests and window
 * openings, and returns a function that plays the desktop delivering pictures. The lists arrive
 * through promises, so a test first waits for a button before it sends events to it.
 */
import type { DesktopWindow } from '@shared/channels/linuxPanel'
import { WindowKey } from '@shared/window-keys'
import { flushSync } from 'react-dom'
import { expect, onTestFinished, test, vi } from 'vitest'
import { linuxPanelClients } from '@pages/channels'
import { draw, find } from '@pages/ui-kit/testing/draw'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import { panelTitle } from '../panelWindows'
import TaskBar from './TaskBar'

const { notifier, window: client } = linuxPanelClients

/**
 * Two windows share an application, one stands alone, and the fourth carries the panel's title,
 * which must keep it off the bar.
 */
function openTaskBar() {
  const openWindow = (id: string, application: string, caption = `${application} ${id}`) =>
    ({ id, application, caption, iconPath: '', actions: [] }) as DesktopWindow
  const { manager, close } = openTestWindow({ cKey: WindowKey.linuxPanel })
  const show = vi.spyOn(manager, 'show')
  let pushPictures: Parameters<typeof client.onScreenshotChange>[0] = () => {}
  const spies = [
    vi.spyOn(notifier, 'listItems').mockResolvedValue([
      { id: 'kylin-nm', tooltip: '网络', iconPath: '' },
      { id: 'printer', tooltip: '打印机', iconPath: '' },
    ]),
    vi
      .spyOn(client, 'listItems')
      .mockResolvedValue([
        openWindow('1', 'editor'),
        openWindow('2', 'editor'),
        openWindow('3', 'files'),
        openWindow('4', 'panel', panelTitle),
      ]),
    vi.spyOn(client, 'onScreenshotChange').mockImplementation((handler) => {
      // Keeps the handler that useHoveredGroup registers, so that a test can call it.
      pushPictures = handler
      return () => {}
    }),
  ]
  const asked = {
    toggleWindow: vi.spyOn(client, 'toggleWindow').mockReturnValue(undefined),
    capture: vi.spyOn(client, 'startScreenshotCapture').mockResolvedValue(undefined),
  }
  // The clients are shared by the tests of this module, so stubs left in place would reach the
  // next one.
  onTestFinished(() => {
    for (const spy of [...spies, ...Object.values(asked)]) spy.mockRestore()
    close()
  })
  draw(<TaskBar />)
  // The wrapper looks the handler up when called; returning the variable itself could hand out the
  // empty one from before the subscription.
  return { asked, show, pushPictures: (event: Parameters<typeof pushPictures>[0]) => pushPictures(event) }
}

/**
 * The events must bubble, as React listens at its root, and flushSync applies the resulting
 * updates before the next line.
 */
const send = (label: string, type: string, button = 0) =>
  flushSync(() => find(label).dispatchEvent(new MouseEvent(type, { bubbles: true, button })))

test('the task bar shows applications and status items, and a click toggles the only window of one', async () => {
  const { asked, show } = openTaskBar()
  await vi.waitFor(() => find('打印机'))
  await vi.waitFor(() => find('files 3'))
  // Its id, kylin-nm, is among the hidden ones.
  expect(() => find('网络')).toThrow()
  expect(() => find(panelTitle)).toThrow()

  send('files 3', 'mouseup')
  // The editor has two windows, so this press asks for nothing and 3 remains the sole window
  // toggled.
  send('editor 1', 'mouseup')
  expect(asked.toggleWindow.mock.calls).toEqual([['3']])
  send('editor 1', 'mouseup', 2)
  expect(show).toHaveBeenCalledWith(WindowKey.linuxContextMenu, expect.objectContaining({ windowIds: ['1', '2'] }))
})

test('resting on an application shows pictures of all its windows', async () => {
  const { asked, show, pushPictures } = openTaskBar()
  await vi.waitFor(() => find('editor 1'))
  // React derives onMouseEnter from mouseover. The wait that follows spans the 500 ms of rest
  // before the capture.
  send('editor 1', 'mouseover')
  await vi.waitFor(() => expect(asked.capture).toHaveBeenCalledWith({ appId: 'editor', winIds: ['1', '2'] }))
  const image = { imagePath: '/tmp/1.png', width: 200, height: 120 }
  // One picture for each requested window, in the order of winIds.
  pushPictures({ appId: 'editor', result: [image, image] })
  const [key, state] = show.mock.calls[0] as [string, { data: unknown[] }]
  expect([key, state.data.length]).toEqual([WindowKey.linuxWindowDetail, 2])
})
