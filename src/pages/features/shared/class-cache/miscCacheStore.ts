import { type ClassStageGroup, groupClassesBySchoolStage, type WorkspaceClass } from '@pages/classroom'
import { GatewayClient } from '@pages/gateway'
import { bindStore, draftMiddleware, PersistStorage } from '@pages/stores'
import { GlobalStore } from '@pages/stores/global'

interface MiscCache {
  /** The classes of the bound school that the teacher may teach. */
  allClasses: WorkspaceClass[]
  /** The same classes by school stage. */
  groupingClassList: ClassStageGroup[]
  /** Tells whether they could be loaded; otherwise those known so far stay. */
  fetchGroupingClassList(): Promise<boolean>
}

export const fetchUserAuthClasses = ({ unitId }: { unitId: string }) =>
  GatewayClient.get<WorkspaceClass[]>(`/quendal-gateway/unit/common/v1/unit/${unitId}/user/auth/class`, null, {
    expects: 'list',
  })

/** What the main window has fetched since it opened. */
export const miscCacheStore = bindStore<MiscCache>(
  new PersistStorage({ name: 'misc_cache_storage', noCacheProps: ['groupingClassList', 'allClasses'] }),
  draftMiddleware((store) => ({
    allClasses: [],
    groupingClassList: [],

    async fetchGroupingClassList() {
      const { deviceBindInfo } = GlobalStore.get()
      if (!deviceBindInfo) return false
      const { unitId } = deviceBindInfo
      try {
        // A computer may belong to no school.
        const allClasses = unitId ? await fetchUserAuthClasses({ unitId }) : []
        store.set({ allClasses, groupingClassList: groupClassesBySchoolStage(allClasses) })
        return true
      } catch {
        return false
      }
    },
  })),
)
