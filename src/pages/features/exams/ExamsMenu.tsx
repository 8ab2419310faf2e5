import { type ReactElement, useEffect } from 'react'
import { ExamParseClient } from '@pages/channels'
import { Dropdown } from '@pages/ui-kit'
import { ExamEditModal } from './editor/ExamEditModal'
import { Create } from './import/Create'
import { examQuestionStore } from './paper/examQuestionStore'
import { ExamsRating } from './records/ExamsRating'
import { examRatingStore } from './records/examRatingStore'
import { ExamSettingsModal } from './run/ExamSettingsModal'
import { startExamsCacheStorage } from './run/startExamsCacheStorage'

const entries = [
  {
    key: 'create',
    label: '创建考试',
    onClick() {
      examQuestionStore.set({ importModalVisible: true })
      // The parser also starts with the first paper; then the teacher would wait for it.
      ExamParseClient.init().catch(() => {})
    },
  },
  { key: 'start', label: '开始考试', onClick: () => startExamsCacheStorage.set({ settingsModalVisible: true }) },
  {
    key: 'rating',
    label: '考试评分',
    onClick: () => examRatingStore.set({ ratingModalVisible: true, examsInfo: null }),
  },
]

/** The next class begins without them. A paper that is being written comes back, as nobody has saved it. */
function closeWithClass() {
  startExamsCacheStorage.set({ settingsModalVisible: false })
  examRatingStore.set({ ratingModalVisible: false })
  const { importModalVisible, examsBaseInfo, questions, openedQuestions, clear } = examQuestionStore.get()
  const isUnsaved = importModalVisible ? examsBaseInfo !== null : questions !== openedQuestions
  if (isUnsaved) return
  examQuestionStore.set({ importModalVisible: false, editAndPreviewModalVisible: false })
  clear()
}

/** Opens from the given button and holds the dialogs of the exams. */
export const ExamsMenu = ({ children }: { children: ReactElement }) => (
  <>
    <Dropdown trigger={['click']} placement="bottom" menu={{ items: entries }}>
      {children}
    </Dropdown>
    <ExamDialogs />
  </>
)

function ExamDialogs() {
  useEffect(() => closeWithClass, [])
  const isImporting = examQuestionStore((state) => state.importModalVisible)
  const isEditing = examQuestionStore((state) => state.editAndPreviewModalVisible)
  const isSetting = startExamsCacheStorage((state) => state.settingsModalVisible)
  const isRating = examRatingStore((state) => state.ratingModalVisible)
  return (
    <>
      {isSetting && <ExamSettingsModal />}
      {isImporting && <Create />}
      {isEditing && <ExamEditModal />}
      {isRating && <ExamsRating />}
    </>
  )
}
