import { YkrClient } from '@pages/channels'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import { nowInSeconds, startExamsCacheStorage } from './startExamsCacheStorage'

/** Tells student devices of the running exam, if there is one. */
export const examNotifier = {
  async notifyPlay(teachingDeviceUids: string[]) {
    const { examsInfo } = startExamsCacheStorage.get()
    // Until its dialog is opened again, an exam whose time is over stays in the store, also in the next class.
    const isOver = !examsInfo || nowInSeconds() >= examsInfo.endTime
    if (isOver || examsInfo.classUid !== GlobalStore.get().inClassInfo?.classInfo.classUid) return
    const { examUid: examsUid, paperName: examsName, startTime, endTime, duration } = examsInfo
    const exam = { examsUid, examsName, startTime, endTime, duration }
    try {
      await YkrClient.forwardToStudent('student.exams.notifyStart', teachingDeviceUids, exam)
    } catch {
      // The exam runs all the same, and the papers can still be opened by hand.
      showMessage({ msg: '考试已开始，但未能通知学生设备', type: 'error' })
    }
  },
  async notifyEnd(teachingDeviceUids: string[]) {
    const { examsInfo } = startExamsCacheStorage.get()
    if (!examsInfo) return
    await YkrClient.forwardToStudent('student.exams.notifyEnd', teachingDeviceUids, { examsUid: examsInfo.examUid })
  },
}
