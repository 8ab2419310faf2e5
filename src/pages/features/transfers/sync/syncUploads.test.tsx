import { beforeEach, expect, test, vi } from 'vitest'
import { openTestFiles } from '@pages/features/cloud-files/testing/openTestFiles'
import { type CloudFileItem, postShareRecord, RootDirType, transferRecordsStore } from '@pages/files'
import { GatewayClient } from '@pages/gateway'
import { FileTransferStatus } from '@shared/transfer-record'
import { createCloud } from '../../../../../standins/cloud/cloud'
import { startStandIn } from '../../../../../standins/testing'
import { getTransferRecords } from '../records/cloudRecords'
import { folderUpload, keepUploads, upload } from '../testing/testTransfers'
import { syncUploads } from './syncUploads'

const nested = '/quendal-gateway/teaching/file/v1/dir/file/nested'
const nestedForClass = '/quendal-gateway/teaching/file/v1/dir/file/and/share/nested'
const sharing = '/quendal-gateway/teaching/file/share/v1/share/record'

let files: Awaited<ReturnType<typeof openTestFiles>>
let cloud: Awaited<ReturnType<typeof startStandIn>>
beforeEach(async () => {
  cloud = await startStandIn(createCloud())
  files = await openTestFiles(cloud)
  transferRecordsStore.get().clearSta()
})

const names = async () => (await files.list()).map(({ name }) => name)
const records = async () => (await getTransferRecords()).map(({ fileName, fileItemUid }) => [fileName, fileItemUid])

// The number says which post loses its answer. Infinity matches none, so there the failure comes
// from deleting the local records.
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
    // The request is carried out before the error is thrown, so the cloud has changed though the
    // caller sees a failure. The count runs on, so the second sync meets no further error.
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
    // The folder comes first in the local list, but files are sent before folders. The uids below
    // show that each answer still went to its own record.
    expect((await names()).slice(before.length)).toEqual(['a.txt', 'unit'])
    const uidOf = async (name: string) => (await files.list()).find((item) => item.name === name)?.uid
    expect((await records()).sort()).toEqual([
      ['a.txt', await uidOf('a.txt')],
      ['unit', await uidOf('unit')],
    ])
    // Counting comes after the local delete, so the failed attempt adds nothing and the two
    // uploads count once.
    expect(transferRecordsStore.get().uploadFinishSta).toBe(2)
  })
}

const share = (items: { fileUids?: string[]; dirUids?: string[] }, classUids: string[]) =>
  postShareRecord({
    initFileAllShareRecord: false,
    rootDirUid: 'dir-my-document',
    fileUids: [],
    dirUids: [],
    classUids,
    storageUid: 'storage-1',
    ...items,
  })
/**
 * The class is read only from uploads of the group "classes", so the group has to change along
 * with the class.
 */
const replacing = (item: CloudFileItem, classUid?: string) => ({
  extraState: JSON.stringify({ replacedUids: [item.uid], classUid }),
  groupId: classUid ? RootDirType.classes : RootDirType.myfile,
})

// The new file is there for class-2 from the start, so sharing adds class-1 and class-3 behind it.
// The old file is deleted last: a refused upload or share stops before that and leaves it in
// place.
for (const [what, refused, left] of [
  ['goes to all classes that had the old one', undefined, [['new', ['class-2', 'class-1', 'class-3']]]],
  ['that does not arrive leaves the old one', nestedForClass, [['old', ['class-1', 'class-3']]]],
  [
    'that can not be shared leaves the old one to the other classes',
    sharing,
    [
      ['old', ['class-1', 'class-3']],
      ['new', ['class-2']],
    ],
  ],
] as const) {
  test(`a file that replaces another ${what}`, async () => {
    const namesakes = async () => (await files.list()).filter(({ name }) => name === '欢迎使用.txt')
    const [old] = await namesakes()
    await share({ fileUids: [old.uid] }, ['class-1', 'class-3'])
    keepUploads([upload(old.name, replacing(old, 'class-2')), upload('a.txt')])
    // The refusal is set only after the old file has been shared, so that this preparation isn't
    // refused as well.
    if (refused) await cloud.set({ answers: { [`POST ${refused}`]: { code: '040299', message: '' } } })
    await syncUploads().catch(() => {})
    const now = (await namesakes()).map(({ uid, shareClassUids }) => [uid === old.uid ? 'old' : 'new', shareClassUids])
    expect(now).toEqual(left)
  })
}

test('only what the teacher was asked about is replaced', async () => {
  const [asked] = await files.list()
  keepUploads([upload('a.txt')])
  // The second a.txt carries the content id of b.txt, so it isn't taken for this one already in
  // the cloud. The agreed item has another name and this one was never agreed to, so both stay.
  await syncUploads()
  // An upload that was to replace an earlier a.txt, and is tried again.
  keepUploads([upload('a.txt', { ...replacing(asked), files: upload('b.txt').files })])
  await syncUploads()
  expect((await names()).filter((name) => name === 'a.txt')).toHaveLength(2)
  expect(await names()).toContain(asked.name)
})

// The file was shared with class-1 and class-2, its folder with class-1. The new folder goes to
// class-1 first, which covers the file, so only class-2 is left to be given the file by itself.
test('a folder that replaces another goes to who had the old one, or a file in it', async () => {
  keepUploads([folderUpload('unit')])
  await syncUploads()
  const find = async (name: string, dirUid?: string) => (await files.list(dirUid)).find((item) => item.name === name)!
  const old = await find('unit')
  const fileIn = async (folder: CloudFileItem) => find('b.txt', (await find('inner', folder.uid)).uid)
  await share({ dirUids: [old.uid] }, ['class-1'])
  await share({ fileUids: [(await fileIn(old)).uid] }, ['class-1', 'class-2'])

  const record = folderUpload('unit')
  // With the old content ids the old folder would pass for this upload, already added by an
  // earlier attempt, and would not be replaced.
  const newer = record.files.map((file) => ({ ...file, fileCid: 'newer' }))
  // For a folder the agreed uids are read from `extra`, beside the folder tree, and not from the
  // top level as for a file.
  const state = { ...JSON.parse(record.extraState!), extra: { replacedUids: [old.uid] } }
  keepUploads([{ ...record, extraState: JSON.stringify(state), files: newer }])
  await syncUploads()
  const now = await find('unit')
  expect(now.uid).not.toBe(old.uid)
  expect([now.shareClassUids, (await fileIn(now)).shareClassUids]).toEqual([['class-1'], ['class-2']])
})

// Parent, group and class together make a batch, so these three uploads go in three requests. The
// one without a class is missing from the counts by class.
test('uploads for several classes reach each its own', async () => {
  const forClass = (name: string, classUid: string) =>
    upload(name, { groupId: RootDirType.classes, extraState: JSON.stringify({ classUid }) })
  keepUploads([forClass('a.txt', 'class-1'), upload('own.txt'), forClass('b.txt', 'class-2')])
  await syncUploads()
  const shares = new Map((await files.list()).map(({ name, shareClassUids }) => [name, shareClassUids]))
  expect(['a.txt', 'own.txt', 'b.txt'].map((name) => shares.get(name))).toEqual([['class-1'], [], ['class-2']])
  expect(transferRecordsStore.get().uploadFinishStaWithClasses).toEqual({ 'class-1': 1, 'class-2': 1 })
})

// The first code counts as settled, so the local record goes although nothing was added or noted.
// Any other code is thrown, and the record stays for the next sync.
for (const [code, left] of [
  ['040205', []],
  ['040299', ['lost.txt']],
] as const) {
  test(`a folder that refuses files with ${code} holds up no other`, async () => {
    // Batches keep the order of the list and both post to the same path, so lost.txt has to come
    // first to meet the refusal.
    const local = keepUploads([upload('lost.txt', { parentUid: 'gone' }), upload('a.txt')])
    await cloud.set({ answers: { [`POST ${nested}`]: { code, message: '' } } })
    await syncUploads().catch(() => {})
    expect(local.uids()).toEqual(left)
    expect(await names()).toContain('a.txt')
    expect((await records()).map(([name]) => name)).toEqual(['a.txt'])
  })
}

test('a finished upload waits in the list until the cloud has it', async () => {
  keepUploads([upload('a.txt')])
  transferRecordsStore.set({ uploadRecords: [upload('a.txt')] })
  const shown = () => transferRecordsStore.get().uploadRecords.map(({ status }) => status)
  let atRequest: unknown
  // The first post looks at the list in mid-sync and then fails with an Error. That counts as no
  // answer, so the upload stays `valid`; a refusal would turn it into `syncError`.
  vi.mocked(GatewayClient.post).mockImplementationOnce(async () => {
    atRequest = shown()
    throw new Error('timeout')
  })
  await syncUploads().catch(() => {})
  expect([atRequest, shown()]).toEqual([[FileTransferStatus.valid], [FileTransferStatus.valid]])
  await syncUploads()
  expect(shown()).toEqual([])
})
