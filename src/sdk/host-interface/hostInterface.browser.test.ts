/*
 * Drives the host interface end to end in a browser, on a courseware that is published and opened
 * anew for each test. The edit helper starts the player and hands back the SDK root with a few
 * shortcuts; a test then calls host methods and checks the ids, properties, texts or events that
 * result. Services come from the shared container, so they are fetched only after the player has
 * started. What the page shows may lag behind a call and is polled, whereas ids and properties are
 * read at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { makePackage } from '../../../standins/courseware/makePackage'
import { textElement } from '../../../standins/courseware/slideElements'
import { orvuDepsContainer } from '../kernel/di/container'
import { IHistoryService } from '../kernel/ids/IHistoryService'
import { LogLevel } from '../kernel/ids/ILogService'
import { testPlayer } from '../testing/testPlayer'
import { IOrvuV2SDK } from './OrvuV2SdkAdapter'

let player: ReturnType<typeof testPlayer>
beforeEach(() => {
  player = testPlayer()
})
afterEach(() => player.close())

/** A host that edits a courseware with a slide for each text. */
async function edit(...texts: string[]) {
  // The text doubles as the element's id, which lets a test look the element up by what it says.
  // The texts of one call must therefore differ.
  const slides = texts.map((text, index) => ({
    Id: `s${index}`,
    Elements: [textElement(text, { id: text, x: 100, y: 100, width: 200, height: 50 })],
  }))
  // The joined texts are the courseware's id as well, so three slides give 'one,two,three', which
  // the first test reads back.
  player.publish(texts.join(), makePackage({ slides }))
  await player.start(texts.join(), { editMode: 'edit', logLevel: LogLevel.SILENT })
  // Waits until the first slide is on the page, so that no test acts on a player that is still
  // loading.
  await expect.poll(player.shownText).toBe(texts[0])
  const host = orvuDepsContainer.get(IOrvuV2SDK)
  const { common } = host.editor.element
  return {
    host,
    common,
    history: orvuDepsContainer.get(IHistoryService),
    // Turns an id of the package into the id that the host methods take. The assertion only quiets
    // the compiler: an unknown name would still pass through.
    idOf: (name: string) => common.transformXmlId2ModelId(name)!,
    // The spy records only what happens after this call, so tests subscribe before they act.
    hears(eventName: string) {
      const callback = vi.fn()
      host.on(eventName, callback)
      return callback
    },
  }
}

test('a host turns, adds, orders and deletes slides, and hears of it', async () => {
  const { host, hears } = await edit('one', 'two', 'three')
  const [goto, mounted] = [hears('slide.goto'), hears('afterSlideMount')]
  const [one, two, three] = host.stage.getSlideIds()
  host.slide.goto({ pageId: two })
  await expect.poll(player.shownText).toBe('two')
  expect(goto).toHaveBeenCalledExactlyOnceWith({ curSlideId: two, beforeSlideId: one })
  // Mounting may be reported later than the jump, so the calls are polled until there is exactly
  // one.
  await expect.poll(() => mounted.mock.calls).toEqual([['']])

  // The new slide goes to the end and becomes the current one, although slide two was current
  // before.
  await host.stage.addSlideAndGoto()
  const four = host.stage.getCurrentSlideId()
  expect(host.stage.getSlideIds()).toEqual([one, two, three, four])
  host.stage.adjustSlide({ slideIds: [four, three, two, one] })
  // The index counts in the order before the deletion: in four, three, two, one, index 2 is two.
  // Once three is gone, two sits at index 1, as the courseware info confirms below.
  host.editor.stage.delSlideAndGoto({ delSlideList: [three], gotoSlideIndex: 2 })
  expect(host.stage.getSlideIds()).toEqual([four, two, one])
  await expect.poll(player.shownText).toBe('two')
  expect(host.stage.getCoursewareInfo()).toMatchObject({
    currentSlideIndex: 1,
    currentSlideId: 's1',
    slideCount: 3,
    boardSize: { width: 1280, height: 720 },
    coursewareId: 'one,two,three',
  })
})

test('a host edits elements, each call being a step to undo', async () => {
  const { host, common, history, idOf, hears } = await edit('text')
  const id = idOf('text')
  const [selected, undone] = [hears('stage.setActElements'), hears('stage.goBackActions')]
  host.stage.setActiveElements([id])
  expect(selected).toHaveBeenCalledExactlyOnceWith([id])

  const xOf = () => common.getEditableProperty().map(({ x }) => x)
  // The id that no element has is passed over, and the entry after it still takes effect.
  common.setEditableProperty([{ id: 'gone' }, { id, x: 300 }])
  // A preview changes the value that is read back but adds no step: x goes from 100 to 300 to 400
  // with one entry on the stack. Undoing that entry leads straight back to 100.
  common.setEditableProperty([{ id, x: 400, isPreviewMode: true }])
  expect(xOf()).toEqual([400])
  expect(history.getUndoStackLength()).toBe(1)
  history.undo()
  expect(xOf()).toEqual([100])
  expect(undone).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ slideIds: [host.stage.getCurrentSlideId()] }),
  )

  const { Menu, Group } = host.editor.element
  // These act on the selection made above. A single unlocked element can be locked, but neither
  // unlocked nor grouped.
  expect([Menu.canLock(), Menu.canUnlock(), Group.canGroup()]).toEqual([true, false, false])
  Menu.lock()
  // Comes after the lock on purpose: the rotation stays 0 because a locked element is not turned.
  Menu.rotateRight90()
  expect([Menu.canLock(), Menu.canUnlock()]).toEqual([false, true])
  expect(common.getEditableProperty([{ id }])).toMatchObject([{ isLocked: true, rotation: 0 }])
  // An unknown id yields an empty object instead of an error or a shorter list.
  expect(common.getEditableProperty([{ id: 'gone' }])).toEqual([{}])
})

test('a host inserts files as elements, which are selected and go in one step', async () => {
  const { host, common, history } = await edit('text')
  // A real picture of 40 by 30 pixels, so that the size reported for it can be checked.
  const canvas = Object.assign(document.createElement('canvas'), { width: 40, height: 30 })
  const source = URL.createObjectURL(await new Promise<Blob>((resolve) => canvas.toBlob((blob) => resolve(blob!))))
  const picture = { type: 'picture', source, x: 10, y: 10, width: 40, height: 30, extension: '.GIF' }
  // The same picture twice makes two elements with ids of their own. With the text that was there,
  // the slide then holds three.
  const { mediaIds, modelsData } = await common.insertMedia({ elements: [picture, picture], insertInSlide: true })
  expect(modelsData).toMatchObject([{ metaData: { pictureSize: { width: 40, height: 30 } } }, {}])
  expect(host.stage.getActElements()).toEqual(mediaIds)
  expect(host.editor.slide.getCurrentSlideElementIds()).toHaveLength(3)
  // The canvas yields a PNG, so the answer rests on the extension that was passed in, and capitals
  // are accepted.
  expect(host.editor.element.Picture.isGif(mediaIds[0])).toBe(true)

  host.editor.element.Group.group()
  expect(host.editor.element.Group.canUnGroup()).toBe(true)
  host.editor.element.Group.unGroup()
  // The list of the slide's elements runs from the bottom up, so the element sent to the bottom
  // comes first.
  host.element.common.toBottom([mediaIds[1]])
  expect(host.editor.slide.getCurrentSlideElementIds()[0]).toBe(mediaIds[1])
  // Takes back the move to the bottom, the ungrouping, the grouping and the insertion. Both
  // pictures go in that last step, which leaves only the text.
  for (let step = 0; step < 4; step++) history.undo()
  expect(host.editor.slide.getCurrentSlideElementIds()).toHaveLength(1)
})

test('a theme colours the slides, with the pictures that the server has for it', async () => {
  const { host } = await edit('one', 'two')
  const { stage, slide, thumbnail } = host.editor
  // A function, so that each check reads the slides anew and gives a pair of colour and theme id
  // for each.
  const backgrounds = () =>
    slide
      .getEditableProperty(stage.getSlideIds().map((slideId) => ({ slideId, properties: ['background', 'theme'] })))
      .map(({ background, theme }) => [background.color, theme?.themeId])
  // With a colour of its own, this theme is applied before any answer for the material address is
  // prepared, and it reaches both slides.
  await stage.applyTheme({ themeId: -1, themeColor: 'rgb(1, 2, 3)' })
  expect(backgrounds()).toEqual([
    ['rgb(1, 2, 3)', -1],
    ['rgb(1, 2, 3)', -1],
  ])

  // Kept before the stub replaces it, since requests other than those for a theme must still get
  // through.
  const { fetch } = globalThis
  const [coverPage, contentPage] = ['cover', 'content'].map((name) => URL.createObjectURL(new Blob([name])))
  const pictures: Record<string, object> = {
    12: {
      photoList: [
        { classify: 'coverPage', url: coverPage },
        { classify: 'contentPage', url: contentPage },
      ],
    },
  }
  vi.stubGlobal('fetch', async (url: string, init?: RequestInit) => {
    // An address that does not match gives an empty list, so theme is undefined and the real fetch
    // is used. For materialId=13 the theme is '13', which has no pictures, and the answer carries
    // empty data.
    const [, theme] = /^http.*\/orvu\/api\/v1\/material\/detail\?materialId=(\d+)$/.exec(url) ?? []
    return theme ? Response.json({ code: 0, data: pictures[theme] ?? {} }) : fetch(url, init)
  })
  // An answer without a photo list makes the call reject.
  await expect(stage.applyTheme({ themeId: 13 })).rejects.toThrow()
  // The id may be a string and is read back as the number 12. A theme of pictures also clears the
  // colour that the earlier theme had set.
  await stage.applyTheme({ themeId: '12', themeImage: 'unused' })
  expect(backgrounds()).toEqual([
    [undefined, 12],
    [undefined, 12],
  ])

  const slideId = stage.getSlideIds()[1]
  const background = { property: 'background', value: { backgroundColor: 'rgb(4, 5, 6)' } } as const
  const properties = [{ ...background }]
  // Each slide is finished before the next one starts. The new colour replaces the theme's
  // background, while the theme id stays 12.
  for (const id of stage.getSlideIds()) await slide.setEditableProperty([{ slideId: id, properties }])
  expect(backgrounds().slice(0, 2)).toEqual([
    ['rgb(4, 5, 6)', 12],
    ['rgb(4, 5, 6)', 12],
  ])
  // The result is a list with an entry for each slide asked for, and the entries are awaited
  // together.
  const [html] = await Promise.all(thumbnail.getThumbnails([slideId], 'html', { isImmediately: true }))
  expect(html).toContain('rgb(4, 5, 6)')
})

test('the user counts as busy while a key is held', async () => {
  const { host } = await edit('text')
  // The event has to bubble to reach listeners above the body.
  const press = (type: string) => document.body.dispatchEvent(new KeyboardEvent(type, { bubbles: true }))
  expect(host.editor.stage.isInteracting()).toBe(false)
  press('keydown')
  await expect.poll(() => host.editor.stage.isInteracting()).toBe(true)
  // A window that loses focus may never see the key come up, so blur ends the busy state, and does
  // so at once, without polling.
  window.dispatchEvent(new Event('blur'))
  expect(host.editor.stage.isInteracting()).toBe(false)
  press('keydown')
  await expect.poll(() => host.editor.stage.isInteracting()).toBe(true)
  press('keyup')
  await expect.poll(() => host.editor.stage.isInteracting()).toBe(false)
})
