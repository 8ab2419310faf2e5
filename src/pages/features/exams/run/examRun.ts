import { onceClassEnds } from '@pages/features/shared'
import { GatewayClient } from '@pages/gateway'
import { GlobalStore } from '@pages/stores/global'
import { Confirm, showMessage } from '@pages/ui-kit'
import { examRatingStore } from '../records/examRatingStore'
import { examNotifier } from './examNotifier'
import { nowInSeconds, startExamsCacheStorage } from './startExamsCacheStorage'

const examPath = '/quendal-gateway/teaching/exam/v1/exam'

const onlineDeviceUids = () =>
  GlobalStore.get()
    .getOnlineDevices()
    .map(({ teachingDeviceUid }) => teachingDeviceUid)

let isStarting = false
let isEnding = false

/** Starts an exam as the form says. */
export async function startExams() {
  const { examsFormInfo } = startExamsCacheStorage.get()
  const { inClassInfo } = GlobalStore.get()
  if (isStarting || !inClassInfo) return
  const { duration, paperUid, paperName = '' } = examsFormInfo ?? {}
  if (!duration) return void showMessage({ msg: '请设置考试时长', type: 'error' })
  if (!paperUid) return void showMessage({ msg: '请选择考试试题', type: 'error' })

  isStarting = true
  try {
    const { teachingUid, classInfo } = inClassInfo
    const { classUid, className, studentCount: studentNum } = classInfo
    const startTime = nowInSeconds()
    const endTime = startTime + duration
    const exam = { teachingUid, classUid, paperUid, startTime, endTime }
    const examUid = await GatewayClient.post<string>(examPath, exam, { expects: 'text' })
    // The paper may have got another name since it was chosen.
    const paper = startExamsCacheStorage.get().resources.find((one) => one.paperUid === paperUid) ?? { paperName }
    startExamsCacheStorage.set({
      examsFormInfo: null,
      examsInfo: { ...exam, examUid, paperName: paper.paperName, duration, className, studentNum },
    })
    await examNotifier.notifyPlay(onlineDeviceUids())
  } catch {
    // The client has told the teacher; the form stays as it was.
  } finally {
    isStarting = false
  }
}

/** Ends the running exam and shows its scores. */
export async function coreEndExams(examUid: string) {
  const { examsInfo } = startExamsCacheStorage.get()
  if (isEnding || examsInfo?.examUid !== examUid) return
  isEnding = true
  try {
    await GatewayClient.put(`${examPath}/${examUid}/end`, {})
    await examNotifier.notifyEnd(onlineDeviceUids())
    examRatingStore.set({ examsInfo, ratingModalVisible: true })
    startExamsCacheStorage.set({ examsInfo: null, settingsModalVisible: false })
    showMessage({ msg: '结束成功', type: 'success' })
  } catch {
    showMessage({ msg: '结束失败', type: 'error' })
  } finally {
    isEnding = false
  }
}

export function endExamsWithConfirm(examUid: string) {
  const question = Confirm.warn({
    title: '确认结束考试？ ',
    content: '结束后，所有学生将自动结束考试',
    okText: '确 认',
    cancelText: '取 消',
    onOk: () => coreEndExams(examUid),
  })
  // Its time may be over before the answer.
  const stopFollowing = startExamsCacheStorage.onChange(() => {
    if (startExamsCacheStorage.get().examsInfo?.examUid === examUid) return
    stopFollowing()
    question.destroy()
  })
  onceClassEnds(question.destroy)
}
