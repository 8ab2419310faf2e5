import { afterEach, expect, test } from 'vitest'
import type { CompoundDocument, CoursewareFile } from '@sdk/kernel/ids/IStorageService'
import { describeFiles } from '@sdk/testing/testStorage'
import { makePackage } from '../../../standins/courseware/makePackage'
import { placePictures } from './insertPictures'

const frame = document.createElement('iframe')
const heard: { type: string; data?: any }[] = []
const hear = ({ source, data }: MessageEvent) => source === frame.contentWindow && heard.push(data)
const told = (type: string) => heard.findLast((message) => message.type === type)?.data
afterEach(() => {
  window.removeEventListener('message', hear)
  frame.remove()
  heard.length = 0
})

async function openView(view: string) {
  frame.src = `/src/player/index.html?view=${view}`
  frame.style.cssText = 'position: fixed; inset: 0; width: 100%; height: 100%'
  window.addEventListener('message', hear)
  document.body.append(frame)
  await new Promise((resolve) => frame.addEventListener('load', resolve, { once: true }))
  return frame.contentWindow as Window & typeof globalThis
}

function picture(width: number, height: number) {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  canvas.getContext('2d')!.fillRect(0, 0, width, height)
  return canvas.toDataURL()
}

test('pictures are seen beside each other, one alone, and what can be shown goes into a courseware', async () => {
  const page = await openView('pictures')
  const sources = [picture(300, 100), 'data:image/png;base64,AAAA', picture(100, 300)]
  page.postMessage({ type: 'pictures', data: sources }, location.origin)
  const cells = () => page.document.querySelectorAll<HTMLElement>('.orvu-picture-cell-content')
  const press = (title: string) =>
    [...page.document.querySelectorAll('button')].find(({ textContent }) => textContent === title)!.click()
  // The page loads hundreds of modules here, where it isn't built.
  await expect.poll(() => cells().length).toBe(3)
  expect(cells()[1].querySelector('.orvu-picture-cell-slide')).not.toBe(null)

  cells()[2].click()
  await expect.poll(() => told('onPictureChange')).toBe(2)
  press('返回')
  await expect.poll(() => heard.at(-1)).toEqual({ type: 'onPictureChange', data: undefined })
  press('插入Vx')
  await expect
    .poll(() => told('insertVx')?.map((one: { source: string }) => one.source))
    .toEqual([sources[0], sources[2]])
})

/** Addresses of uploaded files, by hash. */
const kept = new Map<string, string>()

function keep(form: FormData) {
  const hash = String(form.get('x:md5'))
  kept.set(hash, URL.createObjectURL(form.get('file') as File))
  return Response.json({ error_code: 0, data: { fileKey: hash, downloadUrl: kept.get(hash) } })
}

/** Inserts a picture into a courseware of one slide, or what became of it, and gives what was sent to save it. */
async function insertInto(
  cid: string,
  answerUpload: (form: FormData) => Response,
  {
    width = 300,
    data = describeFiles(makePackage({ slides: [{ SlideName: 'one' }] }), cid),
    losesFinish = false,
    losesCopy = false,
  } = {},
) {
  const pictures = [{ source: picture(width, 100), width, height: 100, rotation: -90, x: 0, y: 0 }]
  heard.length = 0
  const page = await openView('insertion')
  // As when the page ends before it is written.
  if (losesCopy) page.IDBObjectStore.prototype.put = () => new EventTarget() as IDBRequest<IDBValidKey>
  const { fetch } = page
  const saves: { headers: Headers; paths: string[]; files: CoursewareFile[] }[] = []
  let ups: CoursewareFile[] = []
  page.fetch = (async (url: string, init: RequestInit = {}) => {
    if (url === '/orvu/files') return answerUpload(init.body as FormData)
    if (!url.startsWith('/orvu/')) return fetch(url, init)
    if (url.includes('/detail')) return Response.json({ error_code: 0, data })
    if (url.includes('/finish') && losesFinish) throw new TypeError('The connection was lost.')
    if (url.includes('/update/')) {
      const { files }: CompoundDocument = JSON.parse(String(init.body))
      ups = files.filter(({ hash }) => !data.files.some((file) => file.hash === hash))
      saves.push({ headers: new Headers(init.headers), paths: files.map(({ path }) => path), files })
    }
    const policyList = [{ priority: 1, uploadUrl: '/orvu/files', formFields: [] }]
    const saved = { cid, version: data.version + 1, ups, noNeedUploadFiles: [], policyList }
    return Response.json({ error_code: 0, data: saved })
  }) as typeof fetch
  page.postMessage({ type: 'insertion', data: { vxFileUid: cid, signingKey: 'secret7', pictures } }, location.origin)
  await expect.poll(() => told('onInsertEnd')).toBeTruthy()
  return saves
}

test('pictures are added once on a page of their own, without those that were refused before', async () => {
  const files = makePackage({ slides: [{ SlideName: 'one' }] })
  // Pages that come later can read them too.
  const urlOf = ({ bytes }: (typeof files)[number]) =>
    `data:text/xml,${encodeURIComponent(new TextDecoder().decode(bytes))}`
  const described = describeFiles(files, 'refused')
  const data = { ...described, files: described.files.map((file, index) => ({ ...file, url: urlOf(files[index]) })) }
  const refuse = () => Response.json({ error_code: 4104 })
  await insertInto('refused', refuse, { data, width: 200 })
  expect(told('onInsertEnd')).toEqual({ problem: expect.any(String) })
  await insertInto('refused', refuse, { data, losesCopy: true })
  expect(told('onInsertEnd')).toEqual({ problem: expect.any(String) })
  const [{ headers, paths }] = await insertInto('refused', keep, { data })
  expect(told('onInsertEnd')).toEqual({ page: 2 })
  // The host waits for as long as it hears of the picture and of each file that is saved.
  expect(heard.filter(({ type }) => type === 'onInsertProgress').length).toBeGreaterThan(1)
  // Signed with the key of the school.
  expect(headers.get('x-auth-sign')).toMatch(/^[0-9a-f]{64}$/)
  expect(paths.filter((path) => /Slide_|Resources/.test(path))).toHaveLength(3)
})

test('pictures are not added again when only the answer to their save was lost', async () => {
  const data = describeFiles(makePackage({ slides: [{ SlideName: 'one' }] }), 'f3')
  const [{ files }] = await insertInto('f3', keep, { data, losesFinish: true })
  expect(told('onInsertEnd')).toEqual({ problem: expect.any(String) })
  const urlOf = ({ hash }: CoursewareFile) => kept.get(hash) ?? data.files.find((file) => file.hash === hash)!.url
  const newest = { ...data, version: 2, files: files.map((file) => ({ ...file, url: urlOf(file) })) }
  const again = await insertInto('f3', keep, { data: newest })
  expect(told('onInsertEnd')).toEqual({ page: 2 })
  expect(again[0].paths.toSorted()).toEqual(files.map(({ path }) => path).toSorted())
  // Whoever wants them a second time gets them.
  await insertInto('f3', keep, { data: newest })
  expect(told('onInsertEnd')).toEqual({ page: 3 })
})

test('a picture that is too large for the storage leaves no page behind', async () => {
  const saves = await insertInto('f2', (form) =>
    (form.get('file') as File).type.startsWith('image/') ? new Response('', { status: 413 }) : keep(form),
  )
  expect(told('onInsertEnd')).toEqual({ problem: '有 1 张图片太大，课件里放不下' })
  expect(saves.at(-1)!.paths.filter((path) => /Slide_|Resources/.test(path))).toHaveLength(1)
})

test('a turned picture stays in its part of the page', () => {
  const lying = { width: 300, height: 100, rotation: -90 }
  const [turned, upright] = placePictures([lying, { ...lying, rotation: 0 }], { width: 1200, height: 600 })
  // It is 200 wide and 600 high as it is seen.
  expect(turned).toEqual({ x: 0, y: 200, width: 600, height: 200, rotation: 270 })
  expect(upright).toEqual({ x: 600, y: 200, width: 600, height: 200, rotation: 0 })
})
