/*
 * Sends cards through the courseware parser in both directions and checks what is kept.
 * coursewareOf sets up a kernel with the parsers registered and returns three steps: open makes a
 * model of a stored card, show makes one of a record in the kernel's own form, and save turns a
 * model back into what is stored. The names of recordings are checked apart from that, without a
 * kernel.
 */
import { expect, test } from 'vitest'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISaveInfoService, type ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { ElementsSaveInfoParser } from '../../save-info/elements/ElementsSaveInfoParser'
import { registerSaveInfoParsers } from '../../startup/registerSaveInfoParsers'
import { testKernel } from '../../testing/testKernel'
import { HanziCardComponent } from './HanziCardComponent'
import type { HanziCardModel } from './HanziCardModel'
import { buildHanziPronounceList } from './lookup/readings'
import { hanziCardCreator } from './records/hanziCardCreator'
import { emptyHanziInfo } from './records/HanziInfo'
import { writtenTen } from './testing/writtenTen'

/** Cards as they go into a courseware and come out of it. It has one recording. */
function coursewareOf() {
  const { get } = testKernel({ components: [HanziCardComponent] })
  registerSaveInfoParsers()
  // Gives the same recording for whatever id is asked, so the Source in a stored card needs no
  // entry here.
  const referenceManager = { getReferenceById: () => ({ hash: 'sound', url: 'https://files/sound.mp3' }) }
  const options = { parseService: { saveInfo: get(ISaveInfoService), referenceManager } } as unknown as ParseOptions
  const models = get(IModelService)
  const show = (record: SaveRecord) => {
    // The model is created and fetched under the id of the record, so a record without one can't
    // be shown.
    models.createModelByData(record.id!, record)
    return models.getModelSync<HanziCardModel>(record.id!)!
  }
  return {
    show,
    open: (stored: object) => show(ElementsSaveInfoParser.parse([{ HanziCard: stored }], options)!.elements[0]),
    save: ({ data }: HanziCardModel) =>
      ElementsSaveInfoParser.deparse([data.toSaveInfo()], [], options).elements[0].HanziCard as SaveRecord,
  }
}

test('a card of one character, as older coursewares have them, gets a cell with its reading and recording', () => {
  const { open } = coursewareOf()
  const PronounceList = [{ Pronounce: { Name: 'lv4', Source: 'id://1' } }]
  // There is no HanziList here, so the single cell has to come from Character and Pinyin. In the
  // stored reading v stands for ü and the digit for the tone: lv4 becomes lǜ.
  const card = open({ Id: 'old', Height: 261, Character: '绿', Pinyin: 'lv4', PronounceList })
  expect(card.data.get('hanziList')).toEqual([
    {
      _type: 'HanziInfo',
      hanzi: '绿',
      pinyin: 'lǜ',
      pinyinList: ['lǜ'],
      pinyinAudioList: { lǜ: 'https://files/sound.mp3' },
    },
  ])
})

test('only what the teacher chose is stored of a character, and its card is as wide as its cells', () => {
  const { show, open, save } = coursewareOf()
  const card = show({
    ...hanziCardCreator({ x: 1, y: 2, width: 5, height: 130.5 }),
    hanziList: [writtenTen, emptyHanziInfo],
  })
  const saved = save(card)
  // The width of 5 is not kept. Two cells are 360 wide at a height of 261, and at 130.5, half of
  // that, they are 180.
  expect(saved).toMatchObject({ Character: '十', Pinyin: 'shí', Width: 180, Height: 130.5 })
  // toEqual fails on further fields with a value, so strokes or recordings that slipped into the
  // stored character would show up here.
  expect(saved.HanziList[0]).toEqual({
    HanziInfo: { Hanzi: '十', Pinyin: 'shí', PinyinList: [{ Item: 'shí' }], Radical: '十', StrokeCount: 2 },
  })
  // A wrong stored width is overruled in the same way, and the empty second cell survives the
  // round trip.
  const reopened = open({ ...saved, Id: 'new', Width: 7 })
  expect(reopened.data.get('width')).toBe(180)
  expect(reopened.data.get('hanziList').map(({ hanzi }) => hanzi)).toEqual(['十', ''])
})

test('recordings have the names under which coursewares share them', () => {
  expect(buildHanziPronounceList(['lǜ', 'shí'])).toMatchObject([
    { name: 'lv4', toneName: 'lǜ' },
    { name: 'shi2', toneName: 'shí' },
  ])
})
