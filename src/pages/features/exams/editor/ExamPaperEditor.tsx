import { type UIEvent, useEffect, useRef } from 'react'
import { Button, useLeaveModal } from '@pages/ui-kit'
import { examQuestionStore } from '../paper/examQuestionStore'
import { Edit } from './Edit'
import styles from './ExamPaperEditor.module.css'
import { Preview } from './Preview'

const scrollableHeight = ({ scrollHeight, clientHeight }: Element) => scrollHeight - clientHeight

/** Corrects the questions of the open paper, beside what the students will see. */
export function ExamPaperEditor({ onSave }: { onSave: () => void }) {
  const leave = useLeaveModal()
  const questions = examQuestionStore((state) => state.questions)
  const preview = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const { examsBaseInfo, openedQuestions, init } = examQuestionStore.get()
    // A paper that was open when its class ended elsewhere comes back as it was left.
    if (openedQuestions.length === 0) init(examsBaseInfo?.questions)
  }, [])

  function follow({ currentTarget: list }: UIEvent) {
    const target = preview.current!
    target.scrollTop = (scrollableHeight(target) * list.scrollTop) / scrollableHeight(list)
  }

  return (
    <div className={styles.editor}>
      <Edit questions={questions} onScroll={follow} />
      <Preview questions={questions} ref={preview} />
      <footer className={styles.footer}>
        <Button onClick={() => leave()}>取 消</Button>
        <Button type="primary" onClick={onSave}>
          保 存
        </Button>
      </footer>
    </div>
  )
}
