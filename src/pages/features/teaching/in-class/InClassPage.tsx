import { useRef } from 'react'
import { FaultBorder, ToolBorders } from '@pages/fault-border'
import { LoadErrorEmpty } from '@pages/features/shared'
import { DeviceManager } from '@pages/features/teaching/devices'
import { InClassToolbar } from '@pages/features/teaching/tools'
import { GlobalStore } from '@pages/stores/global'
import { Empty, EmptyImage } from '@pages/ui-kit'
import { ScreenWallBottomBar } from './bottom-bar/ScreenWallBottomBar'
import { EnvDetectButton } from './environment-check/EnvDetectButton'
import { InClassHeader } from './header/InClassHeader'
import styles from './InClassPage.module.css'
import { InClassSkeleton } from './loading/InClassSkeleton'
import { useTeachingDevicesLoader } from './loading/useTeachingDevicesLoader'
import { AttendanceModal } from './notices/AttendanceModal'
import { PreemptHandleModal } from './notices/PreemptHandleModal'
import { TeachingNoticeBar } from './notices/TeachingNoticeBar'
import { DeviceSelectionStore } from './screen-wall/deviceSelectionStore'
import { ScreenWall, type ScreenWallHandle } from './screen-wall/ScreenWall'
import { useActiveStudent } from './useActiveStudent'
import { useTeachingClock } from './useTeachingClock'

/** The running class. */
export function InClassPage() {
  const wall = useRef<ScreenWallHandle>(null)
  const { devices, firstLoading, firstError, retryFetch } = useTeachingDevicesLoader()
  const isNoLoginMode = GlobalStore((state) => state.isNoLoginMode())
  useTeachingClock()
  useActiveStudent()

  if (firstLoading) return <InClassSkeleton />
  const isEmpty = isNoLoginMode && devices.length === 0 && DeviceManager.getRetryFetchDevicesCount() > 1
  return (
    <div className={styles.page}>
      <header className={styles.header}>
        <ToolBorders>
          <InClassHeader rightTool={<EnvDetectButton />} />
        </ToolBorders>
        <InClassToolbar
          getSelectedDevices={DeviceSelectionStore.get().getSelectedDevices}
          clearSelect={() => wall.current?.clearSelect()}
        />
      </header>
      <ToolBorders>
        <TeachingNoticeBar />
      </ToolBorders>
      <main className={styles.wall}>
        {isEmpty ? (
          <NoDevices />
        ) : firstError && devices.length === 0 ? (
          <LoadErrorEmpty onClick={retryFetch} />
        ) : (
          <FaultBorder>
            <ScreenWall ref={wall} data={devices} />
          </FaultBorder>
        )}
      </main>
      <ScreenWallBottomBar />
      <NoticeDialogs />
    </div>
  )
}

function NoticeDialogs() {
  const { preempt, unJoin } = DeviceSelectionStore((state) => ({
    preempt: state.studentPreemptDetailModal,
    unJoin: state.unJoinStudentDetailModal,
  }))
  const { closePreemptModal, closeUnJoinStudentDetailModal } = DeviceSelectionStore.get()
  return (
    <>
      <AttendanceModal open={unJoin.visible} onConfirm={closeUnJoinStudentDetailModal} />
      <PreemptHandleModal open={preempt.visible} mask={preempt.mask} onConfirm={closePreemptModal} />
    </>
  )
}

const NoDevices = () => (
  <Empty
    image={EmptyImage.classEmpty}
    title="暂无授课设备，请检查"
    desc={
      <>
        1.教师与学生设备是否在同一局域网
        <br />
        2.当前机房是否绑定了设备
      </>
    }
  />
)
