import { afterEach, expect, test } from 'vitest'
import { makePackage } from '../../standins/courseware/makePackage'
import { describeFiles } from '@sdk/testing/testStorage'

const frame = document.createElement('iframe')
const heard: { type: string; data?: Record<string, any> }[] = []
const hear = ({ source, data }: MessageEvent) => source === frame.contentWindow && heard.push(data)
afterEach(() => {
  window.removeEventListener('message', hear)
  frame.remove()
})

test('the page in a frame shows what it is told to, and tells what is shown', async () => {
  const slides = [{ SlideName: 'one' }, { SlideName: 'two' }]
  const data = describeFiles(makePackage({ slides }), 'f1')
  const narrower = { ...describeFiles(makePackage({ slides, board: { SlideWidth: 960 } }), 'f1'), version: 4 }
  frame.src = '/src/player/index.html'
  frame.style.cssText = 'position: fixed; inset: 0; width: 100%; height: 100%'
  window.addEventListener('message', hear)
  document.body.append(frame)
  await new Promise((resolve) => frame.addEventListener('load', resolve, { once: true }))

  const page = frame.contentWindow as Window & typeof globalThis
  const { fetch } = page
  const details: string[] = []
  page.fetch = ((url: string, init?: RequestInit) => {
    if (!url.startsWith('/orvu/')) return fetch(url, init)
    if (url.includes('/detail')) details.push(new URL(url, location.href).search)
    const detail = url.includes('version=4') ? narrower : data
    return Promise.resolve(Response.json({ error_code: 0, data: url.includes('/detail') ? detail : [] }))
  }) as typeof fetch

  const show = (version: string) =>
    page.postMessage({ type: 'extraState', data: { vxFileUid: 'f1', version, name: 'lesson' } }, location.origin)
  show('3')
  // The page loads hundreds of modules here, where it isn't built.
  await expect.poll(() => heard.map(({ type }) => type)).toContain('onSlideScaleChange')
  expect(heard[0]).toMatchObject({
    type: 'onSlideChange',
    data: { slide: { slideIndex: 0 }, activity: { containActivity: false }, vxpak: { vxpakId: 'f1', version: '3' } },
  })
  show('3')
  show('4')
  await expect.poll(() => details.length).toBe(2)
  expect(details[1]).toContain('version=4')

  const shape = () => {
    const { width, height } = heard.findLast(({ type }) => type === 'onSlideScaleChange')!.data!
    return (width / height).toFixed(2)
  }
  await expect.poll(shape).toBe('1.33')

  page.dispatchEvent(new page.PointerEvent('pointerup'))
  await expect.poll(() => heard).toContainEqual({ type: 'onPointerup' })
})
