import { Modal } from '@pages/ui-kit'
import { BackTitle } from '../BackTitle'
import { ExamHistoryPanel } from './ExamHistoryPanel'
import { examRatingStore } from './examRatingStore'
import { ExamsScore } from './ExamsScore'

const close = () => examRatingStore.set({ ratingModalVisible: false })

/** The past exams, and the scores of one. */
export function ExamsRating() {
  const exam = examRatingStore((state) => state.examsInfo)
  return (
    <Modal
      open
      width={880}
      onClose={close}
      title={exam ? <BackTitle text="考试成绩" onBack={examRatingStore.get().clear} /> : '历史考试记录'}
    >
      {exam ? <ExamsScore examUid={exam.examUid} /> : <ExamHistoryPanel />}
    </Modal>
  )
}
