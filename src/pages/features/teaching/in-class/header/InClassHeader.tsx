import { Popover } from 'antd'
import { type ReactNode, useState } from 'react'
import { DeviceManager } from '@pages/features/teaching/devices'
import { GlobalStore } from '@pages/stores/global'
import { Button, Tooltip, ToolIcon } from '@pages/ui-kit'
import styles from './InClassHeader.module.css'
import { TempDeviceAddDialog } from './TempDeviceAddDialog'
import { useTempDeviceAdd } from './useTempDeviceAdd'

/** The room of the running class; the pointer on it brings up who is there. */
export function InClassHeader({ rightTool }: { rightTool?: ReactNode }) {
  const [isOpen, setOpen] = useState(false)
  const { addVisible, showAddModal, closeAddModal, addDevice } = useTempDeviceAdd(fetchDevices)
  const room = GlobalStore((state) => state.inClassInfo?.groupInfo.groupName)
  if (room === undefined) return null
  return (
    <div className={styles.header}>
      <Popover
        open={isOpen}
        // The pointer still rests on what closes, which would open it again over the dialog.
        onOpenChange={(open) => setOpen(open && !addVisible)}
        placement="bottomLeft"
        arrow={false}
        content={
          <ClassFacts
            room={room}
            onAdd={() => {
              setOpen(false)
              showAddModal()
            }}
          />
        }
      >
        <span className={styles.room}>{room}</span>
      </Popover>
      {rightTool}
      {addVisible && <TempDeviceAddDialog onClose={closeAddModal} onConfirm={addDevice} />}
    </div>
  )
}

/** Newly added devices come with the class's list. Its failure is told by the manager. */
const fetchDevices = () => void DeviceManager.fetchNewDevices().catch(() => {})

function ClassFacts({ room, onAdd }: { room: string; onAdd: () => void }) {
  const { isLoginMode, className, students, devices } = GlobalStore((state) => ({
    isLoginMode: state.isLoginMode(),
    className: state.inClassInfo?.classInfo.className,
    students: state.inClassInfo?.students,
    devices: state.teachingDevices,
  }))
  const present = new Set(devices.map(({ bindUserUid }) => bindUserUid))
  const joined = students?.filter(({ studentUid }) => present.has(studentUid)).length ?? 0
  return (
    <div className={styles.facts}>
      <div>机房：{room}</div>
      {isLoginMode && <div>班级：{className}</div>}
      {isLoginMode && (
        <div>
          人数：{joined}/{students?.length ?? 0}人{'\u00A0 '}已进入
        </div>
      )}
      <div className={styles.devices}>
        设备：{devices.length}台
        {isLoginMode && (
          <>
            <Tooltip
              placement="bottom"
              title={
                <>
                  临时设备不会被保存在该机房
                  <br />
                  的设备信息中
                </>
              }
            >
              <ToolIcon name="info" className={styles.info} />
            </Tooltip>
            <Button type="link" onClick={onAdd}>
              添加临时设备
            </Button>
          </>
        )}
      </div>
    </div>
  )
}
