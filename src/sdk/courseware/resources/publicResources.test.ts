import { afterEach, expect, test, vi } from 'vitest'
import { createCoursewareService } from '../../../../standins/courseware/coursewareService'
import { startStandIn } from '../../../../standins/testing'
import { IPublicResourceService } from '../../kernel/ids/IPublicResourceService'
import { IReferenceManager } from '../../kernel/ids/IReferenceManager'
import { testPage } from '../../testing/testCourseware'
import { interactionResourceApi } from './interactionResourceApi'

afterEach(() => vi.unstubAllGlobals())

test('shared material is known to everybody once its file was pushed', async () => {
  const service = await startStandIn(createCoursewareService({ withDemo: false }))
  const newPage = () => {
    const { get } = testPage({ service: service.url })
    return { resources: get(IPublicResourceService), references: get(IReferenceManager) }
  }
  const { resources, references } = newPage()
  expect(await resources.getResources(['word', 'other', ''])).toEqual([])
  resources.recordResources([
    { businessKey: 'word', fileHash: 'h1' },
    { businessKey: 'other', fileHash: 'not pushed' },
    { businessKey: 'never asked for', fileHash: 'h1' },
  ])
  const file = { hash: 'h1', url: 'https://files/h1', name: 'key', size: 3, extension: '.mp3' }
  references.load([{ ...file, counter: 0, referenceId: 'r1', targetPath: 'Resources\\h1.mp3' }])
  await resources.saveResourcesByReference()
  const saves = await service.log('POST /orvu/teaching/interaction/api/vx-web/common/res/v1/save-or-update')
  const fileInfo = { fileHash: 'h1', fileKey: 'key', fileSize: 3, extname: '.mp3' }
  expect(saves.map(({ body }) => body)).toEqual([[{ businessKey: 'word', fileInfo }]])

  const [found] = await newPage().resources.getResources(['word'])
  expect(interactionResourceApi.resourceToHttpUri(found)).toMatchObject({
    _type: 'HttpUri',
    hash: 'h1',
    name: 'key',
    _extraInfo: { extension: '.mp3', size: 3 },
  })
  await service.close()
})
