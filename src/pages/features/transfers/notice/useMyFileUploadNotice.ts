import { useEffect } from 'react'
import { cloudFilesStore, transferRecordsStore } from '@pages/files'
import { describeUploads, uploadNoticeId } from './describeUploads'

const words = { running: '份上传中', finished: '份上传完成', failed: '份上传失败' }

/** The notices over the teacher's own files, with one that tells how the uploads go. */
export function useMyFileUploadNotice() {
  const message = transferRecordsStore((state) => describeUploads(state.uploadRecords, state.uploadFinishSta, words))
  useEffect(() => {
    if (message) cloudFilesStore.get().pushNotice({ id: uploadNoticeId, message })
    else cloudFilesStore.get().removeNotice(uploadNoticeId)
  }, [message])
  return cloudFilesStore((state) => state.notices)
}
