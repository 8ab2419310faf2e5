import { expect, test, vi } from 'vitest'
import { activitySlides } from '../../standins/courseware/activitySlides'
import { makePackage, type PartRecord } from '../../standins/courseware/makePackage'
import { storedElements } from '../../standins/courseware/storedElements'
import { StageElementsExtensionComponent } from '../../src/sdk/core/stage-elements/StageElementsExtensionComponent'
import { StorageModelManager } from '../../src/sdk/courseware/changes/StorageModelManager'
import { recordStep } from '../../src/sdk/editing/history/recordStep'
import { IBlobManager } from '../../src/sdk/kernel/ids/IBlobManager'
import { IHistoryService } from '../../src/sdk/kernel/ids/IHistoryService'
import { ILogService } from '../../src/sdk/kernel/ids/ILogService'
import { IInitDataProvider } from '../../src/sdk/kernel/ids/IInitDataProvider'
import { IInitDataService } from '../../src/sdk/kernel/ids/IInitDataService'
import { IModelService } from '../../src/sdk/kernel/ids/IModelService'
import { IStageService } from '../../src/sdk/kernel/ids/IStageService'
import { IStorageService } from '../../src/sdk/kernel/ids/IStorageService'
import { toJsonx } from '../../src/sdk/package/xml/toJsonx'
import { ElementsSaveInfoParser } from '../../src/sdk/save-info/elements/ElementsSaveInfoParser'
import { elementTypeRegistry } from '../../src/sdk/startup/elementTypeRegistry'
import { registerSaveInfoParsers } from '../../src/sdk/startup/registerSaveInfoParsers'
import { missingServices } from '../../src/sdk/testing/missingServices'
import { testKernel } from '../../src/sdk/testing/testKernel'
import { describeFiles } from '../../src/sdk/testing/testStorage'
import { alterations } from './alterations'
import { differences } from './differences'
import { fillStored } from './fillStored'

type Node = Record<string, unknown>

/**
 * Does a stored courseware survive us? Takes every field of every stored kind, leaves it out, empties it, replaces it and
 * puts an unknown one beside it; opens that, edits something else, saves, and compares the files. Run it by hand with
 * `npm run bench storedFields`; it prints what was lost.
 */
const resources = [{ id: 'picture', bytes: new Uint8Array([1]), extension: '.png' }]

// Pages without a browser can't fetch what lies in memory.
const files = new Map<string, Blob>()
let lastFile = 0
URL.createObjectURL = (file: Blob) => {
  const url = `blob:${++lastFile}`
  files.set(url, file)
  return url
}
URL.revokeObjectURL = (url: string) => void files.delete(url)
vi.stubGlobal('fetch', async (url: string) => new Response(await files.get(url)!.text()))

const components = [...Object.values(elementTypeRegistry), StageElementsExtensionComponent]
const { get } = testKernel({ slides: 0, components, doubles: missingServices, config: { logLevel: 5 } as object })
registerSaveInfoParsers()
const storage = get(IStorageService)

async function slideFile(): Promise<Node> {
  const { url } = storage.getSlideHash(0)!
  return (toJsonx(await (await fetch(url!)).text()) as { Slide: Node }).Slide
}

/** Opens a slide, edits it and saves. Gives its file before and after. */
async function saveSlide(slide: PartRecord, edit: (slideId: string) => void): Promise<[before: Node, after: Node]> {
  get(IModelService).clear()
  get(IInitDataService).clear()
  const document = describeFiles(makePackage({ slides: [slide], resources }))
  await storage.open(document)
  get(IInitDataProvider).build()
  const before = await slideFile()
  const [slideId] = get(IStageService).getSlideIds()
  const changes = new StorageModelManager(get(IModelService), get(IHistoryService), get(ILogService))
  changes.resetActionInfo()
  recordStep(() => edit(slideId))
  await storage.save(changes.buildModel(storage.currentStorageModel))
  const after = await slideFile()
  for (const { hash } of storage.currentCourseware.files) get(IBlobManager).removeBlob(hash)
  for (const { url } of document.files) URL.revokeObjectURL(url!)
  return [before, after]
}

const editSlide = (slideId: string) =>
  get(IModelService).getModelSync(slideId, 'Slide')!.data.set('transitionKey', 'edited')

/** All tries take a quarter of an hour; EVERY=10 makes do with each tenth. */
const every = Number(process.env.EVERY ?? 1)
/** KIND=Table tries one type of element alone. */
const only = process.env.KIND

interface Row {
  kind: string
  fields: number
  tries: number
  kept: number
  /** What was altered, and what became of it. */
  lost: string[]
}

async function tryAll(kind: string, element: Node, slideOf: (altered: Node) => PartRecord): Promise<Row> {
  const row: Row = { kind, fields: 0, tries: 0, kept: 0, lost: [] }
  for (const [number, alteration] of [...alterations(element)].entries()) {
    if (number % every) continue
    row.tries++
    if (alteration.what === 'missing') row.fields++
    try {
      const [before, after] = await saveSlide(slideOf(alteration.element), editSlide)
      const { TransitionKey: key, ...others } = after
      const { TransitionKey: _key, ...stored } = before
      const lost = differences(stored, others)
      if (key !== 'edited') lost.push('the edit itself')
      if (lost.length === 0) row.kept++
      else row.lost.push(`${alteration.path} ${alteration.what}: ${lost.join('; ')}`)
    } catch (error) {
      row.lost.push(`${alteration.path} ${alteration.what}: ${error}`)
    }
  }
  return row
}

test('a stored courseware survives a save with everything in it', { timeout: 3_600_000 }, async () => {
  const parseService = storage.getParseService()
  const rows: Row[] = []
  for (const sample of storedElements as Node[]) {
    const [kind] = Object.keys(sample)
    if (only && only !== kind) continue
    const read = (node: Node) => ElementsSaveInfoParser.parse([node], { parseService })!.elements[0]
    const element = fillStored(sample, read)
    rows.push(await tryAll(kind, element, (altered) => ({ Elements: [altered as PartRecord] })))
  }
  for (const slide of only ? [] : (activitySlides as Node[]))
    rows.push(
      await tryAll(
        `Slide ${slide.SlideName}`,
        { Slide: { ...slide, Elements: [] } },
        ({ Slide }) => Slide as PartRecord,
      ),
    )
  console.table(rows.map(({ lost, ...row }) => ({ ...row, lost: lost.length })))
  for (const { kind, lost } of rows) for (const each of lost) console.log(`${kind}: ${each}`)
  // The text of a cell behind a damaged one gets another id, which nothing refers to.
  const isNewTextId = (each: string) => /: [^;]*\.Text\.Id: "[^";]*" → "[^";]*"$/.test(each)
  expect(rows.flatMap(({ lost }) => lost.filter((each) => !isNewTextId(each)))).toEqual([])
})
