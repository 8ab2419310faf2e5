import { withinTime } from '@shared/withinTime'
import { AppUserMode } from '@pages/classroom'
import { GlobalStore, type GlobalStoreState } from '@pages/stores/global'
import type { StoreApi } from '@pages/stores'

/** The main window shows that it is loading for at least this long, so that it doesn't flicker. */
const shortestLoadingMs = 1000
/** Then it shows what there is. The rest may still come. */
const longestLoadingMs = 5000

/** Fetches what belongs to the teacher who has just signed in. */
export async function loadTeacherData(store: Pick<StoreApi<GlobalStoreState>, 'get' | 'set'> = GlobalStore) {
  const longEnough = new Promise((resolve) => setTimeout(resolve, shortestLoadingMs))
  store.set({ initDataLoading: true, appUserMode: AppUserMode.login })
  const { userInfo, fetchUserInfo, fetchUserIsManager, initStorage, fetchWorkspaceClasses } = store.get()
  try {
    const everything = Promise.all([
      fetchUserInfo(userInfo?.token ?? ''),
      fetchUserIsManager(),
      initStorage(),
      fetchWorkspaceClasses(),
    ])
    await withinTime(everything, longestLoadingMs)
  } catch {
    // The windows go on with what is stored; the next request tells the teacher what is wrong with the account.
  }
  await longEnough
  store.set({ initDataLoading: false })
}
