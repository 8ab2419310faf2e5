/*
 * Tests the discussion board page as a whole: the selected group and the unread counts, sending by
 * Enter, and the question before closing. Each test gets a fresh window and two groups in the
 * store, and YkrClient.forwardToStudent is replaced by a mock. The stores are shared between the
 * tests, so they are emptied after each one.
 */
import { flushSync } from 'react-dom'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { YkrClient } from '@pages/channels'
import type { DeviceItem } from '@pages/classroom'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import { WindowKey } from '@shared/window-keys'
import { DiscussionBoardStore } from '../discussionBoardStore'
import type { DiscussionMessage } from '../discussionTypes'
import DiscussionBoardPage from './DiscussionBoardPage'

const message = (uid: number) =>
  ({ uid: String(uid), content: `第${uid}条`, sender: {}, sendTime: 0 }) as DiscussionMessage
const messages = (count: number) => Array.from({ length: count }, (_, index) => message(index))
const group = (uid: string) => ({ type: 'group', uid, name: uid, children: [] }) as unknown as DeviceItem

let window: ReturnType<typeof openTestWindow>
beforeEach(() => {
  window = openTestWindow({ cKey: WindowKey.discussionBoard })
  vi.spyOn(YkrClient, 'forwardToStudent').mockResolvedValue(null)
  CrossTeachingStore.set({ deviceItems: [group('很多组'), group('没满组')] })
})
afterEach(() => {
  vi.restoreAllMocks()
  window.close()
  DiscussionBoardStore.get().clear()
  CrossTeachingStore.set({ deviceItems: [] })
})

test('the whole class is selected and read when the stored group is gone; the others show what is unread', async () => {
  DiscussionBoardStore.set({
    currentSelectedGroupUid: 'gone',
    unReadMessageDataPool: { total_group: messages(2), 很多组: messages(99), 没满组: messages(98) },
  })
  const { host } = draw(<DiscussionBoardPage />)
  await vi.waitFor(() => expect(host.querySelector('main')?.textContent).toContain('第0条第1条'))
  const avatars = [...host.querySelectorAll('nav button > span:first-child')].map(({ textContent }) => textContent)
  // The two groups stand on either side of a limit: 99 unread messages show as dots, 98 as a
  // number. The first avatar shows no count, although two messages were waiting for the whole
  // class.
  expect(avatars).toEqual(['', '很多...', '没满98'])
})

test('Enter sends what is written, but not nothing and no half-composed word', async () => {
  const { host } = draw(<DiscussionBoardPage />)
  await vi.waitFor(() => expect(host.querySelector('nav [aria-current=true]')).toBeTruthy())
  const sent = () => (DiscussionBoardStore.get().groupMessageDataPool.total_group ?? []).map(({ content }) => content)
  const press = (isComposing = false) =>
    flushSync(() =>
      document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, isComposing })),
    )
  const input = host.querySelector('textarea')!
  press()
  // React puts its own value setter on the node to notice changes. The setter of the prototype
  // bypasses it, so the input event counts as a change and reaches onChange.
  Object.getOwnPropertyDescriptor(HTMLTextAreaElement.prototype, 'value')!.set!.call(input, '开始')
  flushSync(() => input.dispatchEvent(new Event('input', { bubbles: true })))
  press(true)
  // Two presses so far: one with an empty field, one while a word is composed.
  expect(sent()).toEqual([])
  press()
  press()
  // The last press finds the field emptied by the one before, so the text is there once.
  expect(sent()).toEqual(['开始'])
})

test('the board asks once whether to close, and closes when the teacher confirms it', async () => {
  draw(<DiscussionBoardPage />)
  const close = vi.spyOn(window.manager, 'close')
  click('关闭')
  click('关闭')
  await vi.waitFor(() => find('取 消'))
  // Enter is for the button, not for the message that is being written.
  const enter = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true })
  // dispatchEvent returns true as long as nobody has called preventDefault, which the message
  // input does when it takes the key.
  expect(find('取 消').dispatchEvent(enter)).toBe(true)
  expect(document.body.dispatchEvent(enter), 'after a click beside the question').toBe(true)
  click('取 消')
  // One cancel must leave no question behind; a second one from the second click would still be
  // found.
  await vi.waitFor(() => expect(() => find('取 消')).toThrow())
  expect(close).not.toHaveBeenCalled()
  // The question has ended a moment after it has gone.
  await vi.waitFor(() => {
    // Clicks again with each try, because a click that comes too early opens nothing.
    click('关闭')
    find('确 认')
  })
  click('确 认')
  await vi.waitFor(() => expect(close).toHaveBeenCalledWith(WindowKey.discussionBoard))
})
