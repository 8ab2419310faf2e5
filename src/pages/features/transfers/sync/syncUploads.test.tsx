import { beforeEach, expect, test, vi } from 'vitest'
import { openTestFiles } from '@pages/features/cloud-files/testing/openTestFiles'
import { RootDirType, transferRecordsStore } from '@pages/files'
import { GatewayClient } from '@pages/gateway'
import { createCloud } from '../../../../../standins/cloud/cloud'
import { startStandIn } from '../../../../../standins/testing'
import { getTransferRecords } from '../records/cloudRecords'
import { folderUpload, keepUploads, upload } from '../testing/testTransfers'
import { syncUploads } from './syncUploads'

const nested = '/quendal-gateway/teaching/file/v1/dir/file/nested'

let files: Awaited<ReturnType<typeof openTestFiles>>
let cloud: Awaited<ReturnType<typeof startStandIn>>
beforeEach(async () => {
  cloud = await startStandIn(createCloud())
  files = await openTestFiles(cloud)
  transferRecordsStore.get().clearSta()
})

const names = async () => (await files.list()).map(({ name }) => name)
const records = async () => (await getTransferRecords()).map(({ fileName, fileItemUid }) => [fileName, fileItemUid])

for (const [lost, requests] of [
  ['the names that are taken', 1],
  ['the new files', 2],
  ['the record of the transfer', 3],
  ['nothing but the local end', Infinity],
] as const) {
  test(`finished uploads enter the cloud once, though an answer is lost: ${lost}`, async () => {
    const before = await names()
    const local = keepUploads([folderUpload('unit'), upload('a.txt')])
    const client = vi.mocked(GatewayClient.post)
    const post = client.getMockImplementation()!
    let posted = 0
    client.mockImplementation(async (...request) => {
      const answer = await post(...request)
      if (++posted === requests) throw new Error('timeout')
      return answer
    })
    if (requests === Infinity) local.deleteRecord.mockRejectedValueOnce(new Error('the app ends'))

    await expect(syncUploads()).rejects.toThrow()
    expect(local.uids()).toEqual(['unit', 'a.txt'])
    await syncUploads()

    expect(local.uids()).toEqual([])
    expect((await names()).slice(before.length)).toEqual(['a.txt', 'unit'])
    const uidOf = async (name: string) => (await files.list()).find((item) => item.name === name)?.uid
    expect((await records()).sort()).toEqual([
      ['a.txt', await uidOf('a.txt')],
      ['unit', await uidOf('unit')],
    ])
    expect(transferRecordsStore.get().uploadFinishSta).toBe(2)
  })
}

for (const [what, isRefused, left] of [
  ['goes when the new one is there', false, ['cid-欢迎使用.txt']],
  ['stays while the new one is not', true, ['old']],
] as const) {
  test(`a file that is to be replaced ${what}`, async () => {
    const name = '欢迎使用.txt'
    const cids = async () =>
      (await files.list()).filter((item) => item.name === name).map(({ fileInfoResp }) => fileInfoResp!.fileCid)
    const [old] = await cids()
    keepUploads([upload(name, { extraState: JSON.stringify({ replaces: true }) }), upload('a.txt')])
    if (isRefused) await cloud.set({ answers: { [`POST ${nested}`]: { code: '040299', message: '' } } })
    await syncUploads().catch(() => {})
    expect((await cids()).map((cid) => (cid === old ? 'old' : cid))).toEqual(left)
  })
}

test('uploads for several classes reach each its own', async () => {
  const forClass = (name: string, classUid: string) =>
    upload(name, { groupId: RootDirType.classes, extraState: JSON.stringify({ classUid }) })
  keepUploads([forClass('a.txt', 'class-1'), upload('own.txt'), forClass('b.txt', 'class-2')])
  await syncUploads()
  const shares = new Map((await files.list()).map(({ name, shareClassUids }) => [name, shareClassUids]))
  expect(['a.txt', 'own.txt', 'b.txt'].map((name) => shares.get(name))).toEqual([['class-1'], [], ['class-2']])
  expect(transferRecordsStore.get().uploadFinishStaWithClasses).toEqual({ 'class-1': 1, 'class-2': 1 })
})

for (const [code, left] of [
  ['040205', []],
  ['040299', ['lost.txt']],
] as const) {
  test(`a folder that refuses files with ${code} holds up no other`, async () => {
    const local = keepUploads([upload('lost.txt', { parentUid: 'gone' }), upload('a.txt')])
    await cloud.set({ answers: { [`POST ${nested}`]: { code, message: '' } } })
    await syncUploads().catch(() => {})
    expect(local.uids()).toEqual(left)
    expect(await names()).toContain('a.txt')
    expect((await records()).map(([name]) => name)).toEqual(['a.txt'])
  })
}
