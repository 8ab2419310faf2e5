import { createRoot } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { WebFrame } from './WebFrame'

const host = document.createElement('div')
afterEach(() => {
  host.remove()
  vi.restoreAllMocks()
})

/** Posts back what it is told. */
const somePage = new URL('../testing/toolPage.html', import.meta.url).href

function show(address: string) {
  document.body.append(host)
  const root = createRoot(host)
  const loaded = new Promise((resolve) => root.render(<WebFrame address={address} title="页面" onLoad={resolve} />))
  return { root, loaded, frame: () => host.querySelector('iframe'), note: () => host.querySelector('[role=alert]') }
}

test('a page stays although its server refuses to be asked, and ends the doubt when it speaks', async () => {
  vi.spyOn(window, 'fetch').mockRejectedValue(new TypeError('blocked by its policy'))
  const { root, loaded, frame, note } = show(somePage)
  await loaded
  await expect.poll(note).not.toBe(null)
  const page = frame()!
  page.contentWindow!.postMessage('hello', '*')
  await expect.poll(note).toBe(null)
  expect(frame()).toBe(page)
  root.unmount()
})

test('a page that is used before its server refuses to be asked is never doubted', async () => {
  let refuse = () => {}
  vi.spyOn(window, 'fetch').mockReturnValue(
    new Promise((_, reject) => (refuse = () => reject(new TypeError('blocked by its policy')))),
  )
  const { root, loaded, frame, note } = show(somePage)
  await loaded
  frame()!.focus()
  window.dispatchEvent(new Event('blur'))
  refuse()
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(note()).toBe(null)
  root.unmount()
})

test('a page that is only looked at is soon left alone, but for a small way to load it again', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
  try {
    vi.spyOn(window, 'fetch').mockRejectedValue(new TypeError('blocked by its policy'))
    const { root, loaded, frame, note } = show(somePage)
    await loaded
    await vi.waitFor(() => expect(note()).not.toBe(null))
    await vi.advanceTimersByTimeAsync(10_000)
    await vi.waitFor(() => expect(note()).toBe(null))
    const page = frame()!
    const retry = () => host.querySelector('button')
    expect(retry()!.parentElement!.offsetWidth).toBeLessThan(page.offsetWidth / 2)
    retry()!.click()
    await vi.waitFor(() => expect(frame()).not.toBe(page))
    await vi.waitFor(() => expect(note()).not.toBe(null))
    frame()!.focus()
    window.dispatchEvent(new Event('blur'))
    await vi.waitFor(() => expect(retry()).toBe(null))
    root.unmount()
  } finally {
    vi.useRealTimers()
  }
})

test('without a network there is a way to try again instead of the page', async () => {
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const { root, frame, note } = show(somePage)
  await expect.poll(note).not.toBe(null)
  expect(frame()).toBe(null)
  online.mockReturnValue(true)
  note()!.querySelector('button')!.click()
  await expect.poll(frame).not.toBe(null)
  root.unmount()
})
