import { bindStore, draftMiddleware, MemoryStorage } from '@pages/stores'
import type { TransferRecord } from '@shared/transfer-record'

interface Distribution {
  /** As the dialog lists them. */
  resources: TransferRecord[]
  clear(): void
}

export const distributionStore = bindStore<Distribution>(
  new MemoryStorage(),
  draftMiddleware((store) => ({ resources: [], clear: () => store.set({ resources: [] }) })),
)

/** Shown names of folders that were renamed because an earlier distribution has one of that name, by upload task. */
export const distributionRenames = new Map<string, string>()
