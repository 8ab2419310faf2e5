import { FileOpenClient, WsClient } from '@pages/channels'
import { DeviceControlStore, type ProcessReport, toProcessInfo } from '@pages/stores/device-control'
import { showMessage } from '@pages/ui-kit'

/** Lets the teacher pick a program of this computer that no student device has listed. */
export async function addApplication(dialogId: string): Promise<void> {
  try {
    const [path] = await FileOpenClient.showOpenDialog({
      filters: [{ name: '应用程序', extensions: ['exe'] }],
      properties: ['openFile'],
      dialogId,
    })
    if (!path) return
    const report: ProcessReport = await WsClient.call('teacher.devctrl.getExeFileAttribute', { path })
    const known = DeviceControlStore.get().getFullProcessList()
    const added = toProcessInfo(report, known)
    if (known.some(({ key }) => key === added.key)) return void showMessage({ msg: '应用程序已经存在' })
    DeviceControlStore.set({ localProcessInfoList: [added, ...DeviceControlStore.get().localProcessInfoList] })
    showMessage({ msg: '添加成功', type: 'success' })
  } catch {
    showMessage({ msg: '添加失败', type: 'error' })
  }
}
