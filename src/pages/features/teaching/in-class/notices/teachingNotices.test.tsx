import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { PowerStatus, type PreemptStudentRecord, TeachingNoticeType, type TeachingDevice } from '@pages/classroom'
import { DeviceManager } from '@pages/features/teaching/devices'
import type { RunningExam } from '@pages/features/teaching/devices/runningClass'
import { provideTestClass } from '@pages/features/teaching/devices/testing/provideTestClass'
import { bindStore, MemoryStorage } from '@pages/stores'
import { GlobalStore } from '@pages/stores/global'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import { DeviceSelectionStore } from '../screen-wall/deviceSelectionStore'
import { AttendanceModal } from './AttendanceModal'
import { PreemptHandleModal } from './PreemptHandleModal'
import { TeachingNoticeBar } from './TeachingNoticeBar'

const names = ['陈一诺', '李沐宸']
const students = names.map((studentName, index) => ({ studentUid: `s-${index}`, studentName, studentCode: '' }))
const sitting = (...uids: string[]) => uids.map((bindUserUid) => ({ bindUserUid }) as TeachingDevice)
const taken = (...uids: string[]) =>
  uids.map((studentUid) => ({ studentUid, studentName: studentUid }) as PreemptStudentRecord)

const { closePreemptModal, closeUnJoinStudentDetailModal } = DeviceSelectionStore.get()
function Notices() {
  const { preempt, unJoin } = DeviceSelectionStore((state) => ({
    preempt: state.studentPreemptDetailModal,
    unJoin: state.unJoinStudentDetailModal,
  }))
  return (
    <>
      <TeachingNoticeBar />
      <AttendanceModal open={unJoin.visible} onConfirm={closeUnJoinStudentDetailModal} />
      <PreemptHandleModal open={preempt.visible} mask={preempt.mask} onConfirm={closePreemptModal} />
    </>
  )
}

const page = () => document.body.textContent
const shows = (text: string) => vi.waitFor(() => expect(page()).toContain(text))

beforeEach(() => {
  provideTestClass()
  GlobalStore.set({ inClassInfo: { teachingUid: 't-1', classInfo: {}, students } as never })
})
afterEach(() => {
  GlobalStore.get().clearInClassInfo()
  GlobalStore.set({ teachingDevices: [], preemptStduentRecords: [] })
  vi.restoreAllMocks()
})

test('the teacher sees who is missing, until all are there', async () => {
  GlobalStore.set({ teachingDevices: sitting('s-0') })
  draw(<Notices />)
  await shows('学生正在陆续进入课堂，还有1位未进入')
  click('查看')
  await shows('未进入（1位）：李沐宸已进入（1位）：陈一诺')
  click('确 定')
  GlobalStore.set({ teachingDevices: sitting('s-0', 's-1') })
  await shows('2位学生全部到齐，可以开始上课啦')
  expect(() => find('查看')).toThrow()
})

test('a closed notice on who is missing stays away until the class ends', async () => {
  draw(<Notices />)
  await shows('还有2位未进入')
  click('关闭')
  await vi.waitFor(() => expect(page()).toBe(''))
  GlobalStore.set({ teachingDevices: sitting('s-0') })
  DeviceSelectionStore.get().openUnJoinStudentDetailModal()
  await shows('未进入（1位）')
  expect(page()).not.toContain('陆续进入课堂')
  click('确 定')
})

test('a dialog that was open when the class ended is closed in the next one', async () => {
  const { redraw } = draw(<Notices />)
  DeviceSelectionStore.get().openUnJoinStudentDetailModal()
  await shows('未进入（2位）')
  redraw(null)
  expect(DeviceSelectionStore.get().unJoinStudentDetailModal.visible).toBe(false)
})

test('taken names are settled one by one, and the dialog closes after the last', async () => {
  const unBind = vi.spyOn(DeviceManager, 'unBind').mockRejectedValueOnce(new Error('offline')).mockResolvedValue()
  GlobalStore.set({ teachingDevices: sitting('s-0', 's-1'), preemptStduentRecords: taken('s-0', 's-1') })
  draw(<Notices />)
  await shows('2位学生的姓名被抢占，请您处理')
  click('查看')
  await shows('以下姓名存在被人抢占的情况')

  click('留在课堂')
  await shows('1位学生的姓名被抢占，请您处理')
  for (const outcome of ['退出失败', '该学生已经退出课堂']) {
    click('请他下课')
    await shows('确认让该学生退出课堂？')
    click('确 认')
    await shows(outcome)
  }
  expect(unBind).toHaveBeenLastCalledWith(sitting('s-1'), true)
  await vi.waitFor(() => expect(page()).not.toContain('抢占'))
})

test('machines that did not start can be woken again', async () => {
  const wakeUpDevices = vi.spyOn(DeviceManager, 'wakeUpDevices').mockResolvedValue()
  const device = { ip: '10.0.0.11', powerStatus: PowerStatus.error } as TeachingDevice
  GlobalStore.set({ inClassInfo: { classInfo: {}, students: [] } as never, teachingDevices: [device] })
  const notice = { id: 'wakeUpDeviceErrorId', message: '检测到 1 设备开机异常' }
  GlobalStore.get().pushTeachingNotice({ ...notice, type: TeachingNoticeType.wakeUpDeviceError })
  draw(<Notices />)
  click('查看')
  await shows('共1台设备：10.0.0.11')
  click('再次开机')
  await shows('1台设备正在开机，请稍后')
  expect(wakeUpDevices).toHaveBeenCalledWith([device], true)

  GlobalStore.set({ teachingDevices: [] })
  click('查看')
  await shows('设备已经全部开机')
  await vi.waitFor(() => expect(page()).not.toContain(notice.message))
})

test('a running exam is told, and its dialog is one click away', async () => {
  const examsInfo = { examUid: 'e-1', endTime: Date.now() / 1000 + 60 }
  const exams = bindStore(new MemoryStorage(), (): RunningExam => ({ examsInfo, settingsModalVisible: false }))
  provideTestClass({ exams })
  draw(<Notices />)
  await shows('考试中, 可前往查看考试进度或手动结束考试')
  expect(() => find('关闭')).toThrow()
  click('查看')
  expect(exams.get().settingsModalVisible).toBe(true)
  exams.set({ examsInfo: null })
  await vi.waitFor(() => expect(page()).not.toContain('考试中'))

  exams.set({ examsInfo })
  await shows('考试中')
  exams.set({ examsInfo: { ...examsInfo, endTime: Date.now() / 1000 + 0.2 } })
  await vi.waitFor(() => expect(page(), 'its time is over').not.toContain('考试中'))
  exams.set({ examsInfo })
  await shows('考试中')
  exams.set({ examsInfo: { ...examsInfo, classUid: 'other' } })
  await vi.waitFor(() => expect(page()).not.toContain('考试中'))
})
