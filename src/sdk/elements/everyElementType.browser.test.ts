import { afterEach, expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { film, song } from '../../../standins/courseware/demoMedia'
import { hanziCardElement } from '../../../standins/courseware/hanziCardElement'
import { mindMapElement } from '../../../standins/courseware/mindMapElement'
import { pinyinCardElement } from '../../../standins/courseware/pinyinCardElement'
import { poemPageElement } from '../../../standins/courseware/poemPageElement'
import {
  audioElement,
  brush,
  fadeIn,
  pictureElement,
  position,
  richText,
  ruledPaperElement,
  shapeElement,
  tableElement,
  textElement,
  videoElement,
} from '../../../standins/courseware/slideElements'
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
import { toJsonx } from '../package/xml/toJsonx'
import { toXml } from '../package/xml/toXml'
import { ElementsSaveInfoParser } from '../save-info/elements/ElementsSaveInfoParser'
import type { StoredNode } from '../save-info/unknownFields'
import { elementTypeRegistry } from '../startup/elementTypeRegistry'
import { registerSaveInfoParsers } from '../startup/registerSaveInfoParsers'
import { pointerStage } from '../testing/pointerStage'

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

const box = { id: 'sample', x: 100, y: 80, width: 400, height: 200 }
const addresses = { DisplayUrl: 'https://a.example/show', EditUrl: 'https://a.example/edit' }
const formula = {
  MathML: '<math xmlns="http://www.w3.org/1998/Math/MathML"><mi>x</mi></math>',
  Foreground: brush('#ff102030'),
}
const dictation = {
  MaterialInfo: { Grade: '三年级', Stage: '小学', Version: '上册' },
  SettingInfo: { ReadingEffect: 'mixed', ReadingFrequency: 2, ReadingInterval: 5, ReadingMode: 'order' },
  Title: '秋天',
  Count: 1,
  UnitsInfos: [{ DictationUnit: { Title: '秋天', UnitCode: 'u1', WordsInfos: [{ DictationWord: { Word: '落叶' } }] } }],
}

const samples: StoredNode[] = [
  {
    ActivityItem: {
      ...position(box),
      ResourceId: 'Material1',
      ResourceType: 'Material',
      Text: { RichText: richText('', {}) },
      Contents: [{ MathFormula: { ...position({ ...box, id: 'inner' }), ...formula } }],
    },
  },
  audioElement({ ...box, file: 'sound', name: '小星星.wav' }),
  { ChemicalFormula: { ...position(box), ...formula } },
  { ChineseDictationCard: { ...position(box), ...dictation } },
  { DictationCard: { ...position(box), ...dictation } },
  {
    EnglishWordCard: {
      ...position(box),
      Word: 'happy',
      // Open cards are higher while they are edited.
      IsCollapsed: 'True',
      PronounceSource: 'id://sound',
      Semantics: [{ SemanticInfo: { PartOfSpeech: 'adj.', Semantic: 'glad' } }],
    },
  },
  { Flash: { ...position(box), Source: 'id://picture' } },
  {
    GeometryElement: {
      ...position(box),
      Geometries: [{ Geometry: { Type: 'Line', Points: [{ Point: '0,0' }, { Point: '400,0' }], StrokeThickness: 3 } }],
    },
  },
  hanziCardElement('明月', box),
  { MathFormula: { ...position(box), ...formula } },
  {
    MathFunction: {
      ...position(box),
      FuncViewerSaveInfo: {
        FuncMeshSaveInfo: { BasicSize: '400,200' },
        FunctionCollection: [{ NormalFuncSaveInfo: { FunctionString: 'y=x', FunctionType: 'Normal', ID: 'f1' } }],
        VisualBounds: '-10,-5,20,10',
      },
      MathExpressionCollection: [{ MathExpression: { ID: 'f1', MathText: 'y=x' } }],
    },
  },
  { NoBookExperiment: { ...position(box), ...addresses, Title: '单摆', Thumb: 'https://a.example/p.png' } },
  { OnlineActivity: { ...position(box), ActivityId: 'a1', ActivityName: '水果', ActivityVersion: '1' } },
  { PhysicalGraph: { ...position(box), ...addresses, ImageUri: 'id://picture', Thumbnail: 'id://picture' } },
  pictureElement(
    { id: 'picture', size: [40, 20], bytes: new Uint8Array(), extension: '.png' },
    { ...box, name: 'a.png' },
  ),
  pinyinCardElement('床前明月光', box),
  poemPageElement({
    id: 'sample',
    title: '静夜思',
    author: '李白',
    dynasty: '唐',
    kind: 'shi',
    lines: [['床前明月光', '明亮的月光洒在床前']],
    introduction: '',
    authorIntroduction: '',
  }),
  { QuestionCard: { ...position(box), QuestionSource: 'id://picture', AnswerSource: 'id://picture', ImageScale: 0.5 } },
  ruledPaperElement('Good morning!', box),
  shapeElement('Rectangle', 'M0 0L400 0L400 200L0 200Z', { ...box, text: '四分之一', animations: [fadeIn('show', 1)] }),
  tableElement({
    ...box,
    columnWidths: [200, 200],
    rowHeight: 100,
    cells: [
      ['东西', '还剩'],
      ['披萨', '四分之三'],
    ],
  }),
  { TeachingDrawingBoardCard: { ...position(box), ...addresses, Title: '画板', ThumbUri: 'https://a.example/p.png' } },
  textElement('四分之三', box),
  mindMapElement({ ...box, text: '分数', right: [['意义', ['平均分']]], left: [['写法']] }),
  { Video: { ...(videoElement({ ...box, file: 'film', name: '四分之一.webm' }).Video as StoredNode), Duration: 10 } },
  { VocabularyPage: { ...position(box), Word: 'happy', Semantics: [{ Semantic: richText('glad', {}) }] } },
  { WebPresentationCard2: { ...position(box), Title: 'App', DisplayMode: 'Window', LayoutSize: '300,240' } },
]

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

/** A slide with the stored element on it. */
async function open(stored: StoredNode, editMode: 'play' | 'edit') {
  stage = await pointerStage(editMode, [], Object.values(elementTypeRegistry))
  const { get } = stage
  registerSaveInfoParsers()
  const referenceManager = get(IReferenceManager)
  referenceManager.addReferences(structuredClone(resources))
  const options = { parseService: { saveInfo: get(ISaveInfoService), referenceManager } }
  const throughFile = (Elements: StoredNode[]) => {
    const { Slide } = toJsonx(toXml({ Slide: { Elements } })) as { Slide: { Elements: StoredNode[] } }
    return Slide.Elements
  }
  const write = (records: SaveRecord[]) => throughFile(ElementsSaveInfoParser.deparse(records, [], options).elements)

  const { elements } = ElementsSaveInfoParser.parse(throughFile([stored]), options)!
  const { id } = stage.kernel.addElement(elements[0])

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
  test(`${type} can be copied, deleted, brought back and played, and is saved as it was opened`, async () => {
    const sample = samples.find((each) => type in each)
    if (!sample) throw new Error(`The table has no sample of ${type} yet.`)
    const { get, id, saved, drawn } = await open(sample, 'edit')
    await expect.poll(drawn).toBe(1)
    expectNoError()
    expect(await renderSlideHtml(stage.kernel.slideIds[0])).not.toContain('orvu-element-error')
    // Views have completed what the sample lacks: sizes that follow from the content, addresses of recordings.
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

    const isLocked = get(IElementService).getIsLocked(id)
    recordStep(() => void get(ISlideService).deleteElements([id]))
    await expect.poll(drawn).toBe(isLocked ? 1 : 0)
    get(IHistoryService).undo()
    await expect.poll(drawn).toBe(1)
    expectNoError()
    expect(saved()).toEqual([file])
    stage.close()

    const played = await open(file, 'play')
    await expect.poll(played.drawn).toBe(1)
    expectNoError()
    expect(played.saved()).toEqual([file])
  })
