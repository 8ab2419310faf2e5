import { expect, test } from 'vitest'
import { makePackage, type PackageContent, type PartRecord } from '../../../../standins/courseware/makePackage'
import { changedFiles } from '../../../../standins/courseware/coursewareStore'
import { IReferenceManager } from '../../kernel/ids/IReferenceManager'
import { FileOptType, type CompoundDocument } from '../../kernel/ids/IStorageService'
import { describeFiles, testStorage } from '../../testing/testStorage'

const slide = (Id: string, ...pictures: string[]): PartRecord => ({
  Id,
  Elements: pictures.map((id) => ({ Picture: { Id: id, X: 1, Y: 2, Width: 3, Height: 4, Source: `id://${id}` } })),
})
const pictures = ['r1', 'r2', 'r3'].map((id, index) => ({ id, bytes: new Uint8Array([index]), extension: '.png' }))

const courseware = (content: Partial<PackageContent>) =>
  describeFiles(makePackage({ slides: [], resources: pictures, ...content }))

/** What the service answers when somebody else has saved a newer version. */
function pull(before: CompoundDocument, after: CompoundDocument): CompoundDocument {
  return { ...after, version: 2, files: changedFiles(before as never, after as never) as never }
}

async function openCourseware(content: Partial<PackageContent>) {
  const kernel = testStorage()
  const document = courseware(content)
  await kernel.storage.open(document)
  return { ...kernel, document }
}

test('a deleted slide goes alone, and the pictures of the others stay', async () => {
  const { storage, document } = await openCourseware({ slides: [slide('a', 'r1'), slide('b', 'r2'), slide('c', 'r3')] })
  const delta = await storage.update(pull(document, courseware({ slides: [slide('a', 'r1'), slide('c', 'r3')] })))
  expect(delta.slides).toMatchObject([{ operateType: FileOptType.Deleted, saveInfo: { id: 'b' } }])
  const { board, slides } = storage.currentStorageModel
  expect([board.slides, slides.map((record) => record?.id)]).toEqual([
    ['a', 'c'],
    ['a', 'c'],
  ])

  const saveInfo = { ...slides[0]!, slideName: 'edited' }
  const saved = await storage.save({
    newModel: { board, slides: [saveInfo, slides[1]] },
    diffModel: { slides: [{ index: 0, saveInfo, operateType: FileOptType.Modify }] },
  })
  expect(saved.files.filter(({ path }) => path.startsWith('Resources'))).toHaveLength(2)
})

test('changed, moved and new slides arrive in their places', async () => {
  const { storage, document } = await openCourseware({ slides: [slide('a'), slide('b')] })
  const newer = pull(document, courseware({ slides: [slide('new'), slide('a'), slide('b', 'r2')] }))
  for (const file of newer.files) file.path = file.path.replace('\\', '/')
  const delta = await storage.update(newer)
  const { slides } = storage.currentStorageModel
  expect(slides.map((record) => record?.id)).toEqual(['new', 'a', 'b'])
  expect(slides[2]!.elements[0].source.url).toMatch('blob:')
  expect(delta.slides.map(({ operateType, saveInfo }) => [saveInfo.id, operateType])).toEqual([
    ['new', FileOptType.Added],
    ['b', FileOptType.Modify],
  ])
  expect(storage.currentCourseware).toMatchObject({ version: 2, files: { length: document.files.length + 1 } })
})

test('a damaged slide of a newer version doesn’t keep the others away', async () => {
  const { storage, document } = await openCourseware({ slides: [slide('a'), slide('b')] })
  const newer = pull(document, courseware({ slides: [slide('a', 'r1'), slide('b', 'r2')] }))
  newer.files.find(({ path }) => path.endsWith('_0.xml'))!.url = 'data:text/xml,<Slide>'
  await storage.update(newer)
  const { slides } = storage.currentStorageModel
  expect(slides.map((record) => record?._isUnread ?? record?.elements.length)).toEqual([true, 1])
})

test('an update that can’t be read changes nothing', async () => {
  const { storage, document, get } = await openCourseware({ slides: [slide('a', 'r1')] })
  const newer = pull(document, courseware({ slides: [slide('a'), slide('b')], resources: [] }))
  newer.files.find(({ path }) => path.endsWith('_1.xml'))!.url = 'http://localhost:1/'
  const { currentCourseware, currentStorageModel } = storage
  await expect(storage.update(newer)).rejects.toMatchObject({ category: 'DownloadFile' })
  expect(storage.currentCourseware).toBe(currentCourseware)
  expect(storage.currentStorageModel).toBe(currentStorageModel)
  expect(currentStorageModel.board.slides).toEqual(['a'])
  expect(get(IReferenceManager).getReferenceById('r1')).toBeDefined()
})

test('a cached courseware gets the addresses that its files have now', async () => {
  const { storage, document } = await openCourseware({
    slides: [slide('a', 'r1', 'gone')],
    board: { StageElementsExtension: slide('', 'r2') },
  })
  const model = structuredClone(storage.currentStorageModel)
  const again = { ...document, files: document.files.map((file) => ({ ...file, url: `https://files/${file.hash}` })) }
  await storage.openByCache({ model }, again)
  const [known, gone] = model.slides[0]!.elements
  expect(known.source).toMatchObject({ _type: 'HttpUri', url: `https://files/${known.source.hash}` })
  expect(gone.source).toMatchObject({ _type: 'IdUri', id: 'gone' })
  expect(model.board.extensions![0].elements[0].source._type).toBe('HttpUri')

  await storage.openByCache({ model }, document)
  const { url } = document.files.find(({ hash }) => hash === known.source.hash)!
  expect(model.slides[0]!.elements[0].source).toMatchObject({ _type: 'BlobUri', url })
})

test('slides that a host hands over take the place of the old ones', async () => {
  const { storage } = await openCourseware({ slides: [slide('a'), slide('b')] })
  const { files } = courseware({ slides: [slide('x'), { ...slide('b'), SlideName: 'new' }] })
  const slideFiles = files.filter(({ path }) => path.endsWith('Slide_1.xml'))
  slideFiles[0].path = 'slides/slide_1.xml'
  const slides = await storage.replaceSlides({ slideFiles, referenceFiles: [] })
  expect(slides).toMatchObject([{ slideName: 'new' }])
  expect(storage.currentStorageModel.slides[1]).toBe(slides[0])
  const foreign = files.filter(({ path }) => path.endsWith('Slide_0.xml'))
  await expect(storage.replaceSlides({ slideFiles: foreign, referenceFiles: [] })).rejects.toThrow('找不到替换课件页')
})
