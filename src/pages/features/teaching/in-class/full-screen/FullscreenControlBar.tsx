import type { ReactNode } from 'react'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { Tooltip, ToolIcon } from '@pages/ui-kit'
import styles from './FullscreenControlBar.module.css'
import { leave } from './leaving'
import { StudentName } from './StudentScreenLabelBar'

/** Names the student who is shown alone, and leads back to the wall. */
export function FullscreenControlBar({ toolContainer }: { toolContainer: ReactNode }) {
  const students = GlobalStore((state) => state.getThumbnailStudents())
  const clipboard = CrossTeachingStore((state) => state.clipboardSyncMessage)
  return (
    <div className={styles.bar}>
      <div className={styles.student}>
        {students.length === 1 && <StudentName student={students[0]} />}
        {clipboard && <span>（{clipboard}）</span>}
      </div>
      {toolContainer}
      <Tooltip title="esc 退出全屏">
        <button type="button" className={styles.tool} aria-label="退出全屏" onClick={leave}>
          <ToolIcon name="arrows-in" fontSize={20} />
        </button>
      </Tooltip>
    </div>
  )
}
