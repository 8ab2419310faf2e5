/*
 * Runs the log collection against a classroom service and a storage driver that the tests start
 * themselves. Before each test a new link, transfers and collector are made, with one current log
 * in the user data folder. A request goes from the classroom link through `IotService` to the
 * collector, which uploads a zip of the logs and has its key reported back. The tests read both
 * ends from what the two servers have recorded. The last test calls `getLogFiles` directly, with a
 * folder and a date of its own.
 */
import { unzipSync } from 'fflate'
import { createHash } from 'node:crypto'
import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createClassroom } from '../../../standins/classroom/classroom'
import { createStorageDriver } from '../../../standins/storage-driver/storageDriver'
import { type RunningStandIn, startStandIn } from '../../../standins/testing'
import { startLink } from '../classroom-link/testing'
import { IotService } from '../iot'
import { startTransfers } from '../transfers/testing'
import { getLogFiles } from './logFiles'
import { LogUploaderService } from './LogUploaderService'

let link: Awaited<ReturnType<typeof startLink<RunningStandIn>>>
let transfers: Awaited<ReturnType<typeof startTransfers<RunningStandIn>>>
let collector: LogUploaderService
beforeEach(async () => {
  link = await startLink((discoveryFolder) => startStandIn(createClassroom({ discoveryFolder })))
  transfers = await startTransfers((folder) => startStandIn(createStorageDriver({ folder })))
  // A cloud isn't needed to see what would go there.
  transfers.server.getConfig = () => ({ appId: '', csEndpoint: '', cgwEndpoint: '', appKey: '', appSecret: '' })
  const iot = new IotService(link.ws, link.logger)
  await iot.getConnectInfo()
  collector = new LogUploaderService(iot, transfers.uploads, transfers.shell, transfers.logger)
  await writeLog('userData/logs/app.log')
})
afterEach(async () => {
  // Also runs after a failed test, so a faked date doesn't reach the next one.
  vi.useRealTimers()
  await transfers.end()
  await link.end()
})

/**
 * The default folder is looked up at each call, so it is the one made for the running test.
 */
const writeLog = async (name: string, folder = transfers.folder) => {
  await mkdir(dirname(join(folder, name)), { recursive: true })
  await writeFile(join(folder, name), name)
}
const uploaded = () => transfers.driver.log('acc.storageDriver.fileService.upload')
const reported = async () =>
  (await link.service.log('iot.forward.call')).map(({ body }) => body as { method: string; params: unknown })

test('the cloud asks for the logs, and gets the key under which they are stored', async () => {
  const { uploads, folder } = transfers
  // Left by an earlier run.
  const old = { transferUid: 'old', totalSize: 0, name: 'old', parentUid: '', storageUid: '' }
  const filePath = join(folder, 'userData/logs/app.log')
  await uploads.uploadFiles({ taskUid: 'old', groupId: 'logger', files: [{ ...old, filePath }] })
  await expect.poll(() => uploads.listFinishRecords('logger')).toHaveLength(1)

  const ask = () => link.service.post('/control/iot', { method: 'thing.service.reqCollectLog' })
  // Two requests at once must lead to one bundle and one answer.
  await Promise.all([ask(), ask()])
  await expect.poll(reported).toHaveLength(1)
  const zip = await readFile(join(folder, 'userData/logs/upload_log.zip'))
  expect(Object.keys(unzipSync(zip))).toEqual(['app/app.log'])
  // The key comes from the content: `files/` and the SHA-256 of the zip in hex.
  const fileKey = `files/${createHash('sha256').update(zip).digest('hex')}`
  expect(await reported()).toMatchObject([{ method: 'thing.event.respCollectLog.post', params: { fileKey } }])
  // The old file and one bundle; a second bundle would make it three.
  expect(await uploaded()).toHaveLength(2)
  expect(uploads.listRecords('logger')).toEqual([])
})

test('a collection that never ends holds up others for three minutes, one that fails for none', async () => {
  const neverEnds = { data: { tasks: [] } }
  const refused = { code: '1', message: 'busy' }
  // The driver gives these answers in order: the first upload is refused, the second is accepted
  // but never ends.
  await transfers.driver.set({ answers: { 'acc.storageDriver.fileService.upload': [refused, neverEnds] } })
  // Only the date is faked, so real timers still drive requests and polling.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() })
  // Each row has the time that passes and the uploads seen by then. The refused one lets the next
  // begin at once. The second still blocks at exactly 180,000 ms, and one millisecond later a
  // third goes out.
  for (const [laterMs, uploads] of [
    [0, 1],
    [0, 2],
    [180_000, 2],
    [1, 3],
  ]) {
    vi.setSystemTime(Date.now() + laterMs)
    await collector.upload()
    expect(await uploaded()).toHaveLength(uploads)
  }
})

test('the bundle holds the logs in use and those of the last seven days', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'logs-'))
  const names = [
    'logs/app.log',
    'logs/app_2027-01-02.log',
    'logs/app_2026-12-27.log',
    'logs/app_2026-12-26.log',
    'logs/notes.txt',
    'services/quendal/log/DravoMirabolTeacher/quendal.log',
    'services/quendal/log/DravoMirabolTeacher/quendal.20270101.log',
    'acc/driver/logs/2027-01-02.log',
  ]
  for (const name of names) await writeLog(name, folder)
  // With 2 January as the first of the seven days, the last is 27 December, so the log of the 26th
  // stays out. `notes.txt` is neither the current log nor has a day in its name.
  const files = await getLogFiles(folder, join(folder, 'services'), new Date(2027, 0, 2, 8))
  expect(files.map(({ name }) => name).sort()).toEqual([
    'app/app.log',
    'app/app_2026-12-27.log',
    'app/app_2027-01-02.log',
    'cpp_quendal.log/quendal.20270101.log',
    'cpp_quendal.log/quendal.log',
    'poxlan/2027-01-02.log',
  ])
  await rm(folder, { recursive: true })
})
