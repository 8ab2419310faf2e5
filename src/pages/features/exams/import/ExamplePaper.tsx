/*
 * Draws a sample exam page from three fixed questions. The flag moves the answers: false puts one
 * under each question, true gathers them in a block at the end, numbered by position to match the
 * numbers in the question lines.
 */
import styles from './ExamplePaper.module.css'

/**
 * Letters of several right options run together: AC means A and C, since 14 and 30 are even.
 */
const questions = [
  { lines: ['1. 下列哪个城市是中国的首都？', 'A. 上海　　B. 北京　　C. 广州'], answer: 'B', type: '单选题' },
  { lines: ['2. 下列哪些数是偶数？', 'A. 14　　B. 27　　C. 30'], answer: 'AC', type: '多选题' },
  { lines: ['3. 地球绕着太阳转。', 'A. 对　　B. 错'], answer: 'A', type: '判断题' },
]

/** A page of a Word file with questions; the answers stand with them, or together at the end. */
export const ExamplePaper = ({ hasAnswersLast }: { hasAnswersLast: boolean }) => (
  <div className={styles.paper} role="img" aria-label="文档示例">
    {questions.map(({ lines, answer, type }) => (
      <div key={lines[0]}>
        {lines.map((line) => (
          <p key={line}>{line}</p>
        ))}
        <p className={styles.marked}>【{type}】</p>
        {!hasAnswersLast && <p className={styles.marked}>【答案】{answer}</p>}
        <p className={styles.marked}>【分值】5</p>
      </div>
    ))}
    {hasAnswersLast && (
      <div>
        <p className={styles.marked}>【答案区】</p>
        {questions.map(({ answer }, index) => (
          <p key={index} className={styles.marked}>
            {index + 1}. {answer}
          </p>
        ))}
      </div>
    )}
  </div>
)
