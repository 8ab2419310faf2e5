/*
 * Keeps what the page of a class shares between its parts: the tab, the selected items, the import
 * dialog, the homework search and the notices. Lists aren't loaded here; a refresh action only
 * changes a tag, and whoever watches that tag loads again. Actions that set a few fields leave the
 * others as they are.
 */
import { bindStore, draftMiddleware, MemoryStorage } from '@pages/stores'
import type { HomeworkItem, ShareRecordItem } from './workspaceItems'

interface WorkspaceNotice {
  id: string
  message: string
  noClosed?: boolean
}

interface ClassWorkspaceState {
  /** The class whose workspace is open. */
  classUid?: string
  /** Class materials or homework. */
  currentTab: 'share' | 'work'
  selectedShareResources: ShareRecordItem[]
  selectedHomeworkResources: HomeworkItem[]
  /** Lists load again when their tag changes. */
  refreshShareResourcesTag: number
  refreshHomeworkResourcesTag: number
  importModalVisible: boolean
  homeworkSearchOptions: { searchKey?: string }
  /** Newest first. */
  notices: WorkspaceNotice[]
}

interface ClassWorkspaceActions {
  /** A notice that is shown already takes the new message. */
  pushNotice(notice: WorkspaceNotice): void
  removeNotice(id: string): void
  clearNotices(): void
  unSelectedShareResourcesAll(): void
  unSelectedHomeworkResourcesAll(): void
  refreshShareResources(): void
  refreshHomeworkResources(): void
  /** Leaves the class; its notices stay. */
  clear(): void
}

/**
 * Both the starting state and what clear sets. Notices are given separately, because clear would
 * wipe them if they were in here.
 */
const emptyWorkspace = {
  currentTab: 'share' as const,
  selectedShareResources: [],
  selectedHomeworkResources: [],
  refreshShareResourcesTag: 0,
  refreshHomeworkResourcesTag: 0,
  importModalVisible: false,
  homeworkSearchOptions: {},
}

/** The page of a class in the cloud files. */
export const classWorkspaceStore = bindStore<ClassWorkspaceState & ClassWorkspaceActions>(
  new MemoryStorage(),
  draftMiddleware((store) => ({
    ...emptyWorkspace,
    notices: [],

    pushNotice(notice) {
      store.set(({ notices }) => {
        // With notices a and b, pushing b again changes only its message and keeps it second; its
        // noClosed stays as it was. A new c goes to the front.
        const shown = notices.find(({ id }) => id === notice.id)
        if (shown) shown.message = notice.message
        else notices.unshift(notice)
      })
    },
    removeNotice: (id) => store.set(({ notices }) => ({ notices: notices.filter((notice) => notice.id !== id) })),
    clearNotices: () => store.set({ notices: [] }),
    // The import dialog closes along with the selection; clearing the homework selection leaves it
    // alone.
    unSelectedShareResourcesAll: () => store.set({ selectedShareResources: [], importModalVisible: false }),
    unSelectedHomeworkResourcesAll: () => store.set({ selectedHomeworkResources: [] }),
    // Only the change counts, not the number: going from 0 to 1 and then to 2 makes each call a
    // new request to load.
    refreshShareResources: () => store.set({ refreshShareResourcesTag: store.get().refreshShareResourcesTag + 1 }),
    refreshHomeworkResources: () =>
      store.set({ refreshHomeworkResourcesTag: store.get().refreshHomeworkResourcesTag + 1 }),
    // The tags go back to 0 too, so a tag can't serve as a lasting count of refreshes.
    clear: () => store.set(emptyWorkspace),
  })),
)
