import { FileOpenClient, LoggerClient } from '@pages/channels'
import { SettingsStore } from '@pages/stores/settings'

type Settings = Pick<ReturnType<typeof SettingsStore.get>, 'fileStorageDirSetting' | 'setHomeworkDir'>

/** Folders of this machine for what students hand in. */
export const fileStoragePaths = {
  /** The folder that the teacher has chosen, else one among the documents. */
  async getHomeworkStoragePath(settings: Settings = SettingsStore.get()): Promise<string> {
    const chosen = settings.fileStorageDirSetting?.homeworkDir
    return chosen || window.pathHelper.join(await FileOpenClient.getPath('documents'), 'Mirabol', '我的作业')
  },

  /** Makes the folder, and has the settings show it from now on. */
  async init(settings: Settings = SettingsStore.get()) {
    try {
      const folder = await fileStoragePaths.getHomeworkStoragePath(settings)
      settings.setHomeworkDir(folder)
      window.pathHelper.generateDirPath(folder)
    } catch (error) {
      // Classes go on without it; whoever saves homework there hears of the reason.
      LoggerClient.warn('fileStoragePaths', 'no folder for homework', error)
    }
  },
}
