import { useContext, useEffect, useState } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { Emitter } from '../../kernel/base/Emitter'
import { ContainerLoadedContext } from '../../kernel/container/containerContexts'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { ICoursewareService, type SyncResult } from '../../kernel/ids/ICoursewareService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IModelService } from '../../kernel/ids/IModelService'
import { IScreenshotService } from '../../kernel/ids/IScreenshotService'
import { IStorageService } from '../../kernel/ids/IStorageService'
import { IThumbnailsService, type ThumbnailChange } from '../../kernel/ids/IThumbnailsService'
import { blobToDataUrl } from '../../kernel/utils/pictures'
import { registerCoreComponents } from '../../startup/registerCoreComponents'
import { missingServices } from '../../testing/missingServices'
import { sampleElements, sampleShape } from '../../testing/sampleElements'
import { testKernel } from '../../testing/testKernel'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

/** Each slide has a red square in its top left corner. */
function openSlides(count: number) {
  const syncEnd = new Emitter<SyncResult>()
  const kernel = testKernel({
    slides: count,
    doubles: [
      ...missingServices,
      [ICoursewareService, { onSyncEnd: syncEnd.event }],
      [IStorageService, { getSlideHash: (index: number) => ({ hash: `hash-${index}` }) }],
    ],
  })
  registerCoreComponents()
  for (const descriptor of sampleElements) kernel.get(IComponentService).setComponent(descriptor.type, descriptor)
  const [element] = kernel.slideIds.map((id) => kernel.addElement({ color: 'rgb(255, 0, 0)' }, id))

  const thumbnails = kernel.get(IThumbnailsService)
  const changes: ThumbnailChange[] = []
  thumbnails.onChange((change) => changes.push(change))
  const edit = () => {
    kernel.get(IHistoryService).startRecord()
    element.data.set('x', element.data.get('x') + 10)
    kernel.get(IHistoryService).endRecord()
  }
  return { kernel, thumbnails, changes, edit, syncEnd }
}

async function colorsOf(picture: Blob | string, points: [x: number, y: number][]) {
  const image = new Image()
  // An SVG from a blob's address can't be read back.
  image.src = typeof picture === 'string' ? picture : await blobToDataUrl(picture)
  await image.decode()
  const context = new OffscreenCanvas(1280, 720).getContext('2d')!
  context.drawImage(image, 0, 0, 1280, 720)
  // Pictures with loss are a little off.
  return points.map(([x, y]) => [...context.getImageData(x, y, 1, 1).data].map((part) => Math.round(part / 16) * 16))
}
const red = [256, 0, 0, 256]
const white = [256, 256, 256, 256]

test('a slide is drawn once for all who ask, and again after an edit and its undoing', async () => {
  const { kernel, thumbnails, changes, edit } = openSlides(1)
  const { slideIds } = kernel
  const ask = () =>
    Promise.all([...thumbnails.getThumbnails(slideIds, 'html'), ...thumbnails.getThumbnails(slideIds, 'html')])
  const [html, same] = await ask()
  expect(same).toBe(html)
  expect(await ask()).toEqual([html, html])
  expect(changes).toMatchObject([{ elementId: 'slide-1', actionId: 'slide-1', changeFromInit: false }])

  // Elsewhere in the page the markup looks the same, because it has its styles with it.
  const strip = document.body.appendChild(document.createElement('div')).attachShadow({ mode: 'open' })
  strip.innerHTML = html as string
  expect(getComputedStyle(strip.querySelector('.orvu-slide-layer')!).position).toBe('absolute')
  strip.host.remove()

  edit()
  await expect.poll(() => changes.length).toBe(2)
  expect(changes[1].html).not.toBe(html)
  kernel.get(IHistoryService).undo()
  await expect.poll(() => changes.length).toBe(3)
  expect(changes[2].html).toBe(html)
  thumbnails.disableThumbnailUpdate()
  edit()
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(changes).toHaveLength(3)
})

test('an SVG background is in the picture although its server names another type', async () => {
  const { kernel, thumbnails } = openSlides(1)
  const bytes =
    '<svg xmlns="http://www.w3.org/2000/svg" width="16" height="9"><path d="M0 0h16v9H0" fill="#f00"/></svg>'
  // Thumbnails wait only some seconds for their parts, so no real server is asked: that might be busy.
  const url = URL.createObjectURL(new Blob([bytes], { type: 'image/png' }))
  const { fetch } = window
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    await new Promise((resolve) => setTimeout(resolve, 300))
    return fetch(...request)
  })
  const { data } = kernel.get(IModelService).getModelSync('slide-1')!
  data.set('background', { _type: 'ImageBrush', source: { _type: 'HttpUri', url } })
  const [picture] = thumbnails.getThumbnails(kernel.slideIds, 'base64')
  expect(await colorsOf((await picture) as string, [[1000, 600]])).toEqual([red])
})

test('a slide of which a part is slow to load is shown without it, and then whole', async () => {
  const { kernel, thumbnails, changes } = openSlides(1)
  let arrive = () => {}
  const SlowView = ({ model }: { model: { id: string } }) => {
    const { getLoaded } = useContext(ContainerLoadedContext)
    const [report] = useState(getLoaded)
    const [isThere, setThere] = useState(false)
    useEffect(() => void (arrive = () => setThere(true)), [])
    useEffect(() => void (isThere && report(model.id)), [isThere, report, model])
    return <p>{isThere && 'x²'}</p>
  }
  kernel.get(IComponentService).setComponent('Shape', { ...sampleShape, pureRenderer: SlowView })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const [picture] = thumbnails.getThumbnails(kernel.slideIds, 'html', { isImmediately: true })
  let first: unknown
  void Promise.resolve(picture).then((html) => (first = html))
  // A busy page begins to wait late.
  while (!first) await vi.advanceTimersByTimeAsync(1000)
  expect(first).not.toContain('x²')
  vi.useRealTimers()
  arrive()
  await expect.poll(() => changes.map(({ html }) => html?.includes('x²'))).toEqual([false, true])
})

for (const [output, options] of [
  ['base64', {}],
  ['blob', {}],
  ['blob', { type: 'png' }],
] as const)
  test(`a picture shows the slide: ${output} ${JSON.stringify(options)}`, async () => {
    const { kernel, thumbnails } = openSlides(1)
    const [picture] = await Promise.all(thumbnails.getThumbnails(kernel.slideIds, output, options))
    const corners: [number, number][] = [
      [50, 50],
      [600, 500],
    ]
    expect(await colorsOf(picture as Blob, corners)).toEqual([red, white])
    expect(document.getElementById('screenshot-wrapper')).toBeNull()
  })

test('markup looks in a picture as it does on the page, where it finds its variables', async () => {
  const { kernel } = openSlides(1)
  document.body.style.setProperty('--shade', 'rgb(255, 0, 0)')
  const html = '<style>div{width:1280px;height:720px;background:var(--shade)}</style><div></div>'
  const picture = await kernel.get(IScreenshotService).getBlobByRasterizeHTML(html, { type: 'png' })
  document.body.style.removeProperty('--shade')
  expect(await colorsOf(picture!, [[600, 500]])).toEqual([red])
})

test('a slide on the page can be turned into a picture file', async () => {
  const { kernel } = openSlides(1)
  const node = document.createElement('div')
  node.style.cssText = 'width:1280px;height:720px'
  const cleanUp = vi.fn()
  const take = () => kernel.get(IScreenshotService).getScreenshotOfNode(node, 'blob', {}, cleanUp)
  await expect(take()).rejects.toThrow('no element')
  expect(cleanUp).toHaveBeenCalledOnce()

  node.innerHTML = '<div style="width:100%;height:100%;background:rgb(255, 0, 0)"></div>'
  document.body.append(node)
  expect(await colorsOf((await take())!, [[600, 500]])).toEqual([red])
  node.remove()
})

test('stored pictures of unchanged slides are taken over, the others are drawn', async () => {
  const { kernel, thumbnails, changes } = openSlides(3)
  const stored = [
    { pageIndex: 0, slideHash: 'hash-0', downloadUrl: 'https://files/0' },
    { pageIndex: 1, slideHash: 'an older one', downloadUrl: 'https://files/1' },
  ]
  const request = vi.fn(async (_url: string) => Response.json({ code: 0, data: stored }))
  vi.stubGlobal('fetch', request)
  await thumbnails.fetchThumbnails({ resolution: '1280_720' })
  expect(request.mock.calls[0][0]).toMatch('/orvu/thumbnail/api/v1/courseware?resolution=1280_720')

  const callback = vi.fn()
  await thumbnails.initThumbnails({ slideIds: kernel.slideIds, firstPageSize: 2, callback })
  expect(changes.map(({ elementId }) => elementId)).toEqual(['slide-2', 'slide-3'])
  expect(callback).toHaveBeenCalledTimes(3)
  expect(callback).toHaveBeenCalledWith(expect.objectContaining({ slideId: 'slide-1', url: 'https://files/0' }))
  await thumbnails.initThumbnails({ slideIds: [], firstPageSize: 0 })
})
