/*
 * Lists the questions for editing, below a count of those that pass the check and, if there are
 * any, of those that fail: with 8 of 10 passing it shows 8 and 2. Items are keyed by quesUid, so
 * the fields keep their texts when a question above is deleted.
 */
import type { UIEventHandler } from 'react'
import type { ExamQuestion } from '../paper/examQuestion'
import { EditItem } from './EditItem'
import styles from './ExamPaperEditor.module.css'

export function Edit({ questions, onScroll }: { questions: ExamQuestion[]; onScroll: UIEventHandler }) {
  const successCount = questions.filter(({ checkSuccess }) => checkSuccess).length
  const faultyCount = questions.length - successCount
  return (
    <section className={styles.section}>
      <div className={styles.header}>
        成功识别<b>{successCount}</b>题
        {faultyCount > 0 && (
          <>
            ，其中 <b className={styles.faulty}>{faultyCount}</b>不符合规范，请调整
          </>
        )}
      </div>
      <div className={styles.list} onScroll={onScroll}>
        {questions.map((question, index) => (
          <EditItem key={question.quesUid} question={question} number={index + 1} />
        ))}
      </div>
    </section>
  )
}
