import { useState } from 'react'
import { ApplicationPicker, useIsOpen } from '@pages/features/shared'
import { Button, Modal, ToolIcon } from '@pages/ui-kit'
import type { StudentApplication } from '@shared/studentApplications'
import { type DeviceSelection, describeTargets } from '../../deviceSelection'
import dialog from '../dialogs.module.css'
import { teachingRemoteCommandStore } from '../remoteCommandStore'
import styles from './RemoteAppLaunchModal.module.css'
import { startApplications } from './startApplications'
import { useStudentAppList } from './useStudentAppList'

const maxApps = 5

interface RemoteAppLaunchModalProps {
  selection: DeviceSelection
  onCustom: () => void
  onHistory: () => void
  onClose: () => void
}

const toEntry = ({ path, name, icoPath }: StudentApplication) => ({ key: path, name, icoPath, path })

/** Starts applications that the students have. */
export function RemoteAppLaunchModal({ selection, onCustom, onHistory, onClose }: RemoteAppLaunchModalProps) {
  const { apps, isLoading } = useStudentAppList()
  const [chosen, setChosen] = useState<StudentApplication[]>([])
  const hasHistory = teachingRemoteCommandStore(({ historyManualRunAppList }) => historyManualRunAppList.length > 0)
  const isOpen = useIsOpen()

  function toggle(path: string, isTicked: boolean) {
    const others = chosen.filter((app) => app.path !== path)
    setChosen(isTicked ? [...others, ...apps.filter((app) => app.path === path)] : others)
  }
  async function start() {
    if ((await startApplications(chosen, selection)) && isOpen()) onClose()
  }

  return (
    <Modal
      open
      width={640}
      closable={false}
      title={`${describeTargets(selection.getSelectedDevices())}需启动的应用`}
      contentClassName={styles.content}
    >
      <ApplicationPicker
        applications={apps.map(toEntry)}
        selected={chosen.map(toEntry)}
        isLoading={isLoading}
        limit={maxApps}
        searchPlaceholder="搜索应用程序"
        emptyText="未能获取学生机的应用，请确认有学生机在线，或使用自定义规则"
        onToggle={toggle}
        onClear={() => setChosen([])}
      />
      <div className={dialog.footer}>
        <div className={dialog.links}>
          <Button type="text" icon={<ToolIcon name="terminal-window" />} onClick={onCustom}>
            自定义规则
          </Button>
          {hasHistory && (
            <Button type="text" icon={<ToolIcon name="clock" />} onClick={onHistory}>
              历史命令
            </Button>
          )}
        </div>
        <Button onClick={onClose}>取 消</Button>
        <Button type="primary" disabled={chosen.length === 0} onClick={() => void start()}>
          远程启动
        </Button>
      </div>
    </Modal>
  )
}
