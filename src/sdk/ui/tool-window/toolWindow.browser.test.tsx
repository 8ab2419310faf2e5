import { page, userEvent } from 'vitest/browser'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { settled } from '../../../../tools/settled'
import { Emitter } from '../../kernel/base/Emitter'
import { testKernel } from '../../testing/testKernel'
import { IStageService } from '../../kernel/ids/IStageService'
import { openIframeModal, type OpenToolWindow, type ToolWindowOptions } from './openIframeModal'

const reset = new Emitter()
const shortcuts = { enableShortcuts: vi.fn(), disableShortcuts: vi.fn(), onReset: reset.event }
let windows: OpenToolWindow[] = []

beforeEach(() => void testKernel({ doubles: [[IStageService, shortcuts]] }))
afterEach(async () => {
  for (const { closeModal } of windows.splice(0)) closeModal(true)
  await vi.waitFor(() => expect(document.querySelector('iframe[id$="-iframe"]')).toBe(null))
  localStorage.clear()
})

/** Posts what it is told to. */
const toolPage = new URL('../../testing/toolPage.html', import.meta.url).href

async function openTool(onMessage?: ToolWindowOptions['onMessage']) {
  const loaded = new Promise((resolve) => {
    windows.push(
      openIframeModal({
        velloraxUrl: toolPage,
        wrapperId: 'experiment',
        title: '实验',
        feedBack: { origin: '实验', customTitle: '【实验】反馈', placeholder: '【实验】反馈：' },
        onMessage,
        iframeOnLoad: resolve,
      }),
    )
  })
  const frame = document.querySelector<HTMLIFrameElement>('#experiment-iframe')!
  await loaded
  return (message: unknown) => frame.contentWindow!.postMessage(message, '*')
}

const isOpen = () => document.getElementById('experiment') !== null
const setEditState = JSON.stringify({ name: 'SetEditState', params: ['true'] })

test('the frame is there at once, and the stage has no shortcuts until the window closes', async () => {
  await openTool()
  expect(shortcuts.disableShortcuts).toHaveBeenCalled()
  await userEvent.click(page.getByRole('button', { name: '关闭' }))
  await vi.waitFor(() => expect(isOpen()).toBe(false))
  expect(shortcuts.enableShortcuts).toHaveBeenCalled()
})

test('another courseware closes the window, also with edits and while it asks', async () => {
  const hear = vi.fn()
  const post = await openTool({ isRaw: true, getMessageData: hear })
  post(setEditState)
  await vi.waitFor(() => expect(hear).toHaveBeenCalled())
  await userEvent.click(page.getByRole('button', { name: '关闭' }).first())
  expect(document.getElementById('can-close-id')).not.toBe(null)
  reset.fire()
  await vi.waitFor(() => expect(isOpen()).toBe(false))
  expect(document.getElementById('can-close-id')).toBe(null)
})

test('keys leave the window open, even without edits', async () => {
  await openTool()
  await userEvent.click(page.getByText('实验'))
  await userEvent.keyboard('{Escape}')
  await settled()
  expect(isOpen()).toBe(true)
})

test('a window with edits asks before it closes, until the user wants no more questions', async () => {
  const messages: unknown[] = []
  const listener = { isRaw: true, getMessageData: (data: unknown) => messages.push(data) } as const
  const closeButton = page.getByRole('button', { name: '关闭' }).first()
  const post = await openTool(listener)
  post(setEditState)
  await vi.waitFor(() => expect(messages).toEqual([setEditState]))

  await userEvent.click(closeButton)
  await expect.element(page.getByText('关闭后将清理自定义内容，确定要关闭吗？')).toBeVisible()
  await userEvent.click(page.getByRole('button', { name: '取消' }))
  await vi.waitFor(() => expect(document.getElementById('can-close-id')).toBe(null))
  expect(isOpen()).toBe(true)

  await userEvent.click(closeButton)
  await userEvent.click(page.getByRole('checkbox', { name: '不再提醒' }))
  await userEvent.click(page.getByRole('button', { name: '确定' }))
  await vi.waitFor(() => expect(isOpen()).toBe(false))
  expect(localStorage.getItem('experiment_exit_confirm_disabled')).toBe('true')

  const postAgain = await openTool(listener)
  postAgain(setEditState)
  await vi.waitFor(() => expect(messages).toHaveLength(2))
  await userEvent.click(closeButton)
  await vi.waitFor(() => expect(isOpen()).toBe(false))
})

test('only the tool page itself is listened to, and only links of the web are opened', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const payloads: unknown[] = []
  const post = await openTool({ path: 'data.InsertExperiment', getMessageData: (data) => payloads.push(data) })
  window.postMessage({ InsertExperiment: 'from elsewhere' }, '*')
  post('no json')
  post({ OpenHyperlink: 'javascript:alert(1)' })
  post({ OpenHyperlink: 'https://example.org/' })
  post({ InsertExperiment: { thumbnail: 't' } })
  await vi.waitFor(() => expect(payloads).toEqual([undefined, undefined, { thumbnail: 't' }]))
  expect(open.mock.calls).toEqual([['https://example.org/', '_blank', 'noopener']])
  open.mockRestore()
})

test('what a double click in the page sends twice is taken once, and again after that', async () => {
  const finish: (() => void)[] = []
  const take = vi.fn(() => new Promise<void>((resolve) => finish.push(resolve)))
  const post = await openTool({ path: 'data.InsertExperiment', getMessageData: take })
  const result = { InsertExperiment: 'result' }
  for (const message of [result, result, { InsertExperiment: 'other' }]) post(message)
  await vi.waitFor(() => expect(take.mock.calls).toEqual([['result'], ['other']]))
  finish[0]()
  post(result)
  await vi.waitFor(() => expect(take).toHaveBeenCalledTimes(3))
})
