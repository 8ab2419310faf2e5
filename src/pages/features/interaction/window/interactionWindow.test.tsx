import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { YkrClient } from '@pages/channels'
import { InteractionStatus } from '@pages/classroom'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import { WindowKey } from '@shared/window-keys'
import { InteractionStore } from '../interactionStore'
import InteractionPage from './InteractionPage'

let window: ReturnType<typeof openTestWindow>
beforeEach(() => {
  window = openTestWindow({ cKey: WindowKey.interaction })
  vi.spyOn(YkrClient, 'onReceiveStudentNotify').mockReturnValue(() => {})
})
afterEach(() => {
  vi.restoreAllMocks()
  window.close()
  InteractionStore.get().clearInteration()
})
const options = () => InteractionStore.get().interactionInfo?.options.join('')

test('a card has from two to eight options, whatever the one before had', async () => {
  InteractionStore.get().createInteraction()
  InteractionStore.get().updateInteraction({ options: ['A', 'B'] })
  draw(<InteractionPage />)
  await vi.waitFor(() => expect(document.querySelectorAll('li')).toHaveLength(4))
  expect(options()).toBe('ABCD')
  for (let press = 0; press < 5; press++) click('增加选项')
  await vi.waitFor(() => expect(options()).toBe('ABCDEFGH'))
  for (let press = 0; press < 7; press++) click('减少选项')
  await vi.waitFor(() => expect(options()).toBe('AB'))
})

test('a hasty second press on the start does not end the question', async () => {
  draw(<InteractionPage />)
  await vi.waitFor(() => find('开始答题'))
  InteractionStore.get().updateInteraction({ status: InteractionStatus.ing })
  await vi.waitFor(() => find('结束答题'))
  const isGoingOn = () => InteractionStore.get().interactionInfo?.status === InteractionStatus.ing
  click('结束答题')
  expect(isGoingOn()).toBe(true)
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 2000)
  click('结束答题')
  await vi.waitFor(() => expect(isGoingOn()).toBe(false))
})

test('the result is shown once a right option is marked', async () => {
  const { host } = draw(<InteractionPage />)
  await vi.waitFor(() => find('开始答题'))
  InteractionStore.get().updateInteraction({
    status: InteractionStatus.setAnswer,
    options: ['A', 'B'],
    totalStudentNum: 1,
  })
  await vi.waitFor(() => find('统计结果'))
  click('统计结果')
  await vi.waitFor(() => expect(document.body.textContent).toContain('请选择正确答案'))
  click('B')
  await vi.waitFor(() => expect(find('统计结果').getAttribute('aria-disabled')).toBeNull())
  click('统计结果')
  await vi.waitFor(() => expect(host.textContent).toContain('答题详情'))
  expect(host.querySelector('dl')?.textContent).toContain('B')
})
