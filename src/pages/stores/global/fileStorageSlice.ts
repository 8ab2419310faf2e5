import { groupClassesBySchoolStage, type WorkspaceClass } from '@pages/classroom'
import { followTeacher } from './followTeacher'
import type { Slice } from './globalStoreTools'
import type { FileStorageActions, FileStorageState, RootDir } from './types'

export const fileStorageSlice: Slice<FileStorageState & FileStorageActions> = (store, { gateway }) => {
  async function lookForCourseware() {
    const path = '/quendal-gateway/teaching/vx/file/v1/vx/file/exist'
    try {
      store.set({ userHasVxFile: await gateway.get<boolean>(path, null, { isBackground: true }) })
    } catch {
      // Nobody has asked for courseware yet; its own list is loaded when it opens.
    }
  }

  return {
    storageUid: '',
    rootDirs: [],
    workspaceClasses: [],
    groupWorkspaceClasses: [],
    workspaceClassesEditModalVisible: false,

    async initStorage() {
      const isCurrent = followTeacher(store)
      try {
        const { storageUid } = await gateway.post<{ storageUid: string }>(
          '/quendal-gateway/teaching/file/v1/storage/init',
          null,
          { expects: 'record' },
        )
        if (!isCurrent()) return false
        store.set({ storageUid })
        const path = `/quendal-gateway/teaching/file/dir/v1/storage/${storageUid}/dir`
        const rootDirs = await gateway.get<RootDir[]>(path, null, { expects: 'list' })
        if (!isCurrent()) return false
        store.set({ rootDirs })
        void lookForCourseware()
        return true
      } catch {
        return false
      }
    },

    toggleWorkspaceClassesEditModalVisible: (visible) => store.set({ workspaceClassesEditModalVisible: visible }),

    async fetchWorkspaceClasses() {
      const isCurrent = followTeacher(store)
      const { deviceBindInfo, isNoLoginMode, initStorage } = store.get()
      if (!deviceBindInfo?.unitId || isNoLoginMode()) return false
      const hasDefault = (classes: WorkspaceClass[]) => classes.some(({ defaultClass }) => defaultClass)
      try {
        const classes = await gateway.get<WorkspaceClass[]>(
          '/quendal-gateway/custom/teaching/class/v3/class',
          { unitId: deviceBindInfo.unitId },
          { expects: 'list' },
        )
        if (!isCurrent()) return false
        // The default class comes with folders of its own.
        if (hasDefault(classes) && !hasDefault(store.get().workspaceClasses)) void initStorage()
        store.set({ workspaceClasses: classes, groupWorkspaceClasses: groupClassesBySchoolStage(classes) })
        return true
      } catch {
        return false
      }
    },

    findRootDir: (dirType) => store.get().rootDirs.find((dir) => dir.dirType === dirType),
    clearFileStorage: () =>
      store.set({
        storageUid: '',
        workspaceClasses: [],
        workspaceClassesEditModalVisible: false,
        groupWorkspaceClasses: [],
        rootDirs: [],
        userHasVxFile: undefined,
      }),
  }
}
