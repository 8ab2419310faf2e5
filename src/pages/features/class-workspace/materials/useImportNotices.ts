import { useEffect } from 'react'
import { classUidOf, describeUploads, uploadNoticeId } from '@pages/features/transfers'
import { classWorkspaceStore, transferRecordsStore } from '@pages/files'

const words = { running: '份文件正在导入中', finished: '份文件导入完成', failed: '份文件导入失败' }

/** The notices over the materials, with one that tells how the imports of the class go. */
export function useImportNotices() {
  const classUid = classWorkspaceStore((workspace) => workspace.classUid!)
  const message = transferRecordsStore(({ uploadRecords, uploadFinishStaWithClasses: finished }) => {
    const imports = uploadRecords.filter((record) => classUidOf(record) === classUid)
    return describeUploads(imports, finished[classUid] ?? 0, words)
  })
  useEffect(() => {
    if (message) classWorkspaceStore.get().pushNotice({ id: uploadNoticeId, message })
    else classWorkspaceStore.get().removeNotice(uploadNoticeId)
  }, [message])
  return classWorkspaceStore((workspace) => workspace.notices)
}
