/*
 * Runs the real client, queue and page together against a test window with fake timers, and checks
 * what text is on screen and which commands the window got. The message queue lives in its module
 * and outlasts a test, so each test ends by clearing it. Settling moves the clock a little further
 * than asked, so timers due at that moment have fired.
 */
import { WindowKey } from '@shared/window-keys'
import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { click, draw } from '@pages/ui-kit/testing/draw'
import { windowMessageChannel } from '@pages/window-system'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import { globalMessageClient } from '.'
import GlobalMessagePage from './GlobalMessagePage'
import { fitWindow } from './GlobalMessageView'

const screen = () => document.body.textContent
/** Time for a message to reach the window and be drawn. */
const settle = (ms = 0) => act(async () => void (await vi.advanceTimersByTimeAsync(ms + 5)))
/**
 * Tells React that act is in use, which it warns about otherwise.
 */
const page = globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }

let window: ReturnType<typeof openTestWindow>
beforeEach(async () => {
  vi.useFakeTimers()
  page.IS_REACT_ACT_ENVIRONMENT = true
  window = openTestWindow({ cKey: WindowKey.globalMessage, width: 0, height: 40 })
  act(() => void draw(<GlobalMessagePage />))
  await settle()
})
afterEach(async () => {
  // Goes out while the page and the fake clock still work, so that no message or timer reaches the
  // next test.
  globalMessageClient.clear()
  await settle()
  vi.useRealTimers()
  page.IS_REACT_ACT_ENVIRONMENT = undefined
  window.close()
})

test('a message from before its window is there is shown once it is', async () => {
  // Only the first call fails; the next one goes through to the real channel.
  vi.spyOn(windowMessageChannel, 'invoke').mockRejectedValueOnce('invoke message: no handler to handle')
  globalMessageClient.message('无法连接服务器')
  await settle()
  expect(screen()).toBe('')
  // The client asks again after 100 ms, of which the first settle has used up 5.
  await settle(100)
  expect(screen()).toBe('无法连接服务器')
})

test('messages are shown one after another, and the window goes with the last', async () => {
  globalMessageClient.message('第一条', { duration: 1000 })
  globalMessageClient.message('第二条')
  globalMessageClient.message('第三条')
  await settle()
  expect(screen()).toBe('第一条')
  await settle(1000)
  expect(screen()).toBe('第二条')
  // Forgets the earlier commands, so the check below sees only what closing the second message
  // caused.
  window.commands.length = 0
  click('关闭')
  await settle()
  expect(screen()).toBe('第三条')
  // Going straight from one message to the next must not make the window flicker.
  expect(window.commands).not.toContainEqual(['hide'])
  // The third message has no duration of its own and stays for the default 150 seconds.
  await settle(150_000)
  expect(screen()).toBe('')
  expect(window.commands.at(-1)).toEqual(['hide'])
})

test('an urgent message takes the place of all others', async () => {
  globalMessageClient.message('第一条')
  globalMessageClient.message('第二条')
  globalMessageClient.message('紧急', { replace: true, duration: 1000 })
  await settle()
  expect(screen()).toBe('紧急')
  // Had the earlier messages survived, one of them would be on screen now.
  await settle(1000)
  expect(screen()).toBe('')
})

test('"查看" tells the sender of that message alone', async () => {
  const [first, second] = [vi.fn(), vi.fn()]
  globalMessageClient.message('第一条', { showMore: true, onMore: first })
  globalMessageClient.message('第二条', { showMore: true, onMore: second })
  await settle()
  click('查看')
  // The first message is still shown, as the button doesn't close it, but its sender stopped
  // listening after the first press.
  click('查看')
  await settle()
  expect(first).toHaveBeenCalledOnce()
  expect(second).not.toHaveBeenCalled()
})

test('the window follows the width of its text, but not for a few pixels less', async () => {
  // The order counts, since each row starts from the width that the one before left. From 0 the
  // window grows to 200, stays there for 195, grows to 201, then shrinks to 191, because 10 pixels
  // less is no longer within the slack.
  for (const [lineWidth, windowWidth] of [
    [200, 200],
    [195, 200],
    [201, 201],
    [191, 191],
  ]) {
    fitWindow(window.currentWindow, lineWidth, 108)
    await settle(300)
    expect(window.currentWindow.getRect()).toMatchObject({ width: windowWidth, y: 108 })
  }
})
