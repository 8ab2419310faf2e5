import { bindStore, draftMiddleware, MemoryStorage } from '@pages/stores'
import type { TransferRecord } from '@shared/transfer-record'

interface Distribution {
  /** As the dialog lists them, newest first. */
  resources: TransferRecord[]
  clear(): void
}

export const distributionStore = bindStore<Distribution>(
  new MemoryStorage(),
  draftMiddleware((store) => ({ resources: [], clear: () => store.set({ resources: [] }) })),
)

/** The distributed folders by upload task: where each lies here, and its name among the distributed items. */
export const distributedFolders = new Map<string, { path: string; name: string }>()

/** Records that were taken back from the students. A list that was asked for before still names them. */
export const withdrawnUids = new Set<string>()
