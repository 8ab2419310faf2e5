import { ScreenConfigType, ScreenFps } from '@pages/classroom'
import type { CredentialsCommands } from '@shared/channels/credentials'
import type { Logger } from '@shared/logger'
import { defaultsDeep, isPlainObject, mapValues } from 'lodash-es'
import type { StoreApi, StoreRecord } from '../types'
import type { SettingsState, SettingsStoreState } from './types'

const passwordName = 'studentUninstallPassword'

type StudentSetting = SettingsState['forStudentSetting']

export interface SettingsTools {
  credentials: CredentialsCommands
  logger: Pick<Logger, 'error'>
}

export const createSettings =
  ({ credentials, logger }: SettingsTools) =>
  (store: StoreApi<SettingsStoreState>): SettingsStoreState => {
    const setForStudents = (change: Partial<StudentSetting>) =>
      store.set((draft) => {
        Object.assign(draft.forStudentSetting, change)
      })

    return {
      forTeachingSetting: { clearGroup: false, discussionBoard: false, exams: false },
      remoteControlSetting: { clipboard: { sync: true, send: true, receive: true } },
      appSetting: { openAtLogin: true },
      forStudentSetting: {
        blackscreenAfterOffline: false,
        whiteSiteListEnabled: false,
        whiteAppListEnabled: false,
        displayBindInfo: false,
      },
      forTeacherSetting: { autoBindDevice: false, broadcastOnlyScene: false, aiAjustBroadcast: false },
      debugSetting: { scrrenFPS: ScreenFps.low, screenResolution: ScreenConfigType.lowList },

      setHandsUp: (studentHandsUpEnabled) => setForStudents({ studentHandsUpEnabled }),
      setUSBControl: (USBControlEnable) => setForStudents({ USBControlEnable }),
      setBlackscreenAfterOffline: (blackscreenAfterOffline) => setForStudents({ blackscreenAfterOffline }),
      setWhiteAppListEnabled: (whiteAppListEnabled) => setForStudents({ whiteAppListEnabled }),
      setWhiteSiteListEnabled: (whiteSiteListEnabled) => setForStudents({ whiteSiteListEnabled }),
      setDisplayInfo: (displayBindInfo) => setForStudents({ displayBindInfo }),
      setHomeworkDir: (homeworkDir) =>
        store.set({ fileStorageDirSetting: { ...store.get().fileStorageDirSetting, homeworkDir } }),
      setUnInstallPassword(studentUninstallPassword) {
        setForStudents({ studentUninstallPassword })
        credentials.set(passwordName, studentUninstallPassword).catch((error: unknown) => {
          logger.error('[SettingsStore]', 'the uninstall password is kept until the app ends only', error)
        })
      },
    }
  }

export const savedSettings = {
  /** What may be written to a file. */
  toSaved(state: StoreRecord): StoreRecord {
    const { studentUninstallPassword: _, ...forStudentSetting } = state.forStudentSetting as StudentSetting
    return { ...state, forStudentSetting }
  },
  /** Settings that are newer than the record have their defaults. */
  fromSaved: (saved: StoreRecord, current: StoreRecord): StoreRecord =>
    mapValues(saved, (value, group) => (isPlainObject(value) ? defaultsDeep({}, value, current[group]) : value)),
}

/** Takes the password from the credential store, or moves it there when an earlier version has saved it in the clear. */
export async function loadPassword(
  store: StoreApi<SettingsStoreState>,
  { credentials, logger }: SettingsTools,
): Promise<void> {
  const { forStudentSetting, setUnInstallPassword } = store.get()
  if (forStudentSetting.studentUninstallPassword) {
    setUnInstallPassword(forStudentSetting.studentUninstallPassword)
    store.set({ forStudentSetting }) // Saves the record again, without the password.
    return
  }
  try {
    const studentUninstallPassword = await credentials.get(passwordName)
    if (!studentUninstallPassword || store.get().forStudentSetting.studentUninstallPassword) return
    store.set((draft) => {
      draft.forStudentSetting.studentUninstallPassword = studentUninstallPassword
    })
  } catch (error) {
    logger.error('[SettingsStore]', 'the uninstall password could not be read', error)
  }
}
