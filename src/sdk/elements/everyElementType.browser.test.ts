import { afterEach, expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { film, song } from '../../../standins/courseware/demoMedia'
import { renderSlideHtml } from '../courseware/thumbnails/renderSlideHtml'
import { recordStep } from '../editing/history/recordStep'
import type { SaveRecord } from '../kernel/base/SaveRecord'
import { IClipboardProvider } from '../kernel/ids/IClipboardProvider'
import { IElementService } from '../kernel/ids/IElementService'
import { IHistoryService } from '../kernel/ids/IHistoryService'
import { IModelService } from '../kernel/ids/IModelService'
import { IReferenceManager } from '../kernel/ids/IReferenceManager'
import { ISaveInfoService } from '../kernel/ids/ISaveInfoService'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IWidgetService } from '../kernel/ids/IWidgetService'
import { toJsonx } from '../package/xml/toJsonx'
import { toXml } from '../package/xml/toXml'
import { ElementsSaveInfoParser } from '../save-info/elements/ElementsSaveInfoParser'
import type { StoredNode } from '../save-info/unknownFields'
import { elementTypeRegistry } from '../startup/elementTypeRegistry'
import { registerSaveInfoParsers } from '../startup/registerSaveInfoParsers'
import { pointer } from '../testing/pointer'
import { pointerStage } from '../testing/pointerStage'
import { storedElements } from '../../../standins/courseware/storedElements'
import { settled } from '../../../tools/settled'

const handle = () => document.querySelector('[data-pos=TOP_LEFT]')

/** Tools, marks of other elements and names that shapes take while they are shown. */
const neverStored = [
  'Activity',
  'CreateGeometry',
  'CropPicture',
  'Default',
  'FreeShape',
  'Keyboard',
  'Line',
  'LineArrowEnd',
  'Matting',
  'PPTXLine',
  'PPTXShape',
  'Remark',
  'Sketchpad',
]

/** Their views give them the height of what they hold. */
const fitted = ['EnglishWordCard', 'MathFunction', 'QuestionCard', 'Text', 'Topic']

const picture = Uint8Array.from(atob('R0lGODlhAQABAAAAACwAAAAAAQABAAA='), (letter) => letter.charCodeAt(0))
const resources = [
  { referenceId: 'picture', extension: '.gif', bytes: picture },
  { referenceId: 'film', extension: film.extension, bytes: film.bytes },
  { referenceId: 'sound', extension: song.extension, bytes: song.bytes },
].map(({ bytes, ...resource }) => ({
  ...resource,
  hash: resource.referenceId,
  url: URL.createObjectURL(new Blob([bytes as Uint8Array<ArrayBuffer>])),
  targetPath: `Resources\\${resource.referenceId}${resource.extension}`,
  size: bytes.length,
  counter: 1,
}))

let stage: Awaited<ReturnType<typeof pointerStage>>
afterEach(() => stage.close())

/** A slide with the stored elements on it. */
async function open(stored: StoredNode[], editMode: 'play' | 'edit', files = resources) {
  stage = await pointerStage(editMode, [], Object.values(elementTypeRegistry))
  const { get } = stage
  registerSaveInfoParsers()
  const referenceManager = get(IReferenceManager)
  referenceManager.addReferences(structuredClone(files))
  const options = { parseService: { saveInfo: get(ISaveInfoService), referenceManager } }
  const throughFile = (Elements: StoredNode[]) => {
    const { Slide } = toJsonx(toXml({ Slide: { Elements } })) as { Slide: { Elements: StoredNode[] } }
    return Slide.Elements
  }
  const write = (records: SaveRecord[]) => throughFile(ElementsSaveInfoParser.deparse(records, [], options).elements)

  const { elements } = ElementsSaveInfoParser.parse(throughFile(stored), options)!
  const [{ id }] = elements.map((element: SaveRecord) => stage.kernel.addElement(element))

  const ids = () => get(ISlideService).getElementIds()
  const records = () => ids().map((each) => get(IModelService).getModelSync(each)!.data.toSaveInfo())
  return {
    get,
    id,
    saved: () => write(records()),
    drawn: () => document.querySelectorAll('#slideContainer .orvu-element-position').length,
  }
}

const expectNoError = () => expect(document.querySelector('.orvu-element-error')).toBe(null)

for (const { type } of Object.values(elementTypeRegistry).filter((component) => !neverStored.includes(component.type)))
  test(`${type} can be copied, resized, deleted, brought back and played, and is saved as it was opened`, async () => {
    const sample = storedElements.find((each) => type in each)
    if (!sample) throw new Error(`The table has no sample of ${type} yet.`)
    const { get, id, saved, drawn } = await open([sample], 'edit')
    const heightOf = ([element]: StoredNode[]) => (element[type] as StoredNode).Height
    const firstHeight = heightOf(saved())
    await expect.poll(drawn).toBe(1)
    expectNoError()
    expect(await renderSlideHtml(stage.kernel.slideIds[0])).not.toContain('orvu-element-error')
    if (fitted.includes(type)) await expect.poll(() => heightOf(saved())).not.toBe(firstHeight)
    const [file] = saved()

    const clipboard = get(IClipboardProvider)
    await userEvent.click(document.body)
    clipboard.init(document.body)
    get(ISelectionService).setSelectedElementIds([id])
    const isCopied = get(ISelectionService)
      .getSelectedElements()
      .some(({ data }) => data.get('ctrlCopy'))
    clipboard.copyElements()
    await clipboard.pasteElementsByInnerData()
    clipboard.dispose()
    await expect.poll(drawn).toBe(isCopied ? 2 : 1)
    if (isCopied) {
      const [original, copy] = saved().map((element) => element[type] as StoredNode)
      expect(copy.Id).not.toBe(original.Id)
      // Animations are known by ids, too.
      const { Id, X, Y, Animations } = original
      expect({ ...copy, Id, X, Y, Animations }).toEqual(original)
      get(IHistoryService).undo()
    }
    expect(saved()).toEqual([file])

    get(IWidgetService).init()
    get(ISelectionService).setSelectedElementIds([id])
    await settled()
    if (handle()) {
      const { x, y } = handle()!.getBoundingClientRect()
      await pointer.click({ x: x + 3, y: y + 3 })
      expect(saved()).toEqual([file])
      await pointer.dragAlong([0, 20, 50].map((way) => ({ x: x + 3 + way, y: y + 3 + way })))
      expect(saved()).not.toEqual([file])
      get(IHistoryService).undo()
      await expect.poll(saved).toEqual([file])
    }

    const isLocked = get(IElementService).getIsLocked(id)
    recordStep(() => void get(ISlideService).deleteElements([id]))
    await expect.poll(drawn).toBe(isLocked ? 1 : 0)
    get(IHistoryService).undo()
    await expect.poll(drawn).toBe(1)
    expectNoError()
    expect(saved()).toEqual([file])
    stage.close()

    const played = await open([file], 'play')
    await expect.poll(played.drawn).toBe(1)
    expectNoError()
    expect(played.saved()).toEqual([file])
  })

test('what other servers hold is asked for in a way that lets slides be drawn as pictures', async () => {
  const elsewhere = resources.map((file) => ({ ...file, url: `https://storage.example/${file.referenceId}` }))
  await open(storedElements, 'edit', elsewhere)
  const html = await renderSlideHtml(stage.kernel.slideIds[0])
  const loaded = new DOMParser().parseFromString(html, 'text/html').querySelectorAll('[src], [href], [style*="url("]')
  const views = [...loaded].map((view) => view.outerHTML).filter((view) => view.includes('storage.example'))
  expect(views.length).toBeGreaterThan(1)
  expect(views.filter((view) => !view.includes('crossorigin="anonymous"'))).toEqual([])
})
