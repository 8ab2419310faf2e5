import { type ReactElement, useState } from 'react'
import { DeviceDisplayKey, DeviceSortKey } from '@pages/classroom'
import {
  checkHasDevices,
  deviceDisplayOptions,
  deviceSortOptions,
  hasBoundStudent,
  hasSeatCode,
  runningClass,
} from '@pages/features/teaching/devices'
import { DeviceItemManager } from '@pages/features/teaching/seating'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { Button, DropdownSelect, showMessage, ToolIcon } from '@pages/ui-kit'
import styles from './ScreenWallBottomBar.module.css'

/** How the wall is ordered and drawn. */
export const ScreenWallBottomBar = () => (
  <footer className={styles.bar}>
    <SortSelect />
    <i className={styles.divider} />
    <DisplayInfoSelect />
    <i className={styles.divider} />
    <ZoomTool />
    <i className={styles.divider} />
    <LayoutLockTool />
  </footer>
)

function SortSelect() {
  const sortKey = GlobalStore((state) => state.teachingDeviceSortKey)
  function sort(key: DeviceSortKey) {
    if (key === DeviceSortKey.seat && !hasSeatCode(GlobalStore.get().teachingDevices)) {
      return showMessage({ msg: '学生设备无座位编号，无法排序' })
    }
    GlobalStore.set({ teachingDeviceSortKey: key })
    DeviceItemManager.sort(DeviceItemManager.getAllDeviceItems())
  }
  return (
    <ToolSelect options={deviceSortOptions} selectedKey={sortKey} onSelect={sort}>
      <ToolIcon name="sort-ascending" />
      排序
    </ToolSelect>
  )
}

function DisplayInfoSelect() {
  const { displayKey, isNoLoginMode } = GlobalStore((state) => ({
    displayKey: state.teachingDeviceDisplayInfoKey,
    isNoLoginMode: state.isNoLoginMode(),
  }))
  const options = deviceDisplayOptions.filter(({ key }) => !isNoLoginMode || key !== DeviceDisplayKey.name)
  const shown = options.find(({ key }) => key === displayKey) ?? options[0]

  function show(key: DeviceDisplayKey) {
    const { teachingDevices } = GlobalStore.get()
    if (key === DeviceDisplayKey.seat && !hasSeatCode(teachingDevices)) {
      return showMessage({ msg: '学生设备无座位编号，无法显示' })
    }
    if (key === DeviceDisplayKey.name && !hasBoundStudent(teachingDevices)) {
      return showMessage({ msg: '学生设备无学生姓名，无法显示' })
    }
    GlobalStore.set({ teachingDeviceDisplayInfoKey: key })
    runningClass.discussion.notifyStudentUpdateDisplayKey(GlobalStore.get().getOnlineDevices())
  }
  return (
    <ToolSelect options={options} selectedKey={shown.key} onSelect={show}>
      <ToolIcon name="identification-card" />
      信息
    </ToolSelect>
  )
}

function ZoomTool() {
  const disabled = CrossTeachingStore((state) => Boolean(state.deviceItemLayoutLock))
  return (
    <>
      <Button
        type="text"
        disabled={disabled}
        icon={<ToolIcon name="magnifying-glass-minus" />}
        onClick={DeviceItemManager.zoomOut}
      >
        缩小
      </Button>
      <Button
        type="text"
        disabled={disabled}
        icon={<ToolIcon name="magnifying-glass-plus" />}
        onClick={DeviceItemManager.zoomIn}
      >
        放大
      </Button>
    </>
  )
}

function LayoutLockTool() {
  const isLocked = CrossTeachingStore((state) => Boolean(state.deviceItemLayoutLock))
  return (
    <Button
      type="text"
      icon={<ToolIcon name={isLocked ? 'lock-simple-open' : 'lock-simple'} />}
      onClick={isLocked ? DeviceItemManager.unLockLayout : DeviceItemManager.lockLayout}
    >
      {isLocked ? '取消' : '锁定'}
    </Button>
  )
}

interface ToolSelectProps<Key> {
  options: { key: Key; label: string }[]
  selectedKey: Key | undefined
  onSelect: (key: Key) => void
  children: [icon: ReactElement, label: string]
}

/** A tool that opens a list, once there is a device to apply it to. */
function ToolSelect<Key extends string>({ options, selectedKey, onSelect, children }: ToolSelectProps<Key>) {
  const [isOpen, setOpen] = useState(false)
  const [icon, label] = children
  return (
    <DropdownSelect
      trigger={['click']}
      open={isOpen}
      onOpenChange={(open) => setOpen(open && checkHasDevices())}
      data={options}
      getkey={({ key }) => key}
      selected={options.filter(({ key }) => key === selectedKey)}
      onSelectChange={([option]) => onSelect(option.key)}
      onItemRender={(option) => option.label}
      className={styles.choices}
      style={{ height: 40 * options.length }}
    >
      <Button type="text" icon={icon}>
        {label}
        <ToolIcon name="caret-down" className={styles.caret} />
      </Button>
    </DropdownSelect>
  )
}
