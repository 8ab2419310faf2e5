import type { GlobalStoreState } from './types'

type Store = { get(): Pick<GlobalStoreState, 'userInfo'> }

const signOuts = new WeakMap<Store, number>()
const countOf = (store: Store) => signOuts.get(store) ?? 0

export const noteSignOut = (store: Store) => void signOuts.set(store, countOf(store) + 1)

/**
 * Tells later whether the same teacher is still signed in. What the cloud says of one teacher must not reach the next,
 * or sign the last one in again. The token is no help: the account service may change it.
 */
export function followTeacher(store: Store): () => boolean {
  const [count, wasSignedIn] = [countOf(store), Boolean(store.get().userInfo)]
  return () => countOf(store) === count && Boolean(store.get().userInfo) === wasSignedIn
}
