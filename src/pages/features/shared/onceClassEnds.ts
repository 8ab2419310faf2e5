import type { StoreApi } from '@pages/stores'
import { GlobalStore, type GlobalStoreState } from '@pages/stores/global'

/** Calls back when the running class is over, also when it ended elsewhere. Returns what makes it forget that. */
export function onceClassEnds(
  handleEnd: () => void,
  store: Pick<StoreApi<GlobalStoreState>, 'get' | 'onChange'> = GlobalStore,
): () => void {
  const teachingUid = () => store.get().inClassInfo?.teachingUid
  const running = teachingUid()
  const stopFollowing = store.onChange(() => {
    if (teachingUid() === running) return
    stopFollowing()
    handleEnd()
  })
  return stopFollowing
}
