/*
 * Tests a storage driver over its message socket, with a fresh temporary folder, driver and client
 * for each test. The helpers start a transfer by RPC and then wait for the push that tells its
 * end, since the reply to the call comes before the file has moved. The checks look at files on
 * disk and at the status: 0 for finished, 2 for failed.
 */
import { randomBytes } from 'node:crypto'
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, onTestFinished, test } from 'vitest'
import { createCloud } from '../cloud/cloud'
import { peerFile } from '../peerFiles'
import { type Room, rooms } from '../school'
import { connectRpc, type RunningStandIn, startStandIn } from '../testing'
import { createStorageDriver } from './storageDriver'

let driver: RunningStandIn
let client: Awaited<ReturnType<typeof connectRpc>>
let folder: string

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'storage-driver-'))
  // The store has a subfolder to itself, so samples and copies beside it don't show up when a test
  // lists it.
  driver = await startStandIn(createStorageDriver({ folder: join(folder, 'store') }))
  client = await connectRpc(`${driver.url}/storage-driver`, { appCode: 'client' })
})
afterEach(async () => {
  await driver.close()
  rmSync(folder, { recursive: true })
})

const files = 'acc.storageDriver.fileService'
/**
 * Status 1 means still moving, so those pushes are passed over. The matching one is taken out of
 * the client's queue, which lets a test reuse the id u for a second upload without meeting the
 * first result.
 */
const finished = async (direction: 'upload' | 'download', transferId: string) =>
  (
    await client.pushed(
      `acc.storageDriver.progressService.${direction}`,
      (param) => param.transferId === transferId && param.status !== 1,
    )
  ).param

const sample = (bytes: number) => {
  const content = randomBytes(bytes)
  const path = join(folder, 'sample.bin')
  writeFileSync(path, content)
  return { path, content }
}

async function upload(filePath: string, extra: object = {}) {
  await client.call(`${files}.upload`, { taskId: 't', files: [{ filePath, transferId: 'u', taskId: 't', ...extra }] })
  return finished('upload', 'u')
}

/**
 * An empty address makes the driver look among the peers and in its own store. The target's folder
 * doesn't exist at first, so the driver has to create it.
 */
async function download(cid: string, downloadUrl = '') {
  const filePath = join(folder, 'new folder', 'copy.bin')
  await client.call(`${files}.download`, {
    taskId: 'd',
    files: [{ filePath, cid, downloadUrl, taskId: 'd', transferId: 'd1' }],
  })
  return { filePath, result: await finished('download', 'd1') }
}

test('a file comes back byte for byte by its content id', async () => {
  const { path, content } = sample(3_000_000)
  const { cid, status, totalSize } = await upload(path)
  expect([status, totalSize]).toEqual([0, content.length])
  const copy = await download(cid)
  expect(readFileSync(copy.filePath).equals(content)).toBe(true)
})

test('a file for the cloud can be fetched from there', async () => {
  const cloud = await startStandIn(createCloud())
  const { path, content } = sample(200_000)
  const { cid, fileKey } = await upload(path, { appId: '10001', csEndpoint: `127.0.0.1:${cloud.port}` })
  const copy = await download(cid, `${cloud.url}/${fileKey}`)
  expect(readFileSync(copy.filePath).equals(content)).toBe(true)

  await cloud.close()
  // The store still takes the file; the PUT finds nobody listening, and that fails the transfer.
  expect((await upload(path, { appId: '10001', csEndpoint: `127.0.0.1:${cloud.port}` })).status).toBe(2)
})

test('what student devices offer arrives too; what nobody offers fails and leaves nothing', async () => {
  const snapshot = await peerFile('snapshot', '2')
  const { filePath } = await download(snapshot.fileCid)
  expect(readFileSync(filePath).subarray(1, 4).toString()).toBe('PNG')
  // Both downloads write to the same path, so the first copy would spoil the check below.
  rmSync(filePath)
  expect((await download('../../etc/passwd')).result.status).toBe(2)
  expect(existsSync(filePath)).toBe(false)
})

test('an interrupted transfer stops silently and leaves no half file', async () => {
  const { path } = sample(60_000_000)
  await client.call(`${files}.upload`, { taskId: 't', files: [{ filePath: path, transferId: 'u', taskId: 't' }] })
  // Waits until the transfer has begun. An interrupt before that would stop it in the queue, with
  // no temporary file to clear away.
  await client.pushed('acc.storageDriver.progressService.upload')
  await client.call(`${files}.interruptTask`, { taskIds: ['t'] })
  // Polls because interrupting only raises the signal; the temporary file may go after the reply.
  await expect.poll(() => readdirSync(join(folder, 'store'), { recursive: true })).toEqual(['unfinished'])
})

test('nodes of the network are found by what they say about themselves', async () => {
  const list = async (metaData: object) =>
    (await client.call('acc.storageDriver.mgmtService.getPeerNodesInfo', { taskId: 'x', metaData })).peerNodeInfos
  // By default the room has 13 student devices, of which one is off.
  expect(await list({ rule: 0, appCode: 'dravo-ykr-student', groupUid: 'room-1' })).toHaveLength(12)
  expect(await list({ appCode: 'dravo-ykr-teacher' })).toEqual([])

  const colleague = { rule: 1, appCode: 'dravo-ykr-teacher', teaching: true, inClassInfo: { groupUid: 'room-1' } }
  await driver.set({ nodes: [colleague] })
  await client.pushed('acc.storageDriver.mgmtService.connPeersChange')
  expect(await list({ appCode: 'dravo-ykr-teacher' })).toMatchObject([{ appMetaData: colleague }])
})

test('teachers in two rooms find each other, until one leaves', async () => {
  const networkFolder = join(folder, 'network')
  const open = async (room: Room) => {
    const one = await startStandIn(createStorageDriver({ folder: join(folder, room.groupUid), room, networkFolder }))
    onTestFinished(() => one.close())
    return { one, client: await connectRpc(`${one.url}/storage-driver`, { appCode: 'client' }) }
  }
  const [first, second] = [await open(rooms[0]), await open(rooms[1])]
  const service = 'acc.storageDriver.mgmtService'
  const metaData = { appCode: 'dravo-ykr-teacher', teaching: true }
  await first.client.call(`${service}.registerPeerMetaData`, { metaData })
  const found = async () =>
    (await second.client.call(`${service}.getPeerNodesInfo`, { metaData: { appCode: metaData.appCode } })).peerNodeInfos
  expect(await found()).toMatchObject([{ peerId: 'peer-dev-t', appMetaData: metaData }])
  // Both drivers share this process, so the pid check would still pass; the node vanishes because
  // closing deletes its file.
  await first.one.close()
  expect(await found()).toEqual([])
})

test('only the client may connect', async () => {
  // The socket opens before the header is looked at, so connecting succeeds and the refusal
  // arrives as a close.
  const stranger = await connectRpc(`${driver.url}/storage-driver`)
  await new Promise((resolve) => stranger.socket.once('close', resolve))
})
