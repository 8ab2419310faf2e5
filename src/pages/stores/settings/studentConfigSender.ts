import type { TeachingDevice } from '@pages/classroom'
import type { LinkCommands } from '@shared/channels/rpcLink'
import type { YkrCommands } from '@shared/channels/ykr'
import type { Logger } from '@shared/logger'
import { StudentDirType, studentDirChoices } from './studentDirChoices'
import type { SettingsState } from './types'

/** Settings that student devices obey, in the order in which they are sent. */
export enum StudentConfigType {
  offlineBlackScreenConfig = 'offlineBlackScreenConfig',
  uninstall = 'uninstall',
  studentStorage = 'studentStorageDir',
  displayBindInfo = 'displayBindInfo',
  handsUp = 'handsUp',
  USBControl = 'USBControl',
  deleteHomework = 'deleteHomework',
  exams = 'exams',
}

type SentConfigType = Exclude<StudentConfigType, StudentConfigType.uninstall>

const enable = (flag: boolean | undefined) => ({ enable: Boolean(flag) })

/** What the devices are told, read from the settings. Nothing: that setting isn't sent. */
const configData: Record<SentConfigType, (settings: SettingsState) => object | undefined> = {
  [StudentConfigType.offlineBlackScreenConfig]: (settings) =>
    enable(settings.forStudentSetting.blackscreenAfterOffline),
  [StudentConfigType.studentStorage]: ({ studentDownloadDirSettingWithNoLogin: dir }) => {
    const choice = studentDirChoices().find(({ dirUid }) => dirUid === dir?.dirUid)
    if (choice || dir?.dirType !== StudentDirType.custom) return choice
    return { type: dir.dirType, dirUid: 'custom', dirPath: dir.dirPath }
  },
  [StudentConfigType.displayBindInfo]: (settings) => enable(settings.forStudentSetting.displayBindInfo),
  [StudentConfigType.handsUp]: (settings) => enable(settings.forStudentSetting.studentHandsUpEnabled),
  [StudentConfigType.USBControl]: (settings) => enable(settings.forStudentSetting.USBControlEnable),
  [StudentConfigType.deleteHomework]: (settings) => enable(!settings.forStudentSetting.studentDeleteHomeworkDisable),
  [StudentConfigType.exams]: (settings) => enable(settings.forTeachingSetting.exams),
}

export interface StudentConfigTools {
  settings(): SettingsState
  onlineDevices(): TeachingDevice[]
  ws: Pick<LinkCommands, 'call'>
  ykr: Pick<YkrCommands, 'forwardToStudent'>
  logger: Pick<Logger, 'error'>
}

type AddressedDevice = Pick<TeachingDevice, 'teachingDeviceUid'>

/** Tells student devices the teacher's settings for them; without devices named, all that are online. */
export function createStudentConfigSender({ settings, onlineDevices, ws, ykr, logger }: StudentConfigTools) {
  /** The password has a call of its own. Whether it arrives shows at the next try to remove the student client. */
  function sendPassword(uids: string[]) {
    const password = settings().forStudentSetting.studentUninstallPassword
    if (!password) return
    const students = uids.map((teachingDeviceUid) => ({ teachingDeviceUid }))
    ws.call('base.uninstall.setPassword', { password, students }).catch(() => {})
  }

  async function send(keys: StudentConfigType[], devices: AddressedDevice[] = onlineDevices()) {
    const uids = devices.map(({ teachingDeviceUid }) => teachingDeviceUid)
    if (uids.length === 0) return
    const params: Record<string, { configType: string; data: object }> = {}
    for (const configType of keys) {
      if (configType === StudentConfigType.uninstall) {
        sendPassword(uids)
        continue
      }
      const data = configData[configType](settings())
      if (data) params[configType] = { configType, data }
    }
    if (Object.keys(params).length === 0) return
    try {
      await ykr.forwardToStudent('student.config.normal', uids, params)
    } catch (error) {
      logger.error('NormalStudentConfigSender', 'send error', error)
    }
  }

  return { send, sendAll: (devices?: AddressedDevice[]) => send(Object.values(StudentConfigType), devices) }
}
