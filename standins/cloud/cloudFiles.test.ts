import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, onTestFinished, test } from 'vitest'
import { createClassroom } from '../classroom/classroom'
import { connectRpc, type RunningStandIn, startStandIn, startStandInProcess } from '../testing'
import { createCloud } from './cloud'

let cloud: RunningStandIn
let folder: string
beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'cloud-test-'))
  cloud = await startStandIn(createCloud({ folder }))
})
afterEach(async () => {
  await cloud.close()
  rmSync(folder, { recursive: true })
})

/** Gives the reply's data; a refusal is an error with its code. */
async function ask(endpoint: string, body?: object, url = cloud.url) {
  const [method, path] = endpoint.split(' ')
  const response = await fetch(`${url}/quendal-gateway/teaching${path}`, {
    method,
    headers: { 'x-auth-token': 'tok-1' },
    body: body && JSON.stringify(body),
  })
  const { code, data } = (await response.json()) as any
  if (code !== '000000') throw new Error(code)
  return data
}

const file = (fileName: string) => ({ fileCid: 'c1', fileKey: 'files/c1', fileName, fileSize: '5' })
const root = 'dir-my-document'
const namesIn = async (dirUid: string, searchKey?: string) =>
  (await ask('POST /file/v1/file/and/dir/info', { dirUid, searchKey })).map(
    ({ fileInfoResp, dirInfoResp }: any) => fileInfoResp?.fileName ?? dirInfoResp.dirName,
  )

const uploadTree = () =>
  ask('POST /file/v1/dir/file/nested', {
    parentDirUid: root,
    fileItems: [file('a.txt')],
    dirNestedItems: [
      {
        dirName: 'outer',
        fileItems: [],
        dirNestedItems: [{ dirName: 'inner', fileItems: [file('b.txt')], dirNestedItems: [] }],
      },
    ],
  })

test('uploaded bytes are served whole, in ranges, and not beyond their end', async () => {
  await fetch(`${cloud.url}/files/c1`, { method: 'PUT', body: 'hello' })
  const get = async (range?: string) => {
    const response = await fetch(`${cloud.url}/files/c1`, { headers: range ? { range } : {} })
    return [response.status, await response.text()]
  }
  expect(await get()).toEqual([200, 'hello'])
  expect(await get('bytes=1-2')).toEqual([206, 'el'])
  expect(await get('bytes=-2')).toEqual([206, 'lo'])
  expect((await get('bytes=9-'))[0]).toBe(416)
})

test('equal files may arrive at the same time', async () => {
  const body = Buffer.alloc(300_000, 'x')
  const put = async () => (await fetch(`${cloud.url}/files/same`, { method: 'PUT', body })).status
  expect(await Promise.all(Array.from({ length: 8 }, put))).toEqual(Array(8).fill(200))
})

test('a Word file is previewed with its text', async () => {
  const paper = await (await fetch(`${cloud.url}/samples/exam-1.docx`)).arrayBuffer()
  await fetch(`${cloud.url}/files/c1`, { method: 'PUT', body: paper })
  const fileItems = [file('小测.docx'), file('说明.txt')]
  const [uid] = await ask('POST /file/v1/dir/file/nested', { parentDirUid: root, fileItems, dirNestedItems: [] })
  const page = await fetch(await ask(`GET /file/v1/file/preview/url?fileUid=${uid}`))
  expect(await page.text()).toContain('下列哪些是水果？')
})

test('an uploaded folder keeps its tree and is found by name at any depth', async () => {
  const [, outer] = await uploadTree()
  expect(await namesIn(root, 'B.TXT')).toEqual(['b.txt'])
  const [inner] = await ask(`GET /file/v1/dir/${outer}/file/all`)
  expect(inner).toMatchObject({ fileName: 'b.txt', fileSize: '5', dirPath: ['我的文件', 'outer', 'inner'] })
  await expect(
    ask('PUT /file/v1/file/and/dir/location', { dirUids: [outer], newDirUid: inner.dirUid }),
  ).rejects.toThrow('040206')
  await ask('DELETE /file/v1/file/and/dir', { dirUids: [outer] })
  expect(await namesIn(root, 'b.txt')).toEqual([])
})

test('files are shared with classes, and recalled', async () => {
  const [uid] = await uploadTree()
  const shared = () => ask('GET /file/share/v1/class/share/record?classUid=class-1')
  await ask('POST /file/share/v1/share/record', { fileUids: [uid], classUids: ['class-1'] })
  const [record] = await shared()
  expect(record.fileInfoResp).toMatchObject({ fileName: 'a.txt', shareClassUids: ['class-1'] })
  await ask('DELETE /file/share/v1/share/record', { shareRecordUids: [record.shareRecordUid] })
  expect(await shared()).toEqual([])
})

test('what the teacher keeps outlives the program', async () => {
  await uploadTree()
  await cloud.close()
  cloud = await startStandIn(createCloud({ folder }))
  expect(await namesIn(root, 'a.txt')).toEqual(['a.txt'])
})

test('homework arrives in the class folder, one folder for each student', async () => {
  const room = '../room/teaching/v1'
  const { launchTime } = await ask(`POST /${room}/teaching/detail`, {})
  const { dirUid } = await ask(`GET /${room}/class/work/dir?storageUid=storage-1&classUid=class-1`)
  const query = new URLSearchParams({ studentUid: 'stu-01', collectWorkDirUid: dirUid, collectWorkTime: launchTime })
  const isHandedIn = () => ask(`GET /${room}/student/collectwork/status?${query}`)
  expect(await isHandedIn()).toBe(false)
  // They have the same name.
  for (const studentUid of ['stu-01', 'stu-12']) {
    await fetch(`${cloud.url}/student/homework`, { method: 'POST', body: JSON.stringify({ dirUid, studentUid }) })
  }
  expect(await isHandedIn()).toBe(true)
  const [work, ...others] = await ask('POST /file/v1/dirs/file', { dirUids: [dirUid] })
  expect(work.dirPath).toEqual(['作业', '三年级(1)班', '陈一诺'])
  expect(others.map(({ dirPath }: any) => dirPath)).toEqual([work.dirPath])
  expect(others[0].dirUid).not.toBe(work.dirUid)
  expect((await fetch(work.fileUrl)).status).toBe(200)
})

test('students take an exam on their devices until it ends', async () => {
  const classroom = await startStandIn(createClassroom())
  onTestFinished(() => classroom.close())
  await classroom.set({ cloudUrl: cloud.url })
  const teacher = await connectRpc(`${classroom.url}/signal`)
  const devices = [1, 2].map((seat) => ({ teachingDeviceUid: `dev-0${seat}`, studentUid: `stu-0${seat}` }))
  await teacher.call('teacher.device.addStudent', { students: devices })
  for (const _ of devices) await teacher.pushed('teacher.device.addStudentNotify')

  const startTime = Math.floor(Date.now() / 1000)
  const examUid = await ask('POST /exam/v1/exam', { paperUid: 'paper-1', startTime, endTime: startTime + 600 })
  const notice = { method: 'student.exams.notifyStart', params: { examsUid: examUid, duration: 0.4 } }
  await teacher.call('generic.forward.teacherRequest', { students: devices, data: notice })
  const results = async () =>
    (await ask(`GET /exam/v1/exam/${examUid}/student/answer/info`))
      .slice(0, 3)
      .map(({ studentExamInfo: { answeredNum, correctScore } }: any) => [answeredNum, correctScore])
  await expect.poll(results).toEqual([
    [3, 10],
    [3, 10],
    [0, -1],
  ])

  expect(await ask('GET /exam/v1/exam/all')).toEqual([])
  await ask(`PUT /exam/v1/exam/${examUid}/end`, {})
  expect(await ask('GET /exam/v1/exam/all')).toMatchObject([{ examUid, studentNum: 2 }])
  const late = await fetch(`${cloud.url}/student/exam/${examUid}?studentUid=stu-03`)
  expect(late.status).toBe(404)
})

test('a saved paper names its right options by uid', async () => {
  const question = { quesType: 1, quesBody: '?', quesScore: 2, correctAnswer: '["B"]' }
  const optionDtos = ['A', 'B'].map((option) => ({ option, optionBody: option }))
  const savePaperReqDto = { paperName: 'new', questionDtos: [{ ...question, optionDtos }] }
  await ask('POST /exam/v1/paper', { needRemovePaperUid: 'paper-1', savePaperReqDto })
  const [listed, ...others] = await ask('GET /exam/v1/papers')
  expect([listed.paperName, listed.quesNum, others]).toEqual(['new', 1, []])
  const [stored] = (await ask(`GET /exam/v1/paper/${listed.paperUid}`)).questionDtos
  expect(JSON.parse(stored.correctAnswer)).toEqual([stored.optionDtos[1].optionUid])
})

test('the school is back at its address after a start, and lists a courseware as it was last saved', async () => {
  const changed = { cid: 'demo-3', name: 'Good evening!', version: 2, update_time: 1_800_000_000_000, files: [] }
  mkdirSync(join(folder, 'courseware'))
  writeFileSync(join(folder, 'courseware/demo-3.json'), JSON.stringify(changed))
  // Lower than those that the system hands out: one of these could be somebody else's between the two starts.
  mkdirSync(join(folder, 'cloud'))
  writeFileSync(join(folder, 'cloud/port'), String(20_000 + (process.pid % 10_000)))
  const start = (program: string) =>
    startStandInProcess(program, { args: ['--folder', join(folder, program)], env: { DEMO_SCHOOL: folder } })
  const first = await start('cloud')
  await first.close()
  const [again, courseware] = await Promise.all([start('cloud'), start('courseware')])
  const { content } = await ask('POST /vx/file/v1/file/info', { index: 1, pageSize: 4 }, again.url)
  await Promise.all([again.close(), courseware.close()])
  expect(again.url).toBe(first.url)
  expect(content.map(({ fileInfoResp }: any) => fileInfoResp.fileName)).toEqual([
    '认识分数',
    '古诗两首',
    'Good evening!',
    '课堂活动',
  ])
  expect(content[2]).toMatchObject({ updateTime: 1_800_000_000, fileInfoResp: { fileSize: '0' } })
})
