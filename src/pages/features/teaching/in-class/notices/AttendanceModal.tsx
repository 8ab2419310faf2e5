import { useStudentAttendance } from '@pages/features/teaching/class-choice/useStudentAttendance'
import { Button, Modal } from '@pages/ui-kit'
import { DeviceSelectionStore } from '../screen-wall/deviceSelectionStore'
import styles from './noticeDialogs.module.css'
import { useCloseWithClass } from './useCloseWithClass'
import { usePendingPreemptions } from './useTeachingNotices'

/** Who has come into the class. */
export function AttendanceModal({ open, onConfirm }: { open: boolean; onConfirm: () => void }) {
  useCloseWithClass(onConfirm)
  const { joinedStudents, unJoinStudents } = useStudentAttendance()
  const pending = new Set(usePendingPreemptions().map(({ studentUid }) => studentUid))
  return (
    <Modal open={open} title="学生进入课堂情况" width={548} onClose={onConfirm}>
      <div className={styles.head}>未进入（{unJoinStudents.length}位）：</div>
      <div className={styles.names}>{unJoinStudents.map(({ studentName }) => studentName).join('、') || '无'}</div>
      <div className={styles.head}>
        已进入（{joinedStudents.length}位）：
        {pending.size > 0 && <span className={styles.preempted}>姓名被抢占</span>}
      </div>
      <div className={styles.names}>
        {joinedStudents.length === 0 && '无'}
        {joinedStudents.map(({ studentUid, studentName }, index) => (
          <span key={studentUid}>
            <span className={pending.has(studentUid) ? styles.highlight : undefined}>{studentName}</span>{' '}
            {index < joinedStudents.length - 1 && '、'}
          </span>
        ))}
      </div>
      <div className={styles.footer}>
        {pending.size > 0 && (
          <Button onClick={() => DeviceSelectionStore.get().openPreemptModal(false)}>处理抢占情况</Button>
        )}
        <Button type="primary" onClick={onConfirm}>
          确 定
        </Button>
      </div>
    </Modal>
  )
}
