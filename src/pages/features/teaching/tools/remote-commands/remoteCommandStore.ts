import { bindStore, draftMiddleware, IndexedDbCacheStorage, PersistStorage } from '@pages/stores'
import type { StudentApplication } from '@shared/studentApplications'

/** A page that was opened on student devices. */
export interface OpenedPage {
  id: string
  url: string
  /** Its name, if the teacher gave one. */
  desc: string
}

/** A program that the teacher starts by its path. */
export interface ManualCommand {
  path: string
  name: string
  params?: string
  runmode?: string
}

interface RemoteCommands {
  /** Newest first, like the commands. */
  historyWebSiteList: OpenedPage[]
  historyManualRunAppList: (ManualCommand & { uid: string })[]
  /** As the last device that was asked reported it. */
  remoteAppList: StudentApplication[]
}

export const historyLimit = 20

export const emptyCommand: ManualCommand = { path: '', name: '' }

/** What teachers have run on student devices, for the next time. */
export const teachingRemoteCommandStore = bindStore<RemoteCommands>(
  new PersistStorage({
    name: 'teaching_remote_command_storage',
    cacheStorage: () => new IndexedDbCacheStorage(),
  }),
  draftMiddleware((): RemoteCommands => ({
    historyWebSiteList: [],
    historyManualRunAppList: [],
    remoteAppList: [],
  })),
)
