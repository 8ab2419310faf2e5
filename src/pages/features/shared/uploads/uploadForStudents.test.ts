/*
 * Starts an upload against a service in memory whose only record, `i-1`, has the status last given
 * to `report`. `uploadForStudents` registers its handler while `startUpload` runs, so a report
 * reaches it right away and makes it read the records again.
 */
import { expect, test, vi } from 'vitest'
import { FileTransferStatus, type TransferRecord } from '@shared/transfer-record'
import { uploadForStudents } from './uploadForStudents'

const capture = { fileName: 'screen.png', filePath: '/tmp/screen.png', fileSize: 10 }

function startUpload() {
  let onUpdate = () => {}
  let status: FileTransferStatus = FileTransferStatus.pending
  const uploads = {
    uploadFiles: vi.fn(async () => {}),
    onUpdate: (handler: (...args: any[]) => void) => ((onUpdate = handler), vi.fn()),
    listRecords: async () => [{ recordUid: 'i-1', status, files: [{ fileCid: 'cid-1' }] } as TransferRecord],
    clearRecords: vi.fn(),
  }
  return {
    upload: uploadForStudents(uploads, 'interaction', 'i-1', capture),
    clearRecords: uploads.clearRecords,
    report(next: FileTransferStatus) {
      status = next
      onUpdate()
    },
  }
}

test('a picture is there for the students once its upload has finished', async () => {
  const { upload, report, clearRecords } = startUpload()
  report(FileTransferStatus.ing)
  // Lets the handler get its records and see that the upload still runs, before the check that
  // nothing was cleared.
  await Promise.resolve()
  expect(clearRecords).not.toHaveBeenCalled()
  report(FileTransferStatus.finish)
  expect(await upload).toBe('cid-1')
  expect(clearRecords).toHaveBeenCalledWith('interaction')
})

test('an upload that the storage driver gives up fails', async () => {
  const { upload, report } = startUpload()
  // The error status rejects at once, with the path in the message, long before the time allowed
  // for silence is over.
  report(FileTransferStatus.error)
  await expect(upload).rejects.toThrow('/tmp/screen.png')
})
