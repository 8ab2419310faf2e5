/*
 * Leads from a Word file to a stored paper in two views of one dialog. While title is undefined
 * the import view is shown; the parsed questions then go into examQuestionStore, and the title
 * brings up the editor. Going back clears the store and the title, and a successful save closes
 * the dialog and offers to open the exam settings.
 */
import { useEffect, useState } from 'react'
import type { ParsedExamQuestion } from '@shared/channels/examParse'
import { onceClassEnds } from '@pages/features/shared'
import { Confirm, Modal, showMessage } from '@pages/ui-kit'
import { BackTitle } from '../BackTitle'
import { ExamPaperEditor } from '../editor/ExamPaperEditor'
import { examQuestionStore } from '../paper/examQuestionStore'
import { saveExamPaper } from '../paper/saveExamPaper'
import { startExamsCacheStorage } from '../run/startExamsCacheStorage'
import styles from './Create.module.css'
import { ExamImportSteps } from './ExamImportSteps'
import { ExamSampleTabs } from './ExamSampleTabs'
import { ExamTitleInput } from './ExamTitleInput'
import { teachingExamStore } from './teachingExamStore'

function close() {
  examQuestionStore.set({ importModalVisible: false })
  examQuestionStore.get().clear()
}

/** Makes a paper from the questions of a Word file. */
export function Create() {
  // A paper that was left unsaved is still in the store, so its title leads straight back to the
  // editor.
  const [title, setTitle] = useState(examQuestionStore.get().examsBaseInfo?.title)
  useEffect(() => {
    void teachingExamStore.get().fetchExamsSampleList()
  }, [])

  function edit(examName: string, questions: ParsedExamQuestion[]) {
    // The editor takes its questions from examsBaseInfo when it mounts, so they must be stored by
    // the time the title switches the view.
    examQuestionStore.set({ examsBaseInfo: { title: examName, questions } })
    setTitle(examName)
  }
  function importAgain() {
    examQuestionStore.get().clear()
    setTitle(undefined)
  }

  // Only undefined leads to the import; an empty title would still open the editor.
  if (title === undefined) {
    return (
      <Modal open title="批量导入习题" width={960} onClose={close}>
        <ImportView onImported={edit} />
      </Modal>
    )
  }
  return (
    <Modal open title={<BackTitle text={title} onBack={importAgain} />} width={960} hasChanges onClose={close}>
      <ExamPaperEditor onSave={savePaper} />
    </Modal>
  )
}

function ImportView({ onImported }: { onImported: (examName: string, questions: ParsedExamQuestion[]) => void }) {
  // Held above the steps because it is needed twice: by the upload step, and as the title once the
  // questions are parsed.
  const [examName, setExamName] = useState('')
  return (
    <div className={styles.importView}>
      <ExamTitleInput onChange={setExamName} />
      <div className={styles.columns}>
        <ExamSampleTabs />
        <ExamImportSteps examName={examName} onParsed={(questions) => onImported(examName, questions)} />
      </div>
    </div>
  )
}

async function savePaper() {
  const { examsBaseInfo } = examQuestionStore.get()
  try {
    const { success } = await saveExamPaper()
    if (!success) return
  } catch {
    return void showMessage({ msg: '保存失败', type: 'error' })
  }
  showMessage({ msg: '保存成功', type: 'success' })
  // The teacher has left, and may have begun another one. The list of papers shares its editor and mustn't open above it.
  if (examQuestionStore.get().examsBaseInfo !== examsBaseInfo) return
  close()
  const question = Confirm.info({
    title: '创建成功,可以通过登录账号在【开始考试】模块查看试题并发起考试。',
    okText: '打开试题',
    cancelText: '知道了',
    onOk: () => startExamsCacheStorage.set({ settingsModalVisible: true }),
  })
  // The question outlives the dialog that asked it, so its removal is tied to the class.
  onceClassEnds(question.destroy)
}
