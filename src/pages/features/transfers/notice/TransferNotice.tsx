import { NoticeCarousel } from '@pages/features/shared'
import { cloudFilesStore, type FileNotice, transferRecordsStore } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { Button, ToolIcon } from '@pages/ui-kit'
import styles from './TransferNotice.module.css'
import { uploadNoticeId } from './describeUploads'
import { useMyFileUploadNotice } from './useMyFileUploadNotice'

/** How the uploads go, over the teacher's own files. */
export function TransferNotice() {
  const notices = useMyFileUploadNotice()
  function close({ id }: FileNotice) {
    cloudFilesStore.get().removeNotice(id)
    transferRecordsStore.set({ uploadFinishSta: 0 })
  }
  return (
    <NoticeCarousel
      data={notices}
      onClose={close}
      className={styles.notice}
      renderNotice={(notice) => (notice.id === uploadNoticeId ? <ShowDetail notice={notice} /> : notice.message)}
    />
  )
}

/** A notice of transfers with the way to their records. */
export const ShowDetail = ({ notice }: { notice: Pick<FileNotice, 'message'> }) => (
  <span className={styles.detail}>
    {notice.message}
    <Button type="link" onClick={() => GlobalStore.get().toggleFileTransferModal(true)}>
      查看 <ToolIcon name="caret-right" fontSize={12} />
    </Button>
  </span>
)
