import { type PreemptStudentRecord, PreemptRecordStatus } from '@pages/classroom'
import { askInClass } from '@pages/features/shared'
import { DeviceManager } from '@pages/features/teaching/devices'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'

const changeRecords = (change: (records: PreemptStudentRecord[]) => PreemptStudentRecord[]) =>
  GlobalStore.set({ preemptStduentRecords: change(GlobalStore.get().preemptStduentRecords) })

/** What the teacher decides about a student whose name somebody else wanted too. */
export const handlePreemption = {
  keep({ studentUid }: PreemptStudentRecord) {
    changeRecords((records) =>
      records.map((record) =>
        record.studentUid === studentUid ? { ...record, status: PreemptRecordStatus.done } : record,
      ),
    )
    showMessage({ msg: '操作成功', type: 'success' })
  },

  async dismiss({ studentUid }: PreemptStudentRecord) {
    const isAgreed = await askInClass({
      title: '确认让该学生退出课堂？',
      content: '退出后，学生需要重新登录后才能进入上课',
      okText: '确 认',
      cancelText: '取 消',
    })
    if (!isAgreed) return
    const device = GlobalStore.get().teachingDevices.find(({ bindUserUid }) => bindUserUid === studentUid)
    try {
      if (device) await DeviceManager.unBind([device], true)
    } catch {
      return showMessage({ msg: '退出失败', type: 'error' })
    }
    changeRecords((records) => records.filter((record) => record.studentUid !== studentUid))
    showMessage({ msg: '该学生已经退出课堂', type: 'success' })
  },
}
