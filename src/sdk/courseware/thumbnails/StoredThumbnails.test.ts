/*
 * Runs StoredThumbnails against a local courseware service: one test uploads a picture and reads
 * it back, the other makes the service fail. Both begin with openCourseware, which starts the
 * service, uploads a package with one slide and points the kernel at it.
 */
import { afterEach, expect, test } from 'vitest'
import { createCoursewareService } from '../../../../standins/courseware/coursewareService'
import { makePackage } from '../../../../standins/courseware/makePackage'
import { startStandIn, type RunningStandIn } from '../../../../standins/testing'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { testKernel } from '../../testing/testKernel'
import { StoredThumbnails } from './StoredThumbnails'

let service: RunningStandIn
afterEach(() => service.close())

/**
 * Its hash serves as the state of the slide that the uploaded picture is filed under.
 */
const slide = makePackage({ slides: [{}] }).find(({ path }) => path.startsWith('Slides'))!

async function openCourseware() {
  // The service and the kernel below must share one signing key, because upload requests carry
  // signature headers.
  service = await startStandIn(createCoursewareService({ signingKey: 'secret7', withDemo: false }))
  const form = new FormData()
  for (const { path, bytes } of makePackage({ slides: [{}] })) form.append(path, new Blob([bytes as BlobPart]))
  await fetch(`${service.url}/control/courseware?cid=c1`, { method: 'POST', body: form })

  const { get } = testKernel({
    config: {
      dataProvider: { type: 'fetch', options: { vxpakId: 'c1', baseURL: service.url } },
      options: { coursewareSigningKey: 'secret7' },
    },
  })
  return new StoredThumbnails(get(IConfigService))
}

test('the first slide’s picture is kept at the courseware service, with the slide that it shows', async () => {
  const thumbnails = await openCourseware()
  // A fresh courseware has no pictures yet, so what is found later must come from the upload.
  expect(await thumbnails.fetch({ resolution: '1280_720' })).toEqual([])

  await thumbnails.upload(new Blob(['picture']), slide.hash, { forceUpload: true, extension: 'jpeg' })
  expect(thumbnails.isHomePageCurrent(slide.hash)).toBe(true)
  expect(thumbnails.isHomePageCurrent('another')).toBe(false)

  // Fetched anew because an upload renews only the record of the first page, while findUrl
  // searches the fetched list.
  await thumbnails.fetch({ resolution: '1280_720' })
  const url = thumbnails.findUrl(0, slide.hash)!
  expect(await (await fetch(url)).text()).toBe('picture')
  expect(thumbnails.findUrl(0, 'another')).toBeUndefined()
})

test('without a picture service the slides are drawn', async () => {
  const thumbnails = await openCourseware()
  // Set after openCourseware, which assigns the service. The failing answer must end in an empty
  // list, not in an error.
  await service.set({ answers: { 'GET /orvu/thumbnail/api/v1/courseware': { status: 500 } } })
  expect(await thumbnails.fetch({ resolution: '1280_720' })).toEqual([])
})
