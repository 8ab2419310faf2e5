/*
 * Runs the uploader on an upload service kept in memory. `finish` adds a finished record and
 * reports it through the handler that `init` registered, which is why `openUploader` calls `init`
 * before it returns.
 */
import { expect, test, vi } from 'vitest'
import type { UploadFilesRequest } from '@shared/channels/transfers'
import type { TransferRecord } from '@shared/transfer-record'
import { createWallpaperUploader } from './createWallpaperUploader'

function openUploader() {
  let onUpdate = () => {}
  let finished: Partial<TransferRecord>[] = []
  const uploads = {
    uploadFiles: vi.fn(async (_request: UploadFilesRequest) => {}),
    onUpdate: (handler: (...args: any[]) => void) => ((onUpdate = handler), () => {}),
    listFinishRecords: async () => finished as TransferRecord[],
    clearRecords: vi.fn(),
  }
  const uploader = createWallpaperUploader(uploads, (path) => path.split('/').at(-1)!)
  uploader.init()
  return {
    ...uploader,
    uploads,
    finish(taskUid: string) {
      finished = [...finished, { taskUid, files: [{ fileCid: `cid-${taskUid}`, fileName: 'sea.png' } as never] }]
      onUpdate()
    },
  }
}

test('an upload ends with its own file, not with one that was there before', async () => {
  const { upload, finish, uploads } = openUploader()
  // The lookup that this starts goes on only at the `await` below, when an upload already waits;
  // 'older' is not its uid, so the record is passed over.
  finish('older')
  const uploading = upload('/pictures/sea.png')
  const [{ taskUid, files }] = uploads.uploadFiles.mock.calls[0]
  expect(files[0].name).toBe('sea.png')
  finish('another')
  finish(taskUid)
  expect(await uploading).toEqual({ fileCid: `cid-${taskUid}`, fileName: 'sea.png' })
})

test('one picture goes at a time; after a failure the next one can', async () => {
  const { upload, uploads } = openUploader()
  uploads.uploadFiles.mockRejectedValueOnce('disk full')
  const first = upload('/a.png')
  expect(() => upload('/b.png')).toThrow('invalid task')
  await expect(first).rejects.toBe('disk full')
  // The rejection has emptied `waiting`, so this is taken. The refused call threw before it
  // reached `uploadFiles`, which leaves two calls.
  void upload('/b.png')
  expect(uploads.uploadFiles).toHaveBeenCalledTimes(2)
})
