import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { makePackage } from '../../../../standins/courseware/makePackage'
import { textElement } from '../../../../standins/courseware/slideElements'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IDbManager } from '../../kernel/ids/IDbManager'
import { IModelService } from '../../kernel/ids/IModelService'
import { sketchpadId } from '../../kernel/ids/ISketchpadService'
import { IStorageService, type CompoundDocument } from '../../kernel/ids/IStorageService'
import { testPlayer } from '../../testing/testPlayer'
import { describeFiles } from '../../testing/testStorage'

const box = { id: 'title', x: 0, y: 0, width: 500, height: 50 }

let player: ReturnType<typeof testPlayer>
/** What happens to the files at these addresses. */
let trouble: Map<string, () => Promise<unknown>>
beforeEach(() => {
  player = testPlayer()
  trouble = new Map()
  const { fetch } = globalThis
  vi.stubGlobal('fetch', async (url: string, init?: RequestInit) => {
    await trouble.get(url)?.()
    return fetch(url, init)
  })
})
afterEach(() => player.close())

const offline = () => Promise.reject(new TypeError('Failed to fetch'))

/** A slide for each text. */
function lesson(...texts: string[]) {
  const document = describeFiles(
    makePackage({ slides: texts.map((text) => ({ Id: text, Elements: [textElement(text, box)] })) }),
    texts.join('-'),
  )
  const fileOf = (index: number) => document.files.find(({ path }) => path.endsWith(`_${index}.xml`))!
  return { document, fileOf }
}

const start = (data: CompoundDocument, slideId?: string) =>
  player.start('', {
    dataProvider: { type: 'local', data, options: { slideId } },
    options: { opensAtFirstSlide: true },
  })

const shownNotice = () => player.container.querySelector('.orvu-slide-unread')?.textContent

/** Keeps a file away until the result is called. */
function hold({ url }: { url?: string }) {
  let release = () => {}
  const isHere = new Promise<void>((resolve) => (release = resolve))
  trouble.set(url!, () => isHere)
  return release
}

test('the first slide plays before the others are there, and a page turns once its slide has come', async () => {
  const { document, fileOf } = lesson('one', 'two', 'three')
  const [bringTwo, bringThree] = [hold(fileOf(1)), hold(fileOf(2))]
  const play = await start(document)
  await expect.poll(player.shownText).toBe('one')
  const { stage, slide } = play
  const switches: unknown[] = []
  stage.onSlideSwitch(() => switches.push([stage.getCurrSlideIndex(), slide.getElementIds().length]))

  player.press('下一页')
  await expect.poll(() => player.container.querySelector('[role=status]')?.textContent).toBe('正在打开第 2 页…')
  expect([player.shownText(), switches]).toEqual(['one', []])
  bringTwo()
  await expect.poll(player.shownText).toBe('two')
  expect(player.container.querySelector('[role=status]')).toBeNull()

  // Who goes elsewhere meanwhile stays there.
  stage.jumpSlide(2)
  stage.jumpSlide(0)
  bringThree()
  await orvuDepsContainer.get(IStorageService).readOtherSlides()
  await expect.poll(player.shownText).toBe('one')
  expect(switches).toEqual([
    [1, 1],
    [0, 1],
  ])
  await expect
    .poll(() => orvuDepsContainer.get(IDbManager).get('MODEL_JSON', 'one-two-three'))
    .toMatchObject({
      data: { slides: [{ id: 'one' }, { id: 'two' }, { id: 'three', elements: [expect.anything()] }] },
    })
})

test('who presses on while slides are on their way gets as far as ever', async () => {
  const { document, fileOf } = lesson('one', 'two', 'three', 'four')
  const releases = [1, 2, 3].map((index) => hold(fileOf(index)))
  const play = await start(document)
  await expect.poll(player.shownText).toBe('one')
  const goto = vi.fn()
  play.on('slide.goto', goto)
  player.press('下一页')
  player.press('下一页')
  await expect.poll(() => player.container.querySelector('[role=status]')?.textContent).toBe('正在打开第 3 页…')
  releases.forEach((release) => release())
  await expect.poll(player.shownText).toBe('three')
  await expect.poll(() => goto.mock.calls).toEqual([[{ slideIndex: 2, slideId: 'three' }]])
})

test('a slide that cannot be fetched says so, and comes when it is asked for again', async () => {
  const { document, fileOf } = lesson('one', 'two', 'three')
  trouble.set(fileOf(1).url!, offline)
  const play = await start(document)
  await expect.poll(player.shownText).toBe('one')
  player.press('下一页')
  await expect.poll(shownNotice).toContain('没有加载成功')
  player.press('下一页')
  await expect.poll(player.shownText).toBe('three')
  player.press('上一页')
  await expect.poll(shownNotice).toContain('没有加载成功')

  trouble.clear()
  const { sketchpadService } = play
  const line = { color: 'red', width: 3 }
  sketchpadService.startDraw({ x: 1, y: 1 })
  sketchpadService.endDraw({ x: 50, y: 50 }, line)
  const switched = vi.fn()
  play.stage.onSlideSwitch(switched)
  player.container.querySelector<HTMLElement>('.orvu-slide-unread button')!.click()
  await expect.poll(player.shownText).toBe('two')
  // Hosts learn that there is something else on the page now.
  expect(switched).toHaveBeenCalledOnce()
  expect(play.stage.getSlideIds()).toHaveLength(3)
  // What was written on the empty page stays.
  const ink = () => orvuDepsContainer.get(IModelService).getModelSync(sketchpadId(play.stage.getCurrSlideId()))
  await expect.poll(() => ink()?.data.get('allLines')).toHaveLength(1)
})

test('slides are found by their own ids, and a damaged one leaves the others alone', async () => {
  const { document, fileOf } = lesson('one', 'two', 'three', 'four')
  const [second, third] = [fileOf(1), fileOf(2)]
  ;[second.path, third.path] = [third.path, second.path]
  fileOf(3).url = 'data:text/xml,<Slide>'
  await start(document, 'two')
  await expect.poll(player.shownText).toBe('two')
  player.press('下一页')
  await expect.poll(player.shownText).toBe('three')
  player.press('下一页')
  await expect.poll(shownNotice).toContain('其他页不受影响')
})

test('the list of slides is drawn as they come, and a click leads to one that is still on its way', async () => {
  const { document, fileOf } = lesson('one', 'two', 'three')
  const [bringTwo] = [hold(fileOf(1)), hold(fileOf(2))]
  await start(document)
  await expect.poll(player.shownText).toBe('one')
  player.container.querySelector<HTMLElement>('.orvu-page-counter')!.click()
  const pictures = () =>
    [...player.container.querySelectorAll('.orvu-thumbnail')].map(({ firstElementChild }) => firstElementChild!)
  const textOf = (picture?: Element) => picture?.shadowRoot?.textContent ?? ''
  await expect.poll(() => textOf(pictures()[0])).toContain('one')
  expect(textOf(pictures()[1])).toBe('')
  ;(pictures()[1] as HTMLElement).click()
  bringTwo()
  await expect.poll(player.shownText).toBe('two')
  await expect.poll(() => textOf(pictures()[1])).toContain('two')
})

test('another courseware opens while slides of the first are on their way', async () => {
  const { document, fileOf } = lesson('one', 'two')
  const bringTwo = hold(fileOf(1))
  const play = await start(document)
  await expect.poll(player.shownText).toBe('one')
  play.stage.jumpSlide(1)
  player.publish(
    'late-2',
    makePackage({ slides: [{ Id: 'two', Elements: [textElement('other', box)] }, { Id: 'one' }] }),
  )
  expect(await play.switchVxpak({ vxpakId: 'late-2' })).toBe(true)
  bringTwo()
  await expect.poll(player.shownText).toBe('other')
  await orvuDepsContainer.get(IStorageService).readOtherSlides()
  expect([player.shownText(), play.stage.getCurrSlideIndex()]).toEqual(['other', 0])
  expect(player.container.querySelector('[role=status]')).toBeNull()
})
