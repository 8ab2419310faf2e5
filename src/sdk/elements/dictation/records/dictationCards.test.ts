/*
 * Reads and writes dictation cards through the real save parsers and checks what comes out: the
 * stored form, the message to the tool page, defaults, places and titles. openFile() sets up a
 * kernel with two slides, the parsers and one audio reference. The tests that read cards pass
 * stored nodes to its read().
 */
import { expect, test } from 'vitest'
import { IModelService } from '../../../kernel/ids/IModelService'
import { IReferenceManager } from '../../../kernel/ids/IReferenceManager'
import { ISaveInfoService } from '../../../kernel/ids/ISaveInfoService'
import { IStageService } from '../../../kernel/ids/IStageService'
import { ElementsSaveInfoParser } from '../../../save-info/elements/ElementsSaveInfoParser'
import { registerSaveInfoParsers } from '../../../startup/registerSaveInfoParsers'
import { testKernel } from '../../../testing/testKernel'
import { ChineseDictationCardComponent, DictationCardComponent } from '../DictationComponent'
import type { DictationCardModel } from '../DictationCardModel'
import { buildSyncDictationMessage } from '../tool-page/dictationPageData'
import { dictationCardCreator } from './dictationCardCreator'
import type { DictationContent } from './dictationRecords'
import { buildDictationTitle } from './dictationTitle'

const common = {
  Id: 'e1',
  X: 100,
  Y: 50,
  Width: 434,
  Height: 72,
  Rotation: 0,
  RotateOrigin: '0.5,0.5',
  IsLocked: 'False',
  CanClone: 'False',
  HasMask: 'False',
  ShowRotateOrigin: 'False',
}
/**
 * The word parser has no field called Newer; the round trip expects it back in the file all the
 * same. Both audio links name r1, the reference that openFile() adds.
 */
const word = {
  Duration: 12_000_000,
  FemaleAudioUri: 'id://r1',
  FemaleDownloadAudioUrl: 'https://a.example/f',
  MaleAudioUri: 'id://r1',
  MaleDownloadAudioUrl: 'https://a.example/m',
  PhoneticSymbol: 'luò yè',
  UnitCode: 'u1',
  Word: '落叶',
  WordId: 'w1',
  WordInterpretation: '从树上落下来的叶子',
  Newer: 'a',
}
const card = {
  ...common,
  MaterialInfo: { Grade: '三年级', Stage: '小学', Version: '上册' },
  SettingInfo: { ReadingEffect: 'mixed', ReadingFrequency: 2, ReadingInterval: 5, ReadingMode: 'order' },
  Title: '秋天',
  Count: 1,
  UnitsInfos: [{ DictationUnit: { Title: '秋天', UnitCode: 'u1', WordsInfos: [{ DictationWord: word }] } }],
}

function openFile() {
  const { get } = testKernel({ slides: 2, components: [DictationCardComponent, ChineseDictationCardComponent] })
  registerSaveInfoParsers()
  const referenceManager = get(IReferenceManager)
  const resource = { url: 'https://files/h1', hash: 'h1', targetPath: 'Resources\\h1.mp3', size: 3 }
  referenceManager.addReferences([{ ...resource, referenceId: 'r1', counter: 1 }])
  const options = { parseService: { saveInfo: get(ISaveInfoService), referenceManager } }
  // Parses a shallow copy, so the top level of the node given by the test is not the object that
  // the parser works on.
  return { get, read: (node: object) => ElementsSaveInfoParser.parse([{ ...node }], options)!, options }
}

test('a card comes back after opening and saving as it was, and its words go to the tool page', () => {
  const { get, read, options } = openFile()
  const stored = { ChineseDictationCard: card }
  get(IModelService).createModelByData('m1', read(stored).elements[0])
  const model = get(IModelService).getModelSync<DictationCardModel>('m1', 'ChineseDictationCard')!
  // Compares with the complete stored node, so a lost, added or renamed field fails the test.
  expect(ElementsSaveInfoParser.deparse([model.data.toSaveInfo()], [], options).elements).toEqual([stored])
  expect(buildSyncDictationMessage(model)).toMatchObject({
    type: 'SyncDictation',
    payload: {
      language: 'chinese',
      setting: { mode: 'order', soundEffect: 'mixed', interval: 5, time: 2 },
      units: [{ words: [{ id: 'w1', word: '落叶', wordDesc: null, americanVideoMale: 'https://a.example/m' }] }],
    },
  })
})

// The missing Count becomes 2, the frequency "a" is no number and becomes 2 as well, and the
// missing interval becomes 10. The word of another kind and the broken unit are dropped:
// toMatchObject compares the length of arrays, and just one unit with one word is expected.
test('what a file lacks has a default, and a card without settings stays in the file unread', () => {
  const { read } = openFile()
  const { Duration: _, ...brief } = word
  const unit = { DictationUnit: { Title: 'a', WordsInfos: [{ DictationWord: brief }, { Other: {} }] } }
  const sparse = { ...common, MaterialInfo: '', SettingInfo: { ReadingFrequency: 'a' }, UnitsInfos: [unit, 'broken'] }
  expect(read({ DictationCard: sparse }).elements[0]).toMatchObject({
    count: 2,
    settingInfo: { readingFrequency: 2, readingInterval: 10 },
    unitsInfos: [{ wordsInfos: [{ duration: 20_000_000 }] }],
  })
  // Here the settings are missing altogether, unlike the empty MaterialInfo above, which is
  // accepted. The whole node then comes back among the unknown elements.
  const unread = { DictationCard: common }
  expect(read(unread)).toEqual({ elements: [], unknownElements: [unread] })
})

test('new cards stand below each other, and from the sixth on in a further column', async () => {
  const { get } = openFile()
  const place = async () => {
    // The cast leaves out the rest of the content, which has no influence on the place.
    const { x, y } = await dictationCardCreator({ title: [] as string[] } as DictationContent & { title: string[] })
    return [x, y]
  }
  const places = []
  // One after the other, because the place depends on how many cards came before. The fifth stands
  // at y = 4 * 72 + 5 * 50 = 538. The counts outlive a test, so a card created on this slide by an
  // earlier test would shift the expected places.
  for (let count = 0; count < 6; count++) places.push(await place())
  expect([places[0], places[1], places[4], places[5]]).toEqual([
    [100, 50],
    [100, 172],
    [100, 538],
    [200, 50],
  ])
  // Cards are counted for each slide, so the next slide begins at the first place again.
  get(IStageService).jumpSlide(1)
  expect(await place()).toEqual([100, 50])
})

// A single title keeps its dot and what follows. Among several, the teacher's own words are left
// out, and if nothing else remains the title is empty. The list is copied because the table is
// readonly and the function takes a mutable array.
for (const [titles, title] of [
  [['Unit 1. Hello'], 'Unit 1. Hello'],
  [['Unit 1. Hello', '自定义词语', 'Unit 2'], 'Unit 1/Unit 2'],
  [['自定义词语', '自定义词语'], ''],
] as const)
  test(`units ${titles.join(' and ')} give the title "${title}"`, () =>
    expect(buildDictationTitle([...titles])).toBe(title))
