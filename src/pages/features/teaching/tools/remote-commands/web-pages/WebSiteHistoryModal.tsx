import { Tooltip } from 'antd'
import { Button, DeleteIcon, Modal } from '@pages/ui-kit'
import type { DeviceSelection } from '../../deviceSelection'
import { historyLimit, teachingRemoteCommandStore } from '../remoteCommandStore'
import { forgetPage, openAgain } from './webPages'
import styles from './WebSiteHistoryModal.module.css'

interface WebSiteHistoryModalProps {
  selection: DeviceSelection
  onClose: () => void
}

/** Pages that were opened before. A click opens one again. */
export function WebSiteHistoryModal({ selection, onClose }: WebSiteHistoryModalProps) {
  const pages = teachingRemoteCommandStore(({ historyWebSiteList }) => historyWebSiteList)
  return (
    <Modal open width={548} title={`最近${historyLimit}条历史记录`} onClose={onClose}>
      <div className={styles.list}>
        {pages.map((page) => (
          <div key={page.id} className={styles.entry}>
            <button type="button" className={styles.page} onClick={() => void openAgain(page, selection)}>
              <Tooltip title={page.url} mouseEnterDelay={0.5}>
                <span className={styles.text}>
                  {page.desc} {page.url}
                </span>
              </Tooltip>
            </button>
            <Button type="text" title="删除" icon={<DeleteIcon />} onClick={() => forgetPage(page.id)} />
          </div>
        ))}
      </div>
    </Modal>
  )
}
