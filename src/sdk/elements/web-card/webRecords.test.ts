/*
 * Sends stored elements through the parser, the model service and back out through the deparser,
 * then compares the result with what went in. `courseware` sets up a test kernel, registers
 * components and parsers, and returns `open` and `save`, which work on the same services and the
 * same file reference. One test is generated per element type for this round trip; the remaining
 * ones check how single values are read or created.
 */
import { expect, test } from 'vitest'
import { IModelService } from '../../kernel/ids/IModelService'
import { IReferenceManager } from '../../kernel/ids/IReferenceManager'
import { ISaveInfoService } from '../../kernel/ids/ISaveInfoService'
import type { BaseModel } from '../../model/BaseModel'
import { ElementsSaveInfoParser } from '../../save-info/elements/ElementsSaveInfoParser'
import { registerCoreComponents } from '../../startup/registerCoreComponents'
import { registerSaveInfoParsers } from '../../startup/registerSaveInfoParsers'
import { testKernel } from '../../testing/testKernel'
import { onlineActivityCreator } from '../online-activity/onlineActivityCreator'

/** Opens stored elements as models and saves them again. */
function courseware() {
  const kernel = testKernel()
  registerCoreComponents()
  registerSaveInfoParsers()
  const referenceManager = kernel.get(IReferenceManager)
  const resource = { url: 'https://files/h1', hash: 'h1', targetPath: 'Resources\\h1.png', extension: '.png', size: 3 }
  referenceManager.addReferences([{ ...resource, referenceId: 'r1', counter: 1 }])
  const options = { parseService: { saveInfo: kernel.get(ISaveInfoService), referenceManager } }
  const models = kernel.get(IModelService)
  return {
    open(type: string, node: object) {
      // The node is cloned, so nothing done to it while parsing can reach the fixture that the
      // test compares with afterwards.
      const [record] = ElementsSaveInfoParser.parse(
        [{ [type]: { Id: 'a', ...structuredClone(node) } }],
        options,
      )!.elements
      // Must be the `Id` given above, since the model is fetched by it on the next line.
      models.createModelByData('a', record)
      return models.getModelSync('a')!
    },
    save: ({ data }: BaseModel): any =>
      Object.values(ElementsSaveInfoParser.deparse([data.toSaveInfo()], [], options).elements[0])[0],
  }
}

const addresses = { DisplayUrl: 'https://a.example/show', EditUrl: 'https://a.example/edit' }
const presentation = {
  Title: 'App',
  IsTitleVisible: 'True',
  Thumbnail: 'id://r1',
  DisplayMode: 'Window',
  LayoutSize: '300,240',
  CloseButtonPosition: '1,2,3,4',
  ElementSource: { AppResourceId: 'x' },
  ZoomMode: 'Adaptive',
}

for (const [type, fields] of [
  ['Flash', { Source: 'id://r1', Loops: { Item: '3' } }],
  ['NoBookExperiment', { ...addresses, Title: '单摆', Thumb: 'https://a.example/p.png' }],
  ['OnlineActivity', { Key: 'k', ActivityId: 'a1', Name: 'forest', OfflineResource: [{ Page: 'id://r1' }] }],
  ['PhysicalGraph', { ...addresses, ImageUri: 'id://r1', Thumbnail: 'id://r1' }],
  ['TeachingDrawingBoardCard', { ...addresses, Title: '画板', ThumbUri: 'https://a.example/p.png' }],
  ['WebPresentationCard2', presentation],
  ['QuestionCard', { QuestionSource: 'id://r1', AnswerSource: 'id://r1', IsCollapsed: 'False', ImageScale: 0.5 }],
] as const)
  test(`${type} is saved as it was opened`, () => {
    const { open, save } = courseware()
    // `Future` stands for a field that the parsers don't know. It has to survive the round trip
    // too, nested value included, while additional fields in the saved record are ignored by
    // `toMatchObject`.
    const stored = { ...fields, Future: { Deep: 'b' } }
    expect(save(open(type, stored))).toMatchObject(stored)
  })

test('a resized card is laid out as before when it is opened again', () => {
  const { data } = courseware().open('TeachingDrawingBoardCard', { Width: 422, Height: 537.56 })
  // Half of the stored size: 422 / 2 = 211 and 537.56 / 2 = 268.78.
  expect(data.getSome(['originWidth', 'originHeight'])).toEqual({ originWidth: 211, originHeight: 268.78 })
})

test('settings of a web presentation that are not understood don’t count', () => {
  // `TRUE` counts whatever its case, but `Fullscreen` isn't the member `FullScreen` and gives
  // undefined. A missing height becomes 1, and missing margins become 0.
  const { data } = courseware().open('WebPresentationCard2', {
    IsTitleVisible: 'TRUE',
    DisplayMode: 'Fullscreen',
    LayoutSize: '800',
    CloseButtonPosition: '1,2',
  })
  expect(data.getSome(['isTitleVisible', 'isDetailsVisible', 'displayMode'])).toEqual({
    isTitleVisible: true,
    isDetailsVisible: false,
    displayMode: undefined,
  })
  expect(data.get('layoutSize')).toMatchObject({ width: 800, height: 1 })
  expect(data.get('closeButtonPosition')).toMatchObject({ left: 1, top: 2, right: 0, bottom: 0 })
})

test('a new online activity covers its slide under an id of its own', async () => {
  // The given id ends up as `activityId`, the theme name becomes the name, and the width of 5
  // gives way to the full 1280.
  const record = await onlineActivityCreator({ id: 'a1', name: '水果', themeName: 'forest', width: 5 })
  expect(record).toMatchObject({ activityId: 'a1', activityVersion: 1, width: 1280, height: 720, name: 'forest' })
  expect(record.id).not.toBe('a1')
})
