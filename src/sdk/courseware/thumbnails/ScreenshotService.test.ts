/*
 * Checks what the screenshot service hands to the host's capture functions, what it gives when
 * they are absent or fail, and how HTML and SVG texts are changed around a drawing.
 */
import { expect, test, vi } from 'vitest'
import { ICoursewareService } from '../../kernel/ids/ICoursewareService'
import { IScreenshotService } from '../../kernel/ids/IScreenshotService'
import type { InjectedFunctions } from '../../kernel/config/SdkConfig'
import { missingServices } from '../../testing/missingServices'
import { testKernel } from '../../testing/testKernel'
import { resizeSvgText, withoutSvgReferences } from './rasterizeHtml'

const records = { board: {}, slides: [], sketchpads: [] }

/**
 * Leaving out the argument builds a service whose host offers no capture function, which is the
 * first case of the test on absent pictures.
 */
function screenshots(injectFunctions?: InjectedFunctions) {
  const getCoursewareSaveInfo = vi.fn(() => records)
  const doubles = [...missingServices, [ICoursewareService, { getCoursewareSaveInfo }] as const]
  const service = testKernel({ doubles, config: { options: { injectFunctions } } }).get(IScreenshotService)
  return { service, getCoursewareSaveInfo }
}

test('the host takes pictures of the courseware as it looks before any animation', async () => {
  const getCoursewareScreenshot = vi.fn(async () => ['picture'])
  const { service, getCoursewareSaveInfo } = screenshots({ getCoursewareScreenshot })
  expect(await service.getCoursewareScreenshot({ needAnimation: true })).toEqual(['picture'])
  // The flag must reach the courseware service, as the state before or after animations is settled
  // in the save info and not in the capture call.
  expect(getCoursewareSaveInfo).toHaveBeenCalledWith({ needAnimation: true })
  expect(getCoursewareScreenshot).toHaveBeenCalledWith(
    expect.objectContaining({ saveInfoData: records, imageType: 'base64', quality: 100 }),
  )
})

test('a host that can’t take pictures gives none', async () => {
  const request = { htmlStringList: ['<div></div>'] }
  const { service } = screenshots()
  expect(await service.getCoursewareScreenshot()).toEqual([])
  expect(await service.getHtmlScreenshot(request)).toBeUndefined()

  // A rejected capture has to end in the same values as an absent one, so callers need a single
  // check.
  const fail = () => Promise.reject(new Error('no screen'))
  const { service: failing } = screenshots({ getCoursewareScreenshot: fail, getHtmlScreenshot: fail })
  expect(await failing.getCoursewareScreenshot()).toEqual([])
  expect(await failing.getHtmlScreenshot(request)).toBeUndefined()
})

test('references are cut from a line as a whole, and the picture’s numbers follow its size', () => {
  const use = '<use xlink:href="#a"></use>'
  const image = '<image xlink:href="b"></image>'
  // The text between the two references goes with them, while the enclosing tag and the next line
  // stay.
  expect(withoutSvgReferences(`<b>${use} between ${image}</b>\n<i></i>`)).toBe('<b></b>\n<i></i>')

  const drawing = {
    image: { width: 640, height: 360 },
    svg: '<svg width="640" height="360"><path d="M 640 36"/></svg>',
  }
  // Both sizes double: 640 becomes 1280 and 360 becomes 720, but 36 stays, since only the whole
  // number 360 may be replaced.
  const resized = '<svg width="1280" height="720"><path d="M 1280 36"/></svg>'
  expect(resizeSvgText(drawing, { width: 1280, height: 720 })).toBe(resized)
})
