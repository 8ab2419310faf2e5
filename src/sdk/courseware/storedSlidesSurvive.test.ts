import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { createCoursewareService } from '../../../standins/courseware/coursewareService'
import { makePackage, type PartRecord } from '../../../standins/courseware/makePackage'
import { startStandIn, type RunningStandIn } from '../../../standins/testing'
import { recordStep } from '../editing/history/recordStep'
import { IHistoryService } from '../kernel/ids/IHistoryService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IStageService } from '../kernel/ids/IStageService'
import { toJsonx } from '../package/xml/toJsonx'
import { testPage } from '../testing/testCourseware'
import { describeFiles } from '../testing/testStorage'

let service: RunningStandIn
beforeAll(async () => {
  service = await startStandIn(createCoursewareService({ withDemo: false }))
})
afterAll(() => service.close())
afterEach(() => vi.unstubAllGlobals())

const resources = [{ id: 'r1', bytes: new Uint8Array([1]), extension: '.png' }]
const box = { X: 1, Y: 2, Width: 3, Height: 4 }
const plain = (Id: string): PartRecord => ({ Shape: { Id, ...box } })
type Files = Map<string, string | Uint8Array>

async function publish(cid: string, slides: PartRecord[], change: (files: Files) => void = () => {}) {
  const files: Files = new Map(makePackage({ slides, resources }).map(({ path, bytes }) => [path, bytes]))
  change(files)
  const form = new FormData()
  for (const [path, bytes] of files) form.append(path, new Blob([bytes as BlobPart]))
  await fetch(`${service.url}/control/courseware?cid=${cid}`, { method: 'POST', body: form })
}

async function storedFiles(cid: string): Promise<Map<string, string>> {
  const reply = await fetch(`${service.url}/orvu/open/api/v1/courseware/0/detail?cid=${cid}`)
  const { files } = ((await reply.json()) as { data: { files: { path: string; url: string }[] } }).data
  return new Map(
    await Promise.all(files.map(async ({ path, url }) => [path, await (await fetch(url)).text()] as const)),
  )
}

const slideIn = (files: Map<string, string>, index = 0) =>
  (toJsonx(files.get(`Slides\\Slide_${index}.xml`)!) as { Slide: Record<string, unknown> }).Slide

/** Opens the courseware, changes the transition of a slide and saves. */
async function editElsewhere(cid: string, index = 0) {
  const { open, sync, slideAt, get } = testPage({ service: service.url })
  expect(await open({ vxpakId: cid })).toEqual({ isSuccess: true })
  recordStep(() => slideAt(index).data.set('transitionKey', 'Fade'))
  const result = await sync()
  return { result, slideCount: get(IStageService).getSlideIds().length }
}

const pattern = { PatternFillBrush: { Source: 'id://r1' } }
const slides: [what: string, slide: PartRecord][] = [
  ['an unknown fill with a picture of its own', { Elements: [{ Shape: { Id: 'a', ...box, Background: pattern } }] }],
  ['a background without its picture', { Background: { ImageBrush: { Opacity: '1' } } }],
  ['a note that is only a text', { SlideNote: '备注' }],
  ['a theme that is only a number', { ThemeForSlide: '2' }],
  ['an element that can’t be read, between others', { Elements: [plain('a'), { Picture: 'torn' }, plain('b')] }],
  ['an element without an id', { Elements: [{ Shape: { ...box, Newer: '1' } }] }],
  ['an unknown effect of a newer kind', { Elements: [{ Shape: { Id: 'a', ...box, Effects: [{ Sparkle: '3' }] } }] }],
  ['an unknown item in the order of the animations', { AnimationOrders: [{ Item: 'a1' }, { Newer: { Id: 'a2' } }] }],
  ['a film from the web', { Elements: [{ Picture: { Id: 'v', ...box, Source: 'https://films.example/a.mp4' } }] }],
  ['a field that is stored twice', { Elements: [{ Shape: { Id: 'a', ...box, Color: ['red', 'blue'] } }] }],
  ['numbers in another spelling', { Elements: [{ Shape: { Id: 'a', X: '1.50', Y: '', Width: '-3', Height: '04' } }] }],
]

for (const [number, [what, slide]] of slides.entries())
  test(`an edit elsewhere on the slide leaves what was stored: ${what}`, async () => {
    const cid = `stored-${number}`
    await publish(cid, [slide])
    const before = await storedFiles(cid)
    expect((await editElsewhere(cid)).result).toMatchObject({ isSuccess: true })
    const after = await storedFiles(cid)
    expect(slideIn(after)).toEqual({ ...slideIn(before), TransitionKey: 'Fade' })
    const isPictureNeeded = before.get('Slides\\Slide_0.xml')!.includes('id://r1')
    expect([...after.keys()].some((path) => path.endsWith('.png'))).toBe(isPictureNeeded)
  })

const secondSlide = 'Slides\\Slide_1.xml'
for (const [what, change] of [
  ['missing', (files) => files.delete(secondSlide)],
  ['cut in half', (files) => files.set(secondSlide, '<Slide><Id>b</Id><Elements>')],
] as [string, (files: Files) => void][])
  test(`a slide whose file is ${what} doesn’t keep the others from being opened and saved`, async () => {
    const cid = `without-${what}`
    await publish(cid, [{ Id: 'a' }, { Id: 'b' }, { Id: 'c' }], change)
    const before = await storedFiles(cid)
    const { result, slideCount } = await editElsewhere(cid, 2)
    expect(result).toMatchObject({ isSuccess: true })
    expect(slideCount).toBe(3)
    const after = await storedFiles(cid)
    expect(slideIn(after, 2)).toMatchObject({ Id: 'c', TransitionKey: 'Fade' })
    expect(after.get(secondSlide)).toBe(before.get(secondSlide))
    expect([...after.keys()].some((path) => path.endsWith('.png'))).toBe(true)
  })

const pictureOf = (source: string) =>
  `<Slide><Id>a</Id><Elements><Widget><Id>w</Id>${source}</Widget></Elements></Slide>`
for (const [what, source] of [
  ['an attribute', '<Film source="id://r1"/>'],
  ['a longer text', '<Data>{"films":["id://r1"]}</Data>'],
  ['a marked section', '<Film><![CDATA[id://r1]]></Film>'],
])
  test(`a picture stays whose link stands in ${what}`, async () => {
    const cid = `link in ${what}`
    await publish(cid, [{ Id: 'a' }], (files) => files.set('Slides\\Slide_0.xml', pictureOf(source)))
    await editElsewhere(cid)
    expect([...(await storedFiles(cid)).keys()].some((path) => path.endsWith('.png'))).toBe(true)
  })

for (const path of ['Document.xml', 'Board.xml', 'Reference.xml'])
  test(`slides open, are saved and keep their pictures when ${path} is damaged`, async () => {
    const cid = `damaged ${path}`
    const picture = { Picture: { Id: 'p', ...box, Source: 'id://r1' } }
    await publish(cid, [{ Id: 'a', Elements: [picture] }, { Id: 'b' }], (files) => files.set(path, '<Torn><Na'))
    const { result, slideCount } = await editElsewhere(cid, 1)
    expect(result).toMatchObject({ isSuccess: true })
    expect(slideCount).toBe(2)
    const after = await storedFiles(cid)
    expect(slideIn(after, 1)).toMatchObject({ Id: 'b', TransitionKey: 'Fade' })
    expect([...after.keys()].some((file) => file.endsWith('.png'))).toBe(true)
  })

test('what other programs add to a courseware stays: files, attributes and namespaces', async () => {
  const slide = '<Slide xmlns:v="urn:v" rank="1 &amp; 2"><Id>a</Id><v:Mark on="x">1</v:Mark><Width>1280</Width></Slide>'
  await publish('additions', [{ Id: 'a' }], (files) => {
    files.set('Slides\\Slide_0.xml', slide)
    files.set('Comments.xml', '<Comments/>')
    files.set('Fonts\\song.ttf', 'font')
  })
  await editElsewhere('additions')
  const after = await storedFiles('additions')
  expect(Object.fromEntries(after)).toMatchObject({ 'Comments.xml': '<Comments/>', 'Fonts\\song.ttf': 'font' })
  const written = after.get('Slides\\Slide_0.xml')!.replace(/\s*\r\n\s*/g, '')
  expect(written).toContain(slide.replace('</Slide>', ''))
})

test('a picture without bytes is left out of the save, and the rest arrives', async () => {
  await publish('lost-bytes', [{ Id: 'a' }])
  const { open, sync, slideAt } = testPage({ service: service.url })
  await open({ vxpakId: 'lost-bytes' })
  const source = {
    _type: 'BlobUri',
    url: 'blob:gone',
    hash: 'f'.repeat(32),
    _extraInfo: { size: 1, extension: '.png' },
  }
  recordStep(() => {
    slideAt(0).data.set('background', { _type: 'ImageBrush', source })
    slideAt(0).data.set('transitionKey', 'Fade')
  })
  expect(await sync()).toMatchObject({ isSuccess: true, unsendableFiles: 1 })
  expect(slideIn(await storedFiles('lost-bytes'))).toMatchObject({ TransitionKey: 'Fade' })
})

test('a slide that a host hands over is saved, with its own picture', async () => {
  await publish('replaced', [{ Id: 'a' }])
  const { open, sync, courseware } = testPage({ service: service.url })
  await open({ vxpakId: 'replaced' })
  const picture = { Picture: { Id: 'p', ...box, Source: 'id://r1' } }
  const others = [{ id: 'r1', bytes: new Uint8Array([9]), extension: '.png' }]
  const { files } = describeFiles(makePackage({ slides: [{ Id: 'a', Elements: [picture] }], resources: others }))
  const { path, ...file } = files.find(({ path: each }) => each.endsWith('.png'))!
  const referenceFiles = [{ ...file, url: file.url!, targetPath: path, referenceId: 'r1', counter: 0 }]
  const slideFiles = files.filter(({ path: each }) => each.startsWith('Slides'))
  await courseware.replaceCoursewareSlides({ slideFiles, referenceFiles })
  expect(await sync()).toMatchObject({ isSuccess: true, isLocalChanged: true })
  const after = await storedFiles('replaced')
  expect(slideIn(after).Elements).toMatchObject([{ Picture: { Source: `id://${file.hash}` } }])
  expect(after.has(path)).toBe(true)
})

test('a save that was asked for takes its edits along when another courseware opens at once', async () => {
  await publish('left', [{ Id: 'a' }])
  await publish('next', [{ Id: 'b' }])
  const { open, sync, slideAt, courseware } = testPage({ service: service.url })
  await open({ vxpakId: 'left' })
  recordStep(() => slideAt(0).data.set('transitionKey', 'Fade'))
  const saved = sync()
  courseware.clear()
  await open({ vxpakId: 'next' })
  expect(await saved).toMatchObject({ isSuccess: true, isLocalChanged: true })
  expect(slideIn(await storedFiles('left'))).toMatchObject({ TransitionKey: 'Fade' })
})

test('a slide that can’t be read has its file again when what was put onto it is undone', async () => {
  const torn = '<Slide><Na'
  await publish('torn', [{ Id: 'a' }, { Id: 'b' }], (files) => files.set('Slides\\Slide_1.xml', torn))
  const { open, sync, get } = testPage({ service: service.url })
  await open({ vxpakId: 'torn' })
  const slideId = get(IStageService).getSlideIds()[1]
  recordStep(() => void get(ISlideService).addElements([{ _type: 'Shape', id: 'new', width: 1, height: 1 }], slideId))
  await sync()
  expect((await storedFiles('torn')).get('Slides\\Slide_1.xml')).toContain('<Shape>')
  get(IHistoryService).undo()
  await sync()
  expect((await storedFiles('torn')).get('Slides\\Slide_1.xml')).toBe(torn)
})
