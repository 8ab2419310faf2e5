import { ApplicationPicker, useFileDialogId } from '@pages/features/shared'
import { DeviceControlStore, displayName } from '@pages/stores/device-control'
import { Button, RefreshBtn, ToolIcon } from '@pages/ui-kit'
import { ControlFrame } from '../ControlFrame'
import { closeWindow, ControlView, showView } from '../controlViews'
import { addApplication } from './addApplication'
import styles from './ApplicationWhiteList.module.css'
import { useApplicationList } from './useApplicationList'

export function ApplicationWhiteList() {
  const { shown, isLoading, selection, isChanged, sync, toggle, clear, save } = useApplicationList()
  const dialogId = useFileDialogId()
  const applications = shown.map((info) => ({ key: info.key, name: displayName(info), icoPath: info.icoPath }))
  const hasViolations = DeviceControlStore(({ violations }) => violations.records.length > 0)

  return (
    <ControlFrame
      title="应用白名单"
      hasChanges={isChanged}
      tools={<RefreshBtn onClick={sync} />}
      footer={
        <>
          {hasViolations && (
            <Button
              type="text"
              className={styles.violations}
              icon={<ToolIcon name="warning-circle" />}
              onClick={() => showView(ControlView.violations)}
            >
              违规记录
            </Button>
          )}
          <Button onClick={closeWindow}>取 消</Button>
          <Button type="primary" onClick={save}>
            {selection.length > 0 ? `确 定(${selection.length})` : '确 定'}
          </Button>
        </>
      }
    >
      <div className={styles.hint}>请选择学生可使用的应用，超出使用范围将视为违规操作</div>
      <ApplicationPicker
        applications={applications}
        selected={applications.filter(({ key }) => selection.includes(key))}
        isLoading={isLoading && applications.length === 0}
        emptyText="暂无应用，学生机上线后点击刷新即可同步"
        searchPlaceholder="搜索应用名称"
        footer={
          <Button
            type="text"
            className={styles.add}
            icon={<ToolIcon name="plus" />}
            onClick={() => void addApplication(dialogId)}
          >
            添加应用程序
          </Button>
        }
        onToggle={toggle}
        onClear={clear}
      />
    </ControlFrame>
  )
}
