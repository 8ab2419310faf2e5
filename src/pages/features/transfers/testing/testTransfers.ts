/*
 * Builds finished transfer records and plays the desktop side that keeps them, for tests of the
 * sync. Ids, content ids and keys derive from the name, so two uploads of one name count as the
 * same content unless a test changes `files`. The records go into a list that the mocked client
 * reads and deletes from.
 */
import { vi } from 'vitest'
import { AccUploadClient, FileOpenClient } from '@pages/channels'
import { RootDirType } from '@pages/files'
import { FileTransferStatus, type TransferRecord } from '@shared/transfer-record'

/** A finished upload into the root of the teacher's own files, unless told otherwise. */
export function upload(name: string, changes: Partial<TransferRecord> = {}): TransferRecord {
  const done = { totalSize: 5, transferSize: 5, status: FileTransferStatus.finish }
  const file = { transferUid: name, fileName: name, filePath: '', fileCid: `cid-${name}`, fileKey: `files/${name}` }
  return {
    taskUid: name,
    recordUid: name,
    name,
    dir: false,
    groupId: RootDirType.myfile,
    parentUid: 'dir-my-document',
    storageUid: 'storage-1',
    startTime: 0,
    files: [{ ...file, ...done }],
    ...done,
    ...changes,
  }
}

/** A folder that holds one file in a folder of its own. */
export function folderUpload(name: string): TransferRecord {
  // The `fileUid` has to equal the `transferUid` of the file below, as the content id is looked up
  // by it when the folder is sent.
  const file = { fileName: 'b.txt', filePath: '', fileSize: 5, fileUid: 'b.txt' }
  const inner = { fileName: 'inner', filePath: '', fileSize: 0, fileUid: 'inner', isDir: true, children: [file] }
  const dirInfo = { fileName: name, filePath: '', fileSize: 0, fileUid: name, isDir: true, children: [inner] }
  return upload(name, {
    dir: true,
    storageUid: undefined,
    extraState: JSON.stringify({ storageUid: 'storage-1', dirInfo, parentUid: 'dir-my-document' }),
    files: upload('b.txt').files,
  })
}

/** The desktop side's records of uploads, until the test ends. */
export function keepUploads(records: TransferRecord[]) {
  // Both mocks share this list, so a deleted record is missing from the next sync. Calling
  // `keepUploads` again puts a new list in its place.
  let kept = records
  vi.spyOn(AccUploadClient, 'listFinishRecords').mockImplementation(async () => kept)
  const deleteRecord = vi.spyOn(AccUploadClient, 'deleteRecord').mockImplementation(async (uids) => {
    kept = kept.filter(({ recordUid }) => !uids.includes(recordUid))
  })
  vi.spyOn(FileOpenClient, 'batchExistSync').mockResolvedValue([])
  return { deleteRecord, uids: () => kept.map(({ recordUid }) => recordUid) }
}
