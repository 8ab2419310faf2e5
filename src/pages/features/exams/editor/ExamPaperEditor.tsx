import { type UIEvent, useEffect, useRef, useState } from 'react'
import { Button, joinClasses, useLeaveModal } from '@pages/ui-kit'
import { examQuestionStore } from '../paper/examQuestionStore'
import { Edit } from './Edit'
import styles from './ExamPaperEditor.module.css'
import { Preview } from './Preview'

const scrollableHeight = ({ scrollHeight, clientHeight }: Element) => scrollHeight - clientHeight

/** Corrects the questions of the open paper, beside what the students will see. */
export function ExamPaperEditor({ onSave }: { onSave: () => Promise<void> }) {
  const leave = useLeaveModal()
  const questions = examQuestionStore((state) => state.questions)
  const preview = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const { examsBaseInfo, openedQuestions, init } = examQuestionStore.get()
    // A paper that was open when its class ended elsewhere comes back as it was left.
    if (openedQuestions.length === 0) init(examsBaseInfo?.questions)
  }, [])

  const [isSaving, setSaving] = useState(false)
  function save() {
    setSaving(true)
    void onSave().finally(() => setSaving(false))
  }

  function follow({ currentTarget: list }: UIEvent) {
    const target = preview.current!
    target.scrollTop = (scrollableHeight(target) * list.scrollTop) / scrollableHeight(list)
  }

  return (
    // What was written now would be lost with the paper that closes once it is saved.
    <div className={joinClasses(styles.editor, isSaving && styles.saving)} {...(isSaving && { inert: '' })}>
      <Edit questions={questions} onScroll={follow} />
      <Preview questions={questions} ref={preview} />
      <footer className={styles.footer}>
        <Button onClick={() => leave()}>取 消</Button>
        <Button type="primary" onClick={save}>
          保 存
        </Button>
      </footer>
    </div>
  )
}
