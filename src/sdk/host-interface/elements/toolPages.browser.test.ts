/*
 * Plays the web pages on which users pick content. A facade opens its page in a frame, and the
 * test dispatches the message that the page would post, in one of two forms: an object keyed by
 * the message's name, or a JSON text with `name` and `params`. What was picked must then come onto
 * the slide. The last test adds and changes dictations without a page.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { DictationCardModel } from '../../elements/dictation/DictationCardModel'
import { IPublicResourceService } from '../../kernel/ids/IPublicResourceService'
import { IStageService } from '../../kernel/ids/IStageService'
import { hostStage } from './testing/hostStage'

let stage: Awaited<ReturnType<typeof hostStage>>
afterEach(() => stage.close())

const frameOf = (wrapperId: string) => document.querySelector<HTMLIFrameElement>(`#${wrapperId}-iframe`)

/** As if the page in the frame had posted it. */
const post = (frame: HTMLIFrameElement, data: unknown) =>
  window.dispatchEvent(new MessageEvent('message', { data, origin: location.origin, source: frame.contentWindow }))

const picture = document.createElement('canvas').toDataURL()
/**
 * Some messages carry their data as JSON inside this JSON: the caller then passes a parameter that
 * is already text, and it is encoded a second time.
 */
const toText = (name: string, ...params: unknown[]) => JSON.stringify({ name, params })

const reading = 'data:audio/mp3,a'
const word = { id: 'a', word: 'a', unitCode: 'u', americanVideoFemale: reading, americanVideoMale: reading }
const dictation = {
  language: 'english',
  count: 1,
  setting: { soundEffect: 'male' as const, time: 1, interval: 5, mode: 'order' },
  user: { gradeName: '', stageName: '', versionName: '' },
  units: [{ title: 'Unit 1', unitCode: 'u', words: [word] }],
}

/**
 * The spy must be in place before a facade looks for shared files. A test can still give it
 * another answer later.
 */
async function openHost() {
  stage = await hostStage()
  // No file is shared yet.
  vi.spyOn(stage.get(IPublicResourceService), 'getResources').mockResolvedValue([])
  return stage.facades
}

// `as const` keeps each `member` a literal, without which `facades[member]` would have no type.
for (const { member, wrapperId, message, type } of [
  {
    member: 'Experiment',
    wrapperId: 'orvu_experiment_id',
    message: { InsertExperiment: { thumbnail: picture } },
    type: 'NoBookExperiment',
  },
  {
    member: 'DrawingBoard',
    wrapperId: 'orvu_drawing_board_id',
    message: { InsertTeachingDrawingBoard: { thumbUrl: picture } },
    type: 'TeachingDrawingBoardCard',
  },
  {
    member: 'Video',
    wrapperId: 'orvu_video_id',
    message: toText('InsertElementByJson', 'Text', JSON.stringify({ text: 'a', width: 100 })),
    type: 'Text',
  },
  {
    member: 'PhysicalGraph',
    wrapperId: 'orvu_physicalGraph_id',
    message: toText('InsertPhysicalGraphElement', JSON.stringify({ thumbUrl: picture })),
    type: 'PhysicalGraph',
  },
  {
    member: 'Dictation',
    wrapperId: 'orvu_dictation_id',
    message: toText('InsertDictations', JSON.stringify(dictation)),
    type: 'DictationCard',
  },
  {
    member: 'QuestionBank',
    wrapperId: 'orvu_questionBank_id',
    message: toText('InsertQuestionsAsync', {
      questions: [{ question: picture, answer: picture, questionTypeName: '', captureProportion: 1 }],
    }),
    type: 'QuestionCard',
  },
] as const)
  test(`what the user picks on the page of ${member} comes onto the slide in one step`, async () => {
    const facades = await openHost()
    facades[member].open()
    const frame = frameOf(wrapperId)!
    // `src` of a frame reads as an absolute address, so the one told to hosts is resolved against
    // the page first.
    expect(frame.src).toBe(new URL(facades[member].getVelloraxUrl().velloraxUrl, location.href).href)
    // A message of an unknown name must neither add anything nor close the page, or the next one
    // would come too late.
    post(frame, toText('Other', '{}'))
    post(frame, message)
    await expect.poll(() => frameOf(wrapperId)).toBeNull()
    await expect.poll(stage.types).toEqual([type])
    stage.undo()
    expect(stage.types()).toEqual([])
  })

test('a video comes onto the slide on which its page was opened, and is downloaded once for all coursewares', async () => {
  const { Video } = await openHost()
  const { get, slideIds } = { ...stage, ...stage.kernel }
  const resources = get(IPublicResourceService)
  // The key joins the video's name and the base name of its address: of `water.v1.mp4` only
  // `water` counts, and the dot in the folder `b.c` plays no part.
  const known = { businessKey: '水_water', url: 'https://files.example/w', fileHash: 'h', fileKey: 'k' }
  vi.mocked(resources.getResources).mockResolvedValue([known as never])
  Video.open({ x: 10 })
  // Another slide becomes the current one while the page is open. The video must still go to the
  // first.
  await get(IStageService).addSlideAndGoto()
  post(frameOf('orvu_video_id')!, { InsertVideo: { name: '水', url: 'HTTPS://a.example/b.c/water.v1.mp4' } })
  await expect.poll(() => stage.types(slideIds[0])).toEqual(['Video'])
  expect(resources.getResources).toHaveBeenCalledWith(['水_water'])
  // `models` reads the current slide only, so the stage has to go back first.
  get(IStageService).jumpSlide(0)
  const [{ data }] = stage.models()
  // `x` comes from the call of `open`, while `y` and `width` are filled in. The hash `h` shows
  // that the known file was linked to, not downloaded again.
  expect(data.getData()).toMatchObject({ x: 10, y: 0, width: 617, mediaName: '水', source: { hash: 'h' } })
})

test('a host adds dictations without their page, and changes how they are read', async () => {
  const { Dictation } = await openHost()
  // The language decides the type of the card.
  await Dictation.add([dictation, { ...dictation, language: 'chinese' }])
  expect(stage.types()).toEqual(['DictationCard', 'ChineseDictationCard'])
  const [{ id, data }] = stage.models<DictationCardModel>()
  // Changes the one setting named by `key`; the others, such as the frequency of 1, must stay.
  Dictation.changeDictationSettingInfo({ elemId: id, key: 'readingInterval', property: 8 })
  expect(data.get('settingInfo')).toMatchObject({ readingFrequency: 1, readingInterval: 8 })
})
