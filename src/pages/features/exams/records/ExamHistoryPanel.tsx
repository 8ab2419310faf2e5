import dayjs from 'dayjs'
import { LoadErrorEmpty } from '@pages/features/shared'
import { Button, EllipsisText, Empty, Spin } from '@pages/ui-kit'
import styles from './ExamHistoryPanel.module.css'
import { type ExamRecord, examRatingStore } from './examRatingStore'
import { useExamRecords } from './useExamRecords'

export function ExamHistoryPanel() {
  const { resources, hasFailed, load } = useExamRecords()
  return (
    <div className={styles.panel}>
      {!resources && hasFailed ? <LoadErrorEmpty onClick={() => void load()} /> : <ExamRecordList data={resources} />}
    </div>
  )
}

function ExamRecordList({ data }: { data?: ExamRecord[] }) {
  if (!data) {
    return (
      <div className={styles.loading}>
        <Spin />
      </div>
    )
  }
  if (data.length === 0) return <Empty image="fileEmpty" title="暂无考试记录" />
  return (
    <div className={styles.list}>
      {data.map((exam) => (
        <ExamRecordItem key={exam.examUid} exam={exam} />
      ))}
    </div>
  )
}

const ExamRecordItem = ({ exam }: { exam: ExamRecord }) => (
  <article className={styles.exam}>
    <EllipsisText className={styles.name} text={exam.examName} ellipsis />
    <dl className={styles.facts}>
      <div>
        <dt>已考人数</dt>
        <dd>{exam.studentNum ?? 0}人</dd>
      </div>
      <div>
        <dt>考试时间</dt>
        <dd>{dayjs.unix(exam.startTime).format('YYYY.MM.DD HH:mm')}</dd>
      </div>
    </dl>
    <Button type="primary" onClick={() => examRatingStore.set({ examsInfo: exam })}>
      查 看
    </Button>
  </article>
)
