import type { WorkspaceClass } from '@pages/classroom'
import { bindStore, draftMiddleware, PersistStorage } from '@pages/stores'

interface TeachingConfigCache {
  /** The class chosen for teaching. */
  selectedClazz?: WorkspaceClass
  selectClazz(clazz: WorkspaceClass): void
}

/** Tells when the choice of an earlier start has been read. */
export const teachingConfigCacheStorage = new PersistStorage({ name: 'teaching_config_cache_storage' })

export const TeachingConfigCacheStore = bindStore<TeachingConfigCache>(
  teachingConfigCacheStorage,
  draftMiddleware((store) => ({ selectClazz: (selectedClazz) => store.set({ selectedClazz }) })),
)
