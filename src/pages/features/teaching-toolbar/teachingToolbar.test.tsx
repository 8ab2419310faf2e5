/*
 * Draws the toolbar in a test window that is opened anew for each test, and checks what it asks of
 * its surroundings: sizes of its window, changes to the broadcast, hiding and showing of windows.
 * Spies stand in for most of these calls, so the shared state changes only where a test sets it.
 * The store outlives a test and is reset after each.
 */
import type { GlobalVars } from '@shared/exposed'
import { WindowKey } from '@shared/window-keys'
import { setTimeout as pause } from 'node:timers/promises'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { LoggerClient, MervikClient, SystemClient } from '@pages/channels'
import { BroadcastDisplayMode, TeachingActivityStatus, TeachingActivityType } from '@pages/classroom'
import { ActivityProxy } from '@pages/features/teaching/activities/ActivityProxy'
import { GlobalStore } from '@pages/stores/global'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import { WindowOpenChildWindow } from '@pages/window-system/child-window/WindowOpenChildWindow'
import { memoryWindows } from '@pages/window-system/testing/memoryWindows'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import TeachingToolbarWindow from './TeachingToolbarWindow'

const { fullscreen, normal } = BroadcastDisplayMode
const page = globalThis as { GLOBAL_VARS?: Partial<GlobalVars> }

/**
 * Shadows the browser's global in this file; the page's own is reached through `globalThis` and
 * `document`.
 */
let window: ReturnType<typeof openTestWindow>
beforeEach(() => {
  page.GLOBAL_VARS = { platform: 'linux' }
  window = openTestWindow({ cKey: WindowKey.teachingToolbar, width: 497, height: 58 })
  vi.spyOn(MervikClient, 'push').mockImplementation(() => {})
})
afterEach(() => {
  vi.restoreAllMocks()
  window.close()
  delete page.GLOBAL_VARS
  GlobalStore.set({ teachingActivityStates: [], teachingToolbarCollapsed: false })
})

test('it opens unfolded, shrinks to a handle and comes back when the pointer reaches it', async () => {
  // Left folded by an earlier broadcast, say; the toolbar has to open unfolded all the same.
  GlobalStore.set({ teachingToolbarCollapsed: true })
  const setSize = vi.spyOn(window.currentWindow, 'setSize').mockResolvedValue()
  draw(<TeachingToolbarWindow />)
  await vi.waitFor(() => find('收起'))
  click('收起')
  expect(setSize).toHaveBeenLastCalledWith(108, 8, { horizontal: 'center', top: 0 })
  const handle = () => document.querySelector('[title=展开]')
  await vi.waitFor(() => expect(handle()).not.toBeNull())
  // React makes its `onPointerEnter` from `pointerover` events that bubble up to the root, so a
  // `pointerenter` would not be noticed.
  handle()!.dispatchEvent(new MouseEvent('pointerover', { bubbles: true }))
  // Still only the call that folded it: the handle waits 300 ms after the pointer has come before
  // it unfolds.
  expect(setSize, 'a click is not let through').toHaveBeenCalledTimes(1)
  await vi.waitFor(() => find('收起'))
  expect(setSize).toHaveBeenLastCalledWith(497, 58, { horizontal: 'center', top: 32 })
})

test('students are asked for the other way to show the broadcast, and the label follows them', async () => {
  const update = vi.spyOn(ActivityProxy, 'updateActivityData').mockResolvedValue()
  const show = (displayMode: BroadcastDisplayMode) =>
    GlobalStore.set({
      teachingActivityStates: [
        {
          type: TeachingActivityType.teacher_broadcast,
          status: TeachingActivityStatus.ing,
          memberList: [],
          data: { displayMode },
        },
      ],
    })
  show(fullscreen)
  draw(<TeachingToolbarWindow />)
  click('全屏广播')
  // The update is a mock and the store still says fullscreen, so the label must not run ahead of
  // the shared state.
  expect(find('全屏广播')).toBeTruthy()
  show(normal)
  await vi.waitFor(() => find('窗口广播'))
  click('窗口广播')
  expect(update.mock.calls.map(([, data]) => data)).toEqual([{ displayMode: normal }, { displayMode: fullscreen }])
  // Two clicks but one event, as only the change to `normal` is pushed.
  expect(MervikClient.push).toHaveBeenCalledTimes(1)
})

test('one press hides the main window in use, or brings it back from below another one', async () => {
  const { windows } = memoryWindows()
  const main = new WindowOpenChildWindow({ cKey: WindowKey.main, loadType: 'windowOpen', width: 9, height: 9 }, windows)
  window.manager.add(main)
  main.show()
  // Spied on after `main.show()`, so that opening the window does not count below.
  const hide = vi.spyOn(main, 'hide')
  const show = vi.spyOn(main, 'show')
  const hasFocus = vi.spyOn(document, 'hasFocus')
  draw(<TeachingToolbarWindow />)
  // Moves the focus into or out of the main window. `isToToolbar` tells whether the toolbar's own
  // document has it afterwards, which sets a press on the toolbar apart from a change to some
  // other window.
  const give = async (event: 'focus' | 'blur', isToToolbar = false) => {
    hasFocus.mockReturnValue(isToToolbar)
    ;(main.getHandler() as Window).dispatchEvent(new Event(event))
    await pause(150)
  }
  await give('focus')
  // The press itself takes the focus from the main window, which still counts as in use and is
  // hidden.
  await give('blur', true)
  click('授课窗口')
  expect([hide, show].map(({ mock }) => mock.calls.length)).toEqual([1, 0])
  await give('focus')
  // Here the focus went elsewhere, so the main window may lie below another one and is shown
  // instead.
  await give('blur')
  click('授课窗口')
  expect([hide, show].map(({ mock }) => mock.calls.length)).toEqual([1, 1])
})

test('without a picture of the desktop no question opens, and the toolbar comes back', async () => {
  // The picture is taken after the toolbar has hidden; its failure has to bring the toolbar back.
  vi.spyOn(SystemClient, 'getCurrentDesktopCaptureFilePath').mockRejectedValue(new Error('no screen'))
  const log = vi.spyOn(LoggerClient, 'error').mockImplementation(() => {})
  const openWindow = vi.spyOn(window.manager, 'show')
  const toolbar = { hide: vi.spyOn(window.currentWindow, 'hide'), show: vi.spyOn(window.currentWindow, 'show') }
  draw(<TeachingToolbarWindow />)
  click('答题互动')
  // Checked in the same turn as the click: the toolbar must not go at once, or a second click
  // would land on what lies below it.
  expect(toolbar.hide, 'a double click is not let through').not.toHaveBeenCalled()
  await vi.waitFor(() => expect(toolbar.hide).toHaveBeenCalled())
  expect(toolbar.show).not.toHaveBeenCalled()
  await vi.waitFor(() => expect(log).toHaveBeenCalledWith('openInteractionModal', expect.any(Error)))
  expect(toolbar.show).toHaveBeenCalled()
  // No window was asked for through the manager, so the failure ended the opening before a
  // question could appear.
  expect(openWindow).not.toHaveBeenCalled()
})
