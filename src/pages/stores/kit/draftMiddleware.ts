import { produce, setAutoFreeze } from 'immer'
import type { StoreCreator } from '../types'

export interface DraftOptions {
  /** false holds for the whole page: nothing that a recipe makes is frozen. */
  autoFreeze?: boolean
}

/** Lets `set` take a recipe that edits a draft of the state. */
export function draftMiddleware<State extends object>(
  creator: StoreCreator<State>,
  { autoFreeze }: DraftOptions = {},
): StoreCreator<State> {
  if (autoFreeze === false) setAutoFreeze(false)
  return (store) => {
    const write = store.set
    store.set = (update) => {
      if (typeof update !== 'function') return write(update)
      write((base) => changedKeys(base as State, produce(base as State, update as (draft: unknown) => void)))
    }
    return creator(store)
  }
}

/** What the recipe left alone isn't written again, or every view of the store would have to compare it. */
function changedKeys<State extends object>(base: State, next: State): Partial<State> | null {
  if (next === base) return null
  const changed = Object.entries(next).filter(([key, value]) => value !== base[key as keyof State])
  return Object.fromEntries(changed) as Partial<State>
}
