import { useEffect } from 'react'
import { cloudFilesStore, transferRecordsStore } from '@pages/features/cloud-files'
import { FileTransferStatus as Status, type TransferRecord } from '@shared/transfer-record'

export const uploadNoticeId = 'upload-transfer-noticeId'

/** Empty when there is nothing to tell. */
function describeUploads(uploads: TransferRecord[], finished: number): string {
  const count = (...statuses: Status[]) => uploads.filter(({ status }) => statuses.includes(status)).length
  const parts: [number, string][] = [
    [count(Status.ing, Status.pending), '份上传中'],
    [finished, '份上传完成'],
    [count(Status.error), '份上传失败'],
  ]
  return parts
    .filter(([number]) => number > 0)
    .map((part) => part.join(''))
    .join('，')
}

/** The notices over the teacher's own files, with one that tells how the uploads go. */
export function useMyFileUploadNotice() {
  const message = transferRecordsStore((state) => describeUploads(state.uploadRecords, state.uploadFinishSta))
  useEffect(() => {
    if (message) cloudFilesStore.get().pushNotice({ id: uploadNoticeId, message })
    else cloudFilesStore.get().removeNotice(uploadNoticeId)
  }, [message])
  return cloudFilesStore((state) => state.notices)
}
