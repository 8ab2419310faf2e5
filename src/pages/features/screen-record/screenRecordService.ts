import { FileOpenClient, WsClient } from '@pages/channels'
import { belowToolbar, globalMessageClient, type GlobalMessageOptions } from '@pages/features/global-message'
import { onceClassEnds } from '@pages/features/shared/onceClassEnds'
import { openFolder } from '@pages/features/shared/openOutside'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { Confirm } from '@pages/ui-kit'
import { createScreenRecordService } from './createScreenRecordService'

const warning: GlobalMessageOptions = { type: 'warning', closable: true, position: belowToolbar }

let failureNotice: ReturnType<typeof Confirm.info> | undefined

export const ScreenRecordService = createScreenRecordService({
  store: CrossTeachingStore,
  ws: WsClient,
  async makeRecordFolder() {
    const folder = window.pathHelper.join(await FileOpenClient.getPath('documents'), '录制')
    window.pathHelper.generateDirPath(folder)
    return folder
  },
  joinPath: (...parts) => window.pathHelper.join(...parts),
  showStudentFailure(title, path) {
    failureNotice?.destroy()
    failureNotice = Confirm.info({ title, okText: '查 看', onOk: () => void openFolder(path) })
    onceClassEnds(failureNotice.destroy)
  },
  showTeacherFailure: (text) => globalMessageClient.message(text, warning),
  showStartFailure: (text) => globalMessageClient.message(text, { ...warning, duration: 10_000 }),
})
