/*
 * Tests elements whose content comes from web pages, on a real stage in a browser. `openSlide`
 * sets up the stage and gives access to its elements and to undo. The tests then press buttons,
 * pose as the page in a frame by sending window messages, and check the model, the document or the
 * stage's tools. Much of this finishes later, so such results are polled for, not read at once.
 */
import { afterEach, expect, test } from 'vitest'
import { recordStep } from '../../editing/history/recordStep'
import type { ElementModel } from '../../model/ElementModel'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { IStageToolService } from '../../kernel/ids/IStageToolService'
import { pointer } from '../../testing/pointer'
import { pointerStage } from '../../testing/pointerStage'
import { noBookExperimentStageTool } from '../no-book-experiment/noBookExperimentStageTool'
import { onlineActivityCreator } from '../online-activity/onlineActivityCreator'
import { physicalGraphCreator } from '../physical-graph/physicalGraphCreator'
import { teachingDrawingBoardCardCreator } from '../teaching-drawing-board/teachingDrawingBoardCardCreator'
import { teachingDrawingBoardCardStageTool } from '../teaching-drawing-board/teachingDrawingBoardCardStageTool'

let stage: Awaited<ReturnType<typeof pointerStage>>
// Closes the stage that `openSlide` stored last, so a test should open just one, and must open
// one.
afterEach(() => stage.close())

async function openSlide(editMode: 'edit' | 'play', elements: SaveRecord[] = []) {
  stage = await pointerStage(editMode, elements)
  const { get } = stage
  const slide = get(ISlideService).getCtrlSlide()
  return {
    get,
    undo: () => get(IHistoryService).undo(),
    // Reads the slide anew at each call, so it can be used before and after an undo.
    elements: () => slide.getElementIds().map((id) => get(IModelService).getModelSync<ElementModel>(id)!),
  }
}

/**
 * Gives null once the window is closed, which is what the tests wait for.
 */
const frameOf = (wrapperId: string) => document.querySelector<HTMLIFrameElement>(`#${wrapperId}-iframe`)
/**
 * Sends a bare click without pointer events, and throws if nothing matches the selector.
 */
const press = (selector: string) => document.querySelector<HTMLElement>(selector)!.click()

/** As if the page in the frame had posted it. */
const post = (frame: HTMLIFrameElement, data: unknown, origin = location.origin) =>
  window.dispatchEvent(new MessageEvent('message', { data, origin, source: frame.contentWindow }))

/**
 * A blank picture as a data address. Its size matters, as it sets the size of a diagram and makes
 * two pictures differ.
 */
const picture = (width: number, height: number) => {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  return canvas.toDataURL()
}

const addresses = { editUrl: '/edit', displayUrl: '/show' }

// Each row pairs what a tool's page posts with the fields expected on the slide. The names differ
// between the two: `thumbnail` arrives as `thumb`, and `thumbUrl` as `thumbUri`.
for (const { tool, wrapperId, name, result, place } of [
  {
    tool: noBookExperimentStageTool,
    wrapperId: 'orvu_noBookExperiment_modal',
    name: 'InsertExperiment',
    result: { thumbnail: 'p.png' },
    place: { x: 540, y: 256.61, width: 200, height: 200, thumb: 'p.png' },
  },
  {
    tool: teachingDrawingBoardCardStageTool,
    wrapperId: 'orvu_teaching_drawing_board_modal',
    name: 'InsertTeachingDrawingBoard',
    result: { thumbUrl: 'p.png', width: 422, height: 537.56 },
    place: { x: 534.5, y: 225.61, width: 422, originWidth: 422, originHeight: 537.56, thumbUri: 'p.png' },
  },
])
  test(`what the page posts as ${name} comes onto the slide in one step`, async () => {
    const { elements, undo } = await openSlide('play')
    tool.onClick!()
    const frame = frameOf(wrapperId)!
    const message = { [name]: { ...result, ...addresses, title: 'new' } }
    // This message comes from another origin and the next lacks the expected name, so just the
    // third may make a card. The comparison below also checks that there is exactly one element.
    post(frame, message, 'https://b.example')
    post(frame, { Other: {} })
    post(frame, message)
    await expect.poll(() => frameOf(wrapperId)).toBe(null)
    expect(elements().map(({ data }) => data.getData())).toMatchObject([{ ...place, ...addresses, title: 'new' }])
    // A single undo has to empty the slide, which shows that the insertion was one step.
    undo()
    expect(elements()).toEqual([])
  })

test('a tool closes when the stage shows another courseware', async () => {
  const { get } = await openSlide('play')
  teachingDrawingBoardCardStageTool.onClick!()
  // Stands for another courseware; one without slides is enough.
  get(IStageService).reset({ _type: 'Stage', slides: [] })
  await expect.poll(() => frameOf('orvu_teaching_drawing_board_modal')).toBe(null)
})

test('a board that was changed on its page takes the place of the old one', async () => {
  const board = { ...addresses, title: 'old', x: 100, y: 100, width: 211, height: 268.78 }
  const { elements, undo } = await openSlide('edit', [await teachingDrawingBoardCardCreator(board)])
  press('.link-card-button')
  await expect.poll(() => frameOf('orvu_teaching_drawing_board_modal')).toBeTruthy()
  post(frameOf('orvu_teaching_drawing_board_modal')!, { InsertTeachingDrawingBoard: { ...addresses, title: 'new' } })
  await expect.poll(() => frameOf('orvu_teaching_drawing_board_modal')).toBe(null)
  // The same `data` is read before and after the undo, so this also checks that the board keeps
  // its model and only its fields change.
  const [{ data }] = elements()
  expect(data.get(['title'])).toBe('new')
  undo()
  expect(data.get(['title'])).toBe('old')
})

test('the page of a card takes the window while playing, and the host’s button makes room', async () => {
  const board = { ...addresses, width: 211, height: 268.78 }
  const { get } = await openSlide('play', [await teachingDrawingBoardCardCreator(board)])
  const shown: boolean[] = []
  // Collects the calls in order: false when the page takes the window, true when it is closed.
  get(IStageService).onHideExitDisplay(({ isShow }) => shown.push(isShow))
  press('.link-card-button')
  // Playing uses `displayUrl`, and the relative address is completed with the origin of the test
  // page.
  await expect
    .poll(() => document.querySelector('.link-card-page iframe')?.getAttribute('src'))
    .toBe(`${location.origin}/show`)
  press('.link-card-page .icon-cancel')
  expect(shown).toEqual([false, true])
})

test('an address that is no page of the web is not opened, and the card says so', async () => {
  // A script address used for both fields, so the result doesn't depend on which of them the card
  // reads.
  const script = `javascript:void(parent.hacked = true)`
  const board = { editUrl: script, displayUrl: script, width: 211, height: 268.78 }
  await openSlide('play', [await teachingDrawingBoardCardCreator(board)])
  press('.link-card-button')
  await expect.poll(() => document.querySelector('.link-card-page')?.textContent).toBe('这个页面的地址无效，无法打开')
  // Besides the message, no frame at all may have been created.
  expect(document.querySelector('iframe')).toBe(null)
})

test('a page whose server is gone can be asked for again', async () => {
  // No server is expected on this local port, so loading fails without outside network access.
  const board = { displayUrl: 'http://127.0.0.1:1/board', width: 211, height: 268.78 }
  await openSlide('play', [await teachingDrawingBoardCardCreator(board)])
  press('.link-card-button')
  const failure = () => document.querySelector('.link-card-page [role=alert]')?.textContent
  await expect.poll(failure).toContain('无法连接服务器')
  const frame = () => document.querySelector('.link-card-page iframe')
  // Kept to compare by identity: asking again has to replace the frame, not leave the failed one
  // in place.
  const first = frame()
  press('.link-card-page [role=alert] button')
  await expect.poll(frame).not.toBe(first)
  await expect.poll(failure).toContain('无法连接服务器')
})

test('only web applications that the player knows are shown', async () => {
  const app = { _type: 'WebPresentationCard2', title: 'App', buttonContent: 'Open' }
  // The first id is one that the player knows. The second app has an unknown id, placed inside
  // `elementSource`, and gets the notice instead.
  await openSlide('play', [
    { ...app, appResourceId: 'a25c859586f7402e918d311761b72127' },
    { ...app, elementSource: { appResourceId: 'unknown' } },
  ])
  const texts = () => [...document.querySelectorAll('.orvu-element-position')].map(({ textContent }) => textContent)
  // The first text is the title and the button's label run together, `App` and `Open`.
  await expect.poll(texts).toEqual(['AppOpen', '元素暂不支持: WebPresentationCard2'])
})

test('a diagram is edited on its page, which a button beside it opens', async () => {
  const { elements, undo, get } = await openSlide('edit')
  const graph = await physicalGraphCreator({ ...addresses, thumbUrl: picture(400, 300) })
  // The diagram takes the picture's size and is centred: 440 is (1280 − 400) / 2, and 210 is (720
  // − 300) / 2.
  expect(graph).toMatchObject({ x: 440, y: 210, width: 400, height: 300 })
  // Adding the diagram is a step of its own, so the undo further down takes back the edit and
  // leaves the diagram on the slide.
  recordStep(() => void get(ISlideService).addElements([graph]))
  await expect.poll(() => document.querySelector('.to-edit')).toBeTruthy()
  // The button lies just outside the diagram: its right edge is at 440 + 400 = 840, and the click
  // lands 26 further right.
  await pointer.click(stage.at(866, 231))
  const frame = frameOf('orvu_physicalGraph_id')!
  // This page posts strings, and each parameter is again JSON inside that JSON, so it is encoded
  // twice.
  const params = [JSON.stringify({ EditUrl: '/new', DisplayUrl: '/show', thumbUrl: picture(40, 30) })]
  post(frame, JSON.stringify({ name: 'SetEditState', params: ['true'] }))
  post(frame, JSON.stringify({ name: 'InsertPhysicalGraphElement', params }))
  await expect.poll(() => frameOf('orvu_physicalGraph_id')).toBe(null)

  const [{ data }] = elements()
  expect(data.get(['editUrl'])).toBe('/new')
  // The 40 by 30 picture differs from the first one, so its hash has to differ too.
  expect(data.get(['thumbnail']).hash).not.toBe(graph.thumbnail.hash)
  undo()
  expect(data.get(['editUrl'])).toBe('/edit')
  expect(data.get(['thumbnail'])).toEqual(graph.thumbnail)
})

test('while an online activity runs, the tools of the stage are hidden', async () => {
  const { get } = await openSlide('play', [await onlineActivityCreator({ id: 'a1', version: 3 })])
  const isShown = () => get(IStageToolService).getProps().config.show
  press('.orvu-online-activity button')
  const frame = () => document.querySelector<HTMLIFrameElement>('.activity_iframe')
  await expect.poll(frame).toBeTruthy()
  expect(frame()!.src).toContain('/activity/a1?version=3&channel=orvuv3')
  // The same message from another origin must not hide the tools. Only the one from the page's own
  // origin, sent next, does.
  post(frame()!, { type: 'readyToPlay' }, 'https://b.example')
  expect(isShown()).toBe(true)
  post(frame()!, { type: 'readyToPlay' })
  await expect.poll(isShown).toBe(false)
  // Closing the activity has to bring the tools back.
  press('.activity_preview .closeBtn')
  await expect.poll(isShown).toBe(true)
})
