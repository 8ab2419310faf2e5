import { RankBadge } from '@pages/features/shared'
import { CheckIcon, CloseIcon, DataTable, EllipsisText } from '@pages/ui-kit'
import { type CorrectCounts, type LessonActivityResult, percentText, secondsText } from './lessonResults'
import styles from './LessonResultTable.module.css'

interface LessonResultTableProps {
  results: LessonActivityResult[]
  /** Rows scroll within so many pixels; without it, all are there. */
  scrollHeight?: number
}

export const LessonResultTable = ({ results, scrollHeight }: LessonResultTableProps) => (
  <DataTable<LessonActivityResult>
    className={styles.table}
    size="small"
    rowKey="answerUserId"
    dataSource={results}
    pagination={false}
    scroll={scrollHeight ? { y: scrollHeight } : undefined}
    columns={[
      { title: '名次', width: 96, align: 'center', render: (_, _row, index) => <RankBadge place={index} /> },
      { title: '学生', render: (_, { answerUsername }) => <EllipsisText text={answerUsername} ellipsis /> },
      {
        title: results[0]?.showCorrectData ? '结果' : '正确率',
        render: (_, { correctData, innerCorrectRate }) =>
          correctData ? <CorrectCountCell counts={correctData} /> : percentText(innerCorrectRate),
      },
      { title: '用时', width: 96, render: (_, { answerDurationMS }) => secondsText(answerDurationMS) },
    ]}
  />
)

const CorrectCountCell = ({ counts: { rightNum, errorNum } }: { counts: CorrectCounts }) => (
  <span className={styles.counts}>
    <span className={rightNum > 0 ? styles.right : styles.none}>
      <CheckIcon /> {rightNum}
    </span>
    <span className={errorNum > 0 ? styles.wrong : styles.none}>
      <CloseIcon /> {errorNum}
    </span>
  </span>
)
