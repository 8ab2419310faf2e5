import { groupClassesBySchoolStage, type WorkspaceClass } from '@pages/classroom'
import type { Slice } from './globalStoreTools'
import type { FileStorageActions, FileStorageState, RootDir } from './types'

export const fileStorageSlice: Slice<FileStorageState & FileStorageActions> = (store, { gateway }) => ({
  storageUid: '',
  rootDirs: [],
  workspaceClasses: [],
  groupWorkspaceClasses: [],
  workspaceClassesEditModalVisible: false,

  async initStorage() {
    try {
      const { storageUid } = await gateway.post<{ storageUid: string }>(
        '/quendal-gateway/teaching/file/v1/storage/init',
      )
      store.set({ storageUid })
      store.set({
        rootDirs: await gateway.get<RootDir[]>(`/quendal-gateway/teaching/file/dir/v1/storage/${storageUid}/dir`),
      })
      const vxFiles = gateway.get<boolean>('/quendal-gateway/teaching/vx/file/v1/vx/file/exist')
      vxFiles.then(
        (userHasVxFile) => store.set({ userHasVxFile }),
        () => {}, // The client has told the teacher.
      )
    } catch {
      // The client has told the teacher; the cloud files try again when they open.
    }
  },

  toggleWorkspaceClassesEditModalVisible: (visible) => store.set({ workspaceClassesEditModalVisible: visible }),

  async fetchWorkspaceClasses() {
    const { deviceBindInfo, isNoLoginMode, initStorage } = store.get()
    if (!deviceBindInfo?.unitId || isNoLoginMode()) return
    const hasDefault = (classes: WorkspaceClass[]) => classes.some(({ defaultClass }) => defaultClass)
    try {
      const classes = await gateway.get<WorkspaceClass[]>('/quendal-gateway/custom/teaching/class/v3/class', {
        unitId: deviceBindInfo.unitId,
      })
      // The default class comes with folders of its own.
      if (hasDefault(classes) && !hasDefault(store.get().workspaceClasses)) void initStorage()
      store.set({
        workspaceClasses: classes,
        workspaceClassesEditModalVisible: false,
        groupWorkspaceClasses: groupClassesBySchoolStage(classes),
      })
    } catch {
      // The client has told the teacher; the classes known so far stay.
    }
  },

  findRootDir: (dirType) => store.get().rootDirs.find((dir) => dir.dirType === dirType),
  clearFileStorage: () => store.set({ storageUid: '', workspaceClasses: [], rootDirs: [] }),
})
