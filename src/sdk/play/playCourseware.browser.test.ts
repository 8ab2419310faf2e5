import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { makePackage } from '../../../standins/courseware/makePackage'
import { textElement } from '../../../standins/courseware/slideElements'
import { elementTypeRegistry } from '../core/registry/elementTypeRegistry'
import type { SdkOptions } from '../kernel/config/SdkConfig'
import { sampleText } from '../testing/sampleElements'
import { describeFiles } from '../testing/testStorage'
import { initOrvuPlay, type RunningPlay } from './initOrvuPlay'

const container = document.createElement('div')
const requests: string[] = []
/** What the courseware service answers, by id. */
const details = new Map<string, object>()
let play: RunningPlay | undefined

const publish = (cid: string, texts: string[]) => {
  const box = { id: 'title', x: 0, y: 0, width: 500, height: 50 }
  const slides = texts.map((text) => ({ Elements: [textElement(text, box)] }))
  details.set(cid, { error_code: 0, data: describeFiles(makePackage({ slides }), cid) })
}

beforeEach(() => {
  Object.assign(elementTypeRegistry, { Text: sampleText })
  container.style.cssText = 'position: fixed; inset: 0'
  document.body.append(container)
  const { fetch } = globalThis
  vi.stubGlobal('fetch', (url: string, init?: RequestInit) => {
    requests.push(url)
    if (!url.startsWith('/orvu/')) return fetch(url, init)
    const cid = new URL(url, location.href).searchParams.get('cid') ?? ''
    return Promise.resolve(Response.json(details.get(cid) ?? { error_code: 0, data: [] }))
  })
})
afterEach(() => {
  vi.unstubAllGlobals()
  requests.length = 0
  container.remove()
})

const start = async (vxpakId: string, options: SdkOptions = {}) => {
  const dataProvider = { type: 'fetch', options: { accessType: 'normal', vxpakId } } as const
  play = await initOrvuPlay({ container, dataProvider, options })
  return play
}

const shownText = () => expect.poll(() => container.querySelector('#slideContainer')?.textContent)
const press = (name: string) => container.querySelector<HTMLElement>(`[aria-label="${name}"]`)!.click()

test('a courseware shows and is paged, and another one takes its place', async () => {
  publish('c1', ['one', 'two', 'three'])
  publish('c2', ['four'])
  const afterStageMount = vi.fn()
  const { stage } = await start('c1', { lifeCycle: { afterStageMount } })
  await shownText().toBe('one')
  expect(afterStageMount).toHaveBeenCalledOnce()
  expect(requests.filter((url) => url.startsWith('blob:')).length).toBe(6)

  press('下一页')
  await shownText().toBe('two')
  press('下一页')
  await shownText().toBe('three')

  await play!.switchVxpak({ vxpakId: 'c2' })
  await shownText().toBe('four')
  expect(stage.getSlideIds()).toHaveLength(1)
  expect(play!.getCoursewareInfo()).toMatchObject({ coursewareId: 'c2' })
})

test('an expired link shows on the screen, and a second start plays', async () => {
  details.set('expired', { error_code: 4130, data: null })
  publish('c3', ['good'])
  const errorCaptured = vi.fn()
  await expect(start('expired', { lifeCycle: { errorCaptured } })).rejects.toThrow('init data fail')
  expect(container.querySelector('#orvu__failure-render')?.className).toContain('link_failure')
  expect(errorCaptured).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ scope: 'openCourseware', category: 'FetchDetail', error_code: 4130 }),
  )
  await start('c3')
  await shownText().toBe('good')
  expect(document.querySelector('#orvu__failure-render')).toBeNull()
})
