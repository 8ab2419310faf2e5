import { AnsweringTimer } from '@pages/features/shared'
import { Empty } from '@pages/ui-kit'
import styles from './AllResultsView.module.css'
import type { LessonActivityResult } from './lessonResults'
import { LessonResultTable } from './LessonResultTable'

interface AllResultsViewProps {
  results: LessonActivityResult[]
  memberCount: number
}

export const AllResultsView = ({ results, memberCount }: AllResultsViewProps) => (
  <>
    <div className={styles.header}>
      <span>完成人数：{results.length}</span>
      <span>
        作答用时：
        <AnsweringTimer isStopped={memberCount > 0 && results.length === memberCount} />
      </span>
    </div>
    {results.length > 0 ? (
      <LessonResultTable results={results} scrollHeight={241} />
    ) : (
      <div className={styles.waiting}>
        <Empty image="empty" size="small" desc="学生答题中..." />
      </div>
    )}
  </>
)
