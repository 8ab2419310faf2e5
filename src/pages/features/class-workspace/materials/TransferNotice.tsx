import { NoticeCarousel } from '@pages/features/shared'
import { ShowDetail, uploadNoticeId } from '@pages/features/transfers'
import { classWorkspaceStore, transferRecordsStore } from '@pages/files'
import styles from './TransferNotice.module.css'
import { useImportNotices } from './useImportNotices'

function close({ id }: { id: string }) {
  const { classUid, removeNotice } = classWorkspaceStore.get()
  removeNotice(id)
  transferRecordsStore.set((state) => void (state.uploadFinishStaWithClasses[classUid!] = 0))
}

/** How the imports of local files go, over the materials. */
export const TransferNotice = () => (
  <NoticeCarousel
    className={styles.notice}
    data={useImportNotices()}
    onClose={close}
    renderNotice={(notice) => (notice.id === uploadNoticeId ? <ShowDetail notice={notice} /> : notice.message)}
  />
)
