import { useState } from 'react'
import { TeachingActivityType } from '@pages/classroom'
import { HomeworkCollectDetailModal } from '@pages/features/teaching/in-class/notices/HomeworkCollectDetailModal'
import { LookButton } from '@pages/features/teaching/in-class/notices/LookButton'
import { useHomeworkSubmissions } from '@pages/features/teaching/in-class/notices/useHomework'
import { useActivityButtonStatus } from './activitySwitches'
import styles from './HomeworkCollectLabel.module.css'

/** How far the collection of homework has come. */
export function HomeworkCollectLabel() {
  const [isOpen, setOpen] = useState(false)
  const { students, submitted } = useHomeworkSubmissions()
  if (useActivityButtonStatus(TeachingActivityType.homework) === 'normal') return null
  return (
    <span className={styles.label}>
      收取中：已收取{submitted.length}/{students.length}位作业
      <LookButton onClick={() => setOpen(true)} />
      <HomeworkCollectDetailModal open={isOpen} showDetailBtn={false} onConfirm={() => setOpen(false)} />
    </span>
  )
}
