/*
 * Shows the questions as read-only text, each with its type, options, answers and score. The ref
 * goes to the list, whose scroll position the editor sets. Items are memoised, so a change to one
 * question redraws that item alone, provided the others keep their objects.
 */
import { forwardRef, memo } from 'react'
import { joinClasses } from '@pages/ui-kit'
import { type ExamQuestion, examQuestionTypeTexts } from '../paper/examQuestion'
import editorStyles from './ExamPaperEditor.module.css'
import styles from './Preview.module.css'

export const Preview = forwardRef<HTMLDivElement, { questions: ExamQuestion[] }>(function Preview({ questions }, ref) {
  return (
    <section className={editorStyles.section}>
      <div className={editorStyles.header}>实时预览</div>
      <div ref={ref} className={joinClasses(editorStyles.list, editorStyles.preview)}>
        {questions.map((question, index) => (
          <PreviewItem key={question.quesUid} question={question} number={index + 1} />
        ))}
      </div>
    </section>
  )
})

interface PreviewItemProps {
  question: ExamQuestion
  /** Counts from 1. */
  number: number
}

/**
 * The number is a prop of its own: after a deletion the items behind it are redrawn, though their
 * questions are the same objects.
 */
const PreviewItem = memo(function PreviewItem({ question, number }: PreviewItemProps) {
  // Answers A and C show as A、C. A score that isn't a whole number, such as the NaN of an empty
  // field, shows as 无.
  const { quesType, optionDtos, correctAnswerArray, quesScore } = question
  return (
    <article className={styles.question}>
      <span className={editorStyles.tag}>{examQuestionTypeTexts[quesType]}</span>
      <PreviewTitle question={question} number={number} />
      {optionDtos.map(({ optionUid, option, optionsContent }) => (
        <div key={optionUid}>
          {option}.{optionsContent}
        </div>
      ))}
      <div className={styles.answer}>
        <div className={styles.answerTitle}>答案解析</div>
        <dl className={styles.timeline}>
          <dt>答案</dt>
          <dd>{correctAnswerArray.join('、')}</dd>
          <dt>分值</dt>
          <dd>{Number.isInteger(quesScore) ? `${quesScore}分` : '无'}</dd>
        </dl>
      </div>
    </article>
  )
})

/**
 * React inserts quesContent as text, so tags in it would be displayed, not rendered.
 */
const PreviewTitle = ({ question, number }: PreviewItemProps) => (
  <div className={styles.title}>
    {number}、{question.quesContent}
  </div>
)
