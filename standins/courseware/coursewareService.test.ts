import { createHmac } from 'node:crypto'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import sharp from 'sharp'
import { afterEach, beforeEach, expect, onTestFinished, test } from 'vitest'
import { type RunningStandIn, startStandIn } from '../testing'
import { createCoursewareService } from './coursewareService'
import { makePackage, type PackageFile } from './makePackage'

let service: RunningStandIn
beforeEach(async () => {
  service = await startStandIn(createCoursewareService({ signingKey: 'secret7', withDemo: false }))
})
afterEach(() => service.close())

const get = async (path: string) => (await (await fetch(`${service.url}/orvu/${path}`)).json()) as any

async function post(path: string, body: object, key = 'secret7') {
  const text = JSON.stringify(body)
  const message = `body=${encodeURIComponent(text).toLowerCase()}&x-auth-timestamp=17`
  const signature = createHmac('sha256', key).update(message).digest('hex')
  const headers = { 'content-type': 'application/json', 'x-auth-sign': signature, 'x-auth-timestamp': '17' }
  return (await (await fetch(`${service.url}/orvu/${path}`, { method: 'POST', headers, body: text })).json()) as any
}

const slides = (...names: string[]) => makePackage({ slides: names.map((SlideName) => ({ SlideName })) })
const described = (files: PackageFile[]) => files.map(({ path, hash, bytes }) => ({ path, hash, size: bytes.length }))

async function publish(cid: string, files: PackageFile[]) {
  const form = new FormData()
  for (const { path, bytes } of files) form.append(path, new Blob([bytes as Uint8Array<ArrayBuffer>]))
  await fetch(`${service.url}/control/courseware?cid=${cid}`, { method: 'POST', body: form })
}

async function upload({ policyList: [{ uploadUrl, formFields }], ups }: any, files: PackageFile[]) {
  for (const { hash, name } of ups) {
    const form = new FormData()
    for (const { key, value } of formFields) form.append(key, value)
    form.append('key', name)
    form.append('x:md5', hash)
    const { bytes } = files.find((file) => file.hash === hash)!
    form.append('file', new Blob([bytes as Uint8Array<ArrayBuffer>]), hash)
    const reply = (await (await fetch(uploadUrl, { method: 'POST', body: form })).json()) as any
    expect(reply).toMatchObject({ code: 0, data: { fileKey: name } })
  }
}

test('a changed courseware is still there at the next start', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'courseware-'))
  onTestFinished(() => rm(folder, { recursive: true }))
  const start = () => startStandIn(createCoursewareService({ signingKey: 'secret7', withDemo: false, folder }))
  await service.close()
  service = await start()
  const files = slides('one')
  const update = await post('api/v3/courseware/new', { cid: 'c/1', name: '分数', files: described(files) })
  await upload(update.data, files)
  await post('api/v1/courseware/finish', { cid: 'c/1' })
  await service.close()

  service = await start()
  const { data } = await get('open/api/v1/courseware/0/detail?cid=c/1')
  expect(data).toMatchObject({ name: '分数', version: 1 })
  const slide = data.files.find(({ path }: PackageFile) => path.includes('Slide_0'))
  expect(await (await fetch(slide.url)).text()).toContain('one')
})

test('a package has its parts in the stored form', () => {
  const picture = new TextEncoder().encode('picture')
  const files = makePackage({
    slides: [{ Elements: [{ Shape: { Id: 'a & b' } }, { Text: { Id: '2' } }], Marks: ['x', 'y'] }],
    resources: [{ id: 'r1', bytes: picture, extension: '.png' }],
  })
  expect(files.map(({ path }) => path)).toEqual([
    'Document.xml',
    'Board.xml',
    'Slides\\Slide_0.xml',
    'Reference.xml',
    `Resources\\${files[4].hash}.png`,
  ])
  expect([...files[2].bytes.subarray(0, 3)]).toEqual([0xef, 0xbb, 0xbf])
  expect(new TextDecoder().decode(files[2].bytes).split('\r\n')).toEqual([
    '<Slide>',
    '  <Id>slide-1</Id>',
    '  <Width>1280</Width>',
    '  <Height>720</Height>',
    '  <Elements>',
    '    <Shape>',
    '      <Id>a &amp; b</Id>',
    '    </Shape>',
    '    <Text>',
    '      <Id>2</Id>',
    '    </Text>',
    '  </Elements>',
    '  <Marks>x</Marks>',
    '  <Marks>y</Marks>',
    '</Slide>',
  ])
})

test('a courseware that a test brings opens with readable files', async () => {
  await publish('c1', slides('one'))
  const { data, error_code } = await get('open/api/v1/courseware/0/detail?cid=c1')
  expect([error_code, data.version, data.files.length]).toEqual([0, 1, 4])
  const slide = data.files.find((file: any) => file.path === 'Slides\\Slide_0.xml')
  expect(await (await fetch(slide.url)).text()).toContain('<SlideName>one</SlideName>')
  expect((await get('open/api/v1/courseware/0/detail?cid=c2')).error_code).toBe(4101)
})

test('an update asks only for new files, and becomes the newest version when it is finished', async () => {
  await publish('c1', slides('one', 'two'))
  const changed = slides('one', 'second')
  const document = { cid: 'c1', version: 1, name: 'c1', files: described(changed) }
  const path = 'api/v3/courseware/update/with-unmodified-file'
  expect((await post(path, document, 'another')).code).toBe(4001)

  const { data: reply } = await post(path, document)
  expect([reply.ups.length, reply.noNeedUploadFiles.length]).toEqual([1, 4])
  expect((await post('api/v1/courseware/finish', { cid: 'c1', version: reply.version })).code).not.toBe(0)
  await upload(reply, changed)
  expect((await post('api/v1/courseware/finish', { cid: 'c1', version: reply.version })).code).toBe(0)

  const pulled = await get('api/v3/courseware/update?cid=c1&version=1')
  expect(pulled.data.files).toMatchObject([{ path: 'Slides\\Slide_1.xml', optType: 2 }])
  expect((await get('api/v3/courseware/update?cid=c1&version=2')).error_code).toBe(4103)
})

test('files lie behind links that expire, and pictures have small versions there', async () => {
  const wide = await sharp({ create: { width: 1600, height: 900, channels: 3, background: 'red' } })
    .png()
    .toBuffer()
  await publish('c1', makePackage({ slides: [], resources: [{ id: 'r1', bytes: wide, extension: '.png' }] }))
  const read = async (more = '') => {
    const { data } = await get(`open/api/v1/courseware/0/detail?cid=c1${more}`)
    return data.files.at(-1)
  }
  const { url, miniUrl, originUrl } = await read('&miniWidth=160&miniHeight=200')
  const widths = [url, miniUrl, originUrl].map(async (link) => {
    const bytes = await (await fetch(link)).arrayBuffer()
    return (await sharp(Buffer.from(bytes)).metadata()).width
  })
  expect(await Promise.all(widths)).toEqual([800, 160, 1600])

  const expired = await read('&expireSeconds=-1')
  expect((await fetch(expired.url)).status).toBe(403)
  expect((await fetch(originUrl.replace('signature=', 'signature=a'))).status).toBe(403)
})

test('a courseware brings its own files, also when another one has them', async () => {
  await publish('c1', slides('one'))
  const { data } = await post('api/v3/courseware/new', { name: 'copy', files: described(slides('one')) })
  expect([data.ups.length, data.noNeedUploadFiles.length]).toEqual([4, 0])
})

test('an update of an older version is a conflict until the sender insists', async () => {
  await publish('c1', slides('one'))
  await publish('c1', slides('of somebody else'))
  const mine = slides('mine')
  const { data } = await post('api/v3/courseware/update/with-unmodified-file', {
    cid: 'c1',
    version: 1,
    files: described(mine),
  })
  await upload(data, mine)
  expect((await post('api/v1/courseware/finish', { cid: 'c1', version: data.version })).code).toBe(4102)
  const resolved = await post('api/v1/courseware/conflict', { cid: 'c1', version: data.version, operation: 2 })
  expect(resolved.data.version).toBe(3)
})

test('the demo courseware is there from the start', async () => {
  const demo = await startStandIn(createCoursewareService())
  const reply = await fetch(`${demo.url}/orvu/open/api/v1/courseware/0/detail?cid=demo-1&version=1`)
  expect(((await reply.json()) as any).data).toMatchObject({ name: '认识分数', version: 1 })
  await demo.close()
})
