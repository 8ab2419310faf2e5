import { bindStore, draftMiddleware, MemoryStorage } from '@pages/stores'
import type { CloudFileItem } from './cloudFile'

/** A folder on the way from the root to the open one. */
export interface Breadcrumb {
  label: string
  /** The folder's uid. */
  key: string
  /** Of homework: the folder's `RootDirType`. */
  extra?: string
}

export interface FileNotice {
  id: string
  message: string
}

export type MyFilesTab = 'vxFiles' | 'myFiles'

interface CloudFilesState {
  /** Courseware or all other files. */
  currentTab: MyFilesTab
  /** What is in the open folder of the other files. */
  resources: CloudFileItem[]
  breadcrumbs: Breadcrumb[]
  searchOptions: { searchKey?: string }
  vxSearchOptions: { searchKey?: string }
  selectedResources: CloudFileItem[]
  vxSelectedResources: CloudFileItem[]
  /** Lists load again when their tag changes. */
  refreshResourcesTag: number
  vxRefreshResourcesTag: number
  shareModalVisible: boolean
  moveModalVisible: boolean
  /** Newest first. */
  notices: FileNotice[]
}

interface CloudFilesActions {
  refreshResources(): void
  refreshVxResources(): void
  refreshCurrentTabResources(): void
  unSelectedResourcesAll(): void
  unSelectedVxResourcesAll(): void
  unSelectedCurrentTabVxResourcesAll(): void
  /** A notice that is shown already takes the new message. */
  pushNotice(notice: FileNotice): void
  removeNotice(id: string): void
  clearNotices(): void
}

/** The teacher's own files, as the page of them shows them. */
export const cloudFilesStore = bindStore<CloudFilesState & CloudFilesActions>(
  new MemoryStorage(),
  draftMiddleware((store) => {
    const isVxTab = () => store.get().currentTab === 'vxFiles'
    return {
      currentTab: 'vxFiles',
      resources: [],
      breadcrumbs: [],
      searchOptions: {},
      vxSearchOptions: {},
      selectedResources: [],
      vxSelectedResources: [],
      refreshResourcesTag: 0,
      vxRefreshResourcesTag: 0,
      shareModalVisible: false,
      moveModalVisible: false,
      notices: [],

      refreshResources: () => store.set({ refreshResourcesTag: store.get().refreshResourcesTag + 1 }),
      refreshVxResources: () => store.set({ vxRefreshResourcesTag: store.get().vxRefreshResourcesTag + 1 }),
      refreshCurrentTabResources: () => (isVxTab() ? store.get().refreshVxResources() : store.get().refreshResources()),
      unSelectedResourcesAll: () => store.set({ selectedResources: [] }),
      unSelectedVxResourcesAll: () => store.set({ vxSelectedResources: [] }),
      unSelectedCurrentTabVxResourcesAll: () =>
        store.set(isVxTab() ? { vxSelectedResources: [] } : { selectedResources: [] }),

      pushNotice(notice) {
        store.set(({ notices }) => {
          const shown = notices.find(({ id }) => id === notice.id)
          if (shown) shown.message = notice.message
          else notices.unshift(notice)
        })
      },
      removeNotice: (id) => store.set({ notices: store.get().notices.filter((notice) => notice.id !== id) }),
      clearNotices: () => store.set({ notices: [] }),
    }
  }),
)
