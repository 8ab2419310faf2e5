import { DeviceStatus, type Size, TeachingActivityType, type ThumbnailScreen } from '@pages/classroom'
import { StatusLabel, StudentBlackScreenLabel, StudentDemoLabel } from '@pages/features/shared'
import { getShownTeachingType } from '@pages/features/teaching/devices'
import { ScreenPlayer } from '@pages/screen-player'
import { GlobalStore } from '@pages/stores/global'
import { Empty, EmptyImage, joinClasses } from '@pages/ui-kit'
import { useIsPresenting } from '../screen-wall/presenters'
import { RemoteControlView } from './RemoteControlView'
import { StudentScreenLabelBar } from './StudentScreenLabelBar'
import styles from './ThumbnailScreenCell.module.css'

const labelHeightPx = 32

interface ThumbnailScreenCellProps {
  thumbnailScreen: ThumbnailScreen
  size: Size
  /** Names the student beside the picture. */
  showBottomTool: boolean
}

export function ThumbnailScreenCell({ thumbnailScreen, size, showBottomTool }: ThumbnailScreenCellProps) {
  const uid = thumbnailScreen.student?.teachingDeviceUid
  const student = GlobalStore((state) => (uid ? state.getThumbnailStudent(uid) : undefined))
  const isPresenting = useIsPresenting(uid, TeachingActivityType.student_broadcast)
  if (!student) return null

  const isInCall = student.allIngTeachingTypes?.includes(TeachingActivityType.faceTime)
  const shownType = getShownTeachingType(student)
  const picture = { width: size.width, height: size.height - (showBottomTool ? labelHeightPx : 0) }
  const { videoShm } = thumbnailScreen
  return (
    <div className={joinClasses(styles.cell, showBottomTool && styles.inGrid)} style={size}>
      <div className={styles.picture} style={picture}>
        {student.deviceStatus !== DeviceStatus.connected ? (
          <div className={styles.offline}>
            <Empty image={EmptyImage.networkError} desc="网络异常，请稍后再试" />
          </div>
        ) : shownType === TeachingActivityType.black_screen ? (
          <div className={styles.labels}>
            <StudentBlackScreenLabel />
          </div>
        ) : shownType === TeachingActivityType.remoteControl ? (
          <RemoteControlView width={size.width} videoShm={videoShm} teachingDeviceUid={student.teachingDeviceUid} />
        ) : (
          <ScreenPlayer videoShm={videoShm} displayWidth={picture.width} displayHeight={picture.height} />
        )}
        <div className={styles.labels}>
          {isPresenting && <StudentDemoLabel />}
          {isInCall && <StatusLabel text={`正在与${student.bindUserName}通话`} />}
        </div>
      </div>
      {showBottomTool && <StudentScreenLabelBar student={student} />}
    </div>
  )
}
