import { useEffect, useState } from 'react'
import { AccUploadClient } from '@pages/channels'
import type { TeachingDevice } from '@pages/classroom'
import { useFileDrop } from '@pages/features/cloud-files'
import { RootDirType } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { Button, ChevronDownSmallIcon, Dropdown, InfoCircleIcon, Modal } from '@pages/ui-kit'
import { FileTransferStatus, type TransferRecord } from '@shared/transfer-record'
import { DistributionRecordTable } from './DistributionRecordTable'
import { distributionStore } from './distributionStore'
import styles from './FileDistributionModal.module.css'
import { useFileDistribution } from './useFileDistribution'

interface FileDistributionModalProps {
  getSelectedDevices: () => TeachingDevice[]
  onClose: () => void
}

/** What still runs is given up. Students keep what they have. */
function clearDistribution() {
  distributionStore.get().clear()
  AccUploadClient.clearRecords(RootDirType.fileDistribution)
}

const isUnderWay = ({ status }: TransferRecord) =>
  status === FileTransferStatus.ing || status === FileTransferStatus.pending

const stopQuestion = {
  title: '文件仍在下发中，确认关闭？',
  content: '关闭后，尚未送达的文件将停止下发',
  stayText: '继续下发',
  leaveText: '停止下发',
}

/** A distribution lasts as long as this dialog. */
export function FileDistributionModal({ getSelectedDevices, onClose }: FileDistributionModalProps) {
  /** A command that took long may clear the wall's selection meanwhile. */
  const [selected] = useState(getSelectedDevices)
  const distribution = useFileDistribution(selected)
  const isRunning = distributionStore(({ resources }) => resources.some(isUnderWay))
  const { setContainer } = useFileDrop(distribution.dragUploadFiles)
  useEffect(() => {
    clearDistribution()
    return clearDistribution
  }, [])

  const title = selected.length > 0 ? `${selected.length}台学生设备将收到下发的资料` : '下发资料'
  return (
    <Modal open border width={548} title={title} hasChanges={isRunning} leaveQuestion={stopQuestion} onClose={onClose}>
      <div ref={setContainer} className={styles.body}>
        <div className={styles.tools}>
          <DistributionTip />
          <UploadBtn {...distribution} />
        </div>
        <DistributionRecordTable {...distribution} />
      </div>
    </Modal>
  )
}

function DistributionTip() {
  const isNoLoginMode = GlobalStore((state) => state.isNoLoginMode())
  return (
    <div className={styles.tip}>
      <InfoCircleIcon className={styles.tipIcon} />
      {isNoLoginMode ? '将文件添加至弹窗内，即可发送给学生' : '下发的资料如需支持跨堂保留，可在云文件-资料中下发'}
    </div>
  )
}

type UploadBtnProps = Pick<ReturnType<typeof useFileDistribution>, 'distributeFile' | 'distributeDir'>

function UploadBtn({ distributeFile, distributeDir }: UploadBtnProps) {
  const items = [
    { key: 'files', label: '选择文件', onClick: () => void distributeFile() },
    { key: 'folders', label: '选择文件夹', onClick: () => void distributeDir() },
  ]
  return (
    <Dropdown
      trigger={['click']}
      placement="bottomRight"
      align={{ offset: [0, 24] }}
      menu={{ items, style: { minWidth: 120 } }}
    >
      <Button type="primary">
        下发 <ChevronDownSmallIcon />
      </Button>
    </Dropdown>
  )
}
