import { afterEach, expect, test, vi } from 'vitest'
import { createCoursewareService } from '../../../../standins/courseware/coursewareService'
import { startStandIn, type RunningStandIn } from '../../../../standins/testing'
import { CoursewareComponentType, ICoursewareComponentService } from '../../kernel/ids/ICoursewareComponentService'
import { uriAdapter } from '../../model/uriAdapter'
import { testPage } from '../../testing/testCourseware'

let service: RunningStandIn
afterEach(() => {
  vi.unstubAllGlobals()
  return service.close()
})

async function openComponents() {
  service = await startStandIn(createCoursewareService({ withDemo: false }))
  return testPage({ service: service.url }).get(ICoursewareComponentService)
}

const slide = (id: string, ...elements: object[]) => ({ _type: 'Slide', id, width: 1280, height: 720, elements })

test('a poem that was stored as a component comes back, and can be replaced', async () => {
  const components = await openComponents()
  const source = await uriAdapter.createUriByFile(new File(['reading'], 'poem.mp3'))
  const picture = { _type: 'Picture', id: 'p', x: 1, y: 2, width: 3, height: 4, source }
  const poem = { componentName: '静夜思', componentType: CoursewareComponentType.ClassicalWork }
  const created = await components.create({ ...poem, slides: [slide('a', picture), slide('b')] })
  expect(created).toEqual({ isSuccess: true, uid: expect.stringMatching(/./) })

  const opened = await components.open(created.uid)
  expect(opened).toMatchObject({
    isSuccess: true,
    document: { name: '静夜思', type: 3, extraInfo: '""' },
    storageModel: { document: { name: '静夜思' }, slides: [{ id: 'a' }, { id: 'b' }] },
  })
  const [{ elements }] = opened.isSuccess ? opened.storageModel.slides : []
  expect(await (await fetch(elements[0].source.url)).text()).toBe('reading')

  const newer = await components.create({ ...poem, componentId: created.uid, slides: [slide('c')] })
  expect(newer.isSuccess).toBe(true)
  expect(await components.open(created.uid)).toMatchObject({ error: { category: 'FetchDetail', error_code: 4101 } })
})

for (const [endpoint, category] of [
  ['POST /orvu/api/v1/courseware/component/new', 'PostUpdate'],
  ['POST /files', 'UploadFiles'],
  ['POST /orvu/api/v1/courseware/component/finish', 'FinishUpload'],
])
  test(`a component that the service doesn’t take is answered as failed: ${category}`, async () => {
    const components = await openComponents()
    const refusal = { code: 4001, message: 'refused' }
    await service.set({ answers: { [endpoint]: Array.from({ length: 40 }, () => refusal) } })
    const component = { componentName: 'a', componentType: CoursewareComponentType.Shape, slides: [slide('a')] }
    expect(await components.create(component)).toMatchObject({ isSuccess: false, uid: '', error: { category } })
  })
