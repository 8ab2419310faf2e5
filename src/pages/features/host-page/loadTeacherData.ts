import { AppUserMode } from '../../classroom'
import { GlobalStore } from '../../stores/global'

/** The main window shows that it is loading for at least this long, so that it doesn't flicker. */
const shortestLoadingMs = 1000

/** Fetches what belongs to the teacher who has just signed in. */
export async function loadTeacherData() {
  const startedAt = Date.now()
  GlobalStore.set({ initDataLoading: true, appUserMode: AppUserMode.login })
  const { userInfo, fetchUserInfo, fetchUserIsManager, initStorage, fetchWorkspaceClasses } = GlobalStore.get()
  try {
    await Promise.all([
      fetchUserInfo(userInfo?.token ?? ''),
      fetchUserIsManager(),
      initStorage(),
      fetchWorkspaceClasses(),
    ])
  } catch {
    // The windows go on with what is stored; the next request tells the teacher what is wrong with the account.
  }
  setTimeout(
    () => GlobalStore.set({ initDataLoading: false }),
    Math.max(0, shortestLoadingMs - (Date.now() - startedAt)),
  )
}
