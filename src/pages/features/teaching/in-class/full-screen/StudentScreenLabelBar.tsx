import { BindMode, type TeachingDevice } from '@pages/classroom'
import { GlobalStore } from '@pages/stores/global'
import styles from './StudentScreenLabelBar.module.css'

/** Without login, the device's address is its name. */
export function StudentName({ student }: { student: TeachingDevice }) {
  const isNoLoginMode = GlobalStore((state) => state.isNoLoginMode())
  return (
    <>
      <span className={styles.name}>{student.bindUserName}</span>
      {!isNoLoginMode && student.bindMode !== BindMode.noLogin && <span>{student.ip}</span>}
    </>
  )
}

export const StudentScreenLabelBar = ({ student }: { student: TeachingDevice }) => (
  <div className={styles.bar}>
    <StudentName student={student} />
  </div>
)
