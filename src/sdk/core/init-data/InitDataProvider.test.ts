/*
 * Runs the provider in a test kernel with doubles for stage and storage, and checks which records
 * and models stand under which ids after builds, late slides, updates and replacements. Stored ids
 * such as 'a' go in, but the stage ends up with generated model ids, so the tests read those from
 * stage.data.slides before they look up a slide. openCourseware has already built once when it
 * returns; what a test calls on the provider after that is a second step on a courseware that is
 * open.
 */
import { expect, test } from 'vitest'
import { Emitter } from '../../kernel/base/Emitter'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { IInitDataProvider } from '../../kernel/ids/IInitDataProvider'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { IModelService } from '../../kernel/ids/IModelService'
import { IStageService } from '../../kernel/ids/IStageService'
import { FileOptType, IStorageService, type StorageModel } from '../../kernel/ids/IStorageService'
import { testKernel } from '../../testing/testKernel'

const slideWith = (id: string, ...elements: SaveRecord[]): SaveRecord => ({ _type: 'Slide', id, elements })

/**
 * The board lists the ids in the order of the slides. A test that wants a slide to be unparsed
 * keeps this board and puts undefined in the slide's place.
 */
function coursewareOf(...slides: SaveRecord[]): StorageModel {
  return { board: { _type: 'Board', slides: slides.map(({ id }) => id!) }, slides }
}

/** Opens the courseware on a stage that only keeps what it is given. */
function openCourseware(currentStorageModel: StorageModel, slideId?: string) {
  const slideParsed = new Emitter<SaveRecord | undefined>()
  const stage = {
    data: {} as SaveRecord,
    // Merges instead of replacing, so a reset that brings no currSlideIndex leaves the one from
    // the first build as it was.
    reset: (data: SaveRecord) => void (stage.data = { ...stage.data, ...data }),
    getSlideIds: (): string[] => stage.data.slides ?? [],
    getCurrSlideIndex: () => stage.data.currSlideIndex,
    getCurrSlideId: () => stage.data.slides[stage.data.currSlideIndex],
    jumpSlide() {},
    updateSelectedPage() {},
  }
  const storage = {
    currentStorageModel,
    onSlideParsed: slideParsed.event,
    // Swaps the model at once, since the provider builds from currentStorageModel straight after
    // this call.
    openByModel: (model: StorageModel) => void (storage.currentStorageModel = model),
  }
  const { get } = testKernel({
    slides: 0,
    doubles: [
      [IStageService, stage],
      [IStorageService, storage],
    ],
    config: { dataProvider: { type: 'fetch', options: { slideId } } },
  })
  const provider = get(IInitDataProvider)
  provider.build()
  return { provider, stage, storage, slideParsed, initData: get(IInitDataService), models: get(IModelService) }
}

test('the stage starts on the wanted slide, and every element knows its slide', () => {
  const group = { _type: 'Group', id: 'g', elements: [{ _type: 'Group', id: 'inner', elements: [{ id: 'leaf' }] }] }
  const { stage, initData } = openCourseware(coursewareOf(slideWith('a'), slideWith('b', group)), 'b')
  expect(stage.data.currSlideIndex).toBe(1)
  const slideId = stage.data.slides[1]
  // Records lie under generated ids but keep their stored id inside, so the walk goes from the
  // slide through the first member each time: g, inner, leaf.
  let [record] = initData.get(slideId)!.elements.map((id: string) => initData.get(id))
  for (const id of ['g', 'inner', 'leaf']) {
    expect(record).toMatchObject({ id, slideId })
    record = initData.get(record.elements?.[0])
  }
})

test('a slide that is parsed later appears in its place, a slide of an earlier courseware nowhere', () => {
  const { board, slides } = coursewareOf(slideWith('a'), slideWith('b', { id: 'e' }))
  // The board still lists b, so b gets a model id and a place on the stage, only without a record.
  const { provider, stage, storage, slideParsed, initData } = openCourseware({ board, slides: [slides[0], undefined] })
  const [, earlierB] = stage.data.slides
  // The second build gives b another id. The slide fired below has to fill that one and leave the
  // id of the first build empty.
  storage.currentStorageModel = { board, slides: [slides[0], undefined] }
  provider.build()
  const [, b] = stage.data.slides
  expect(initData.get(b)).toBeUndefined()
  slideParsed.fire(slides[1])
  expect(initData.get(b)!.elements).toHaveLength(1)
  expect(initData.get(earlierB)).toBeUndefined()
})

test('an update keeps the slides that were never shown, and changes those it names', () => {
  const all = coursewareOf(...Array.from({ length: 10 }, (_, index) => slideWith(`s${index}`, { id: `e${index}` })))
  const { provider, stage, initData, models } = openCourseware(all)
  const before: string[] = stage.data.slides
  // From here on s0 has a model while s1 has none, so the update below goes through both ways: s0
  // is changed in its model, s1 gets a new record.
  const shown = models.getModelSync(before[0])!
  provider.updateByDelta({
    board: all.board,
    slides: [
      { operateType: FileOptType.Modify, saveInfo: { ...slideWith('s0'), slideName: 'Fractions' } },
      { operateType: FileOptType.Modify, saveInfo: slideWith('s1', { id: 'x' }, { id: 'y' }) },
    ],
  })
  // The delta names two slides of ten. The other eight keep their ids because they are on the
  // stage already.
  expect(stage.data.slides).toEqual(before)
  expect(models.getModelSync(before[0])).toBe(shown)
  // The new s0 comes without elements, so e0 has to go from the model as well.
  expect(shown.data.getSome(['slideName', 'elements'])).toEqual({ slideName: 'Fractions', elements: [] })
  expect(initData.get(before[1])!.elements).toHaveLength(2)
})

test('an element that was there before an update keeps its model', () => {
  const all = coursewareOf(slideWith('s', { _type: 'Shape', id: 'e', x: 1 }))
  const { provider, stage, models } = openCourseware(all)
  const slide = models.getModelSync(stage.data.slides[0])!
  // The model has to exist before the reset, because an element without one would be stored again
  // under a new id.
  const element = models.getModelSync(slide.data.get('elements')[0])!
  provider.reset(coursewareOf(slideWith('s', { _type: 'Shape', id: 'new' }, { _type: 'Shape', id: 'e', x: 5 })))
  expect(slide.data.get('elements')[1]).toBe(element.id)
  expect(element.data.get('x')).toBe(5)
})

test('replaced slides take the place of the old ones, shown or not', () => {
  const { provider, stage, initData } = openCourseware(coursewareOf(slideWith('a'), slideWith('b')))
  const [a, b] = stage.data.slides
  // b gets a new id in its old place. 'unknown' is not on the stage, so it is skipped and the list
  // stays at two.
  provider.resetSlides([slideWith('b', { id: 'e' }), slideWith('unknown')])
  expect(stage.data.slides).toEqual([a, expect.not.stringMatching(b)])
  expect(initData.get(stage.data.slides[1])!.elements).toHaveLength(1)
})

test('ink that a host hands over is there before its slide', async () => {
  const { provider, stage, initData } = openCourseware(coursewareOf(slideWith('a')))
  const ink = { _type: 'Sketchpad', slideId: 'b' }
  // No slide 'gone' is on the board, so the second sketchpad finds no model id and is left out.
  const data = { ...coursewareOf(slideWith('a'), slideWith('b')), sketchpads: [ink, { slideId: 'gone' }] }
  await provider.buildWithSaveInfoData({ type: 'model', data })
  // The key comes from the slide's model id, and toBe shows that the ink record is stored itself,
  // not as a copy.
  expect(initData.get(`${stage.data.slides[1]}-sketchpadId`)).toBe(ink)
})
