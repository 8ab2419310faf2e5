import { Immer, enablePatches, type Draft, type Patch } from 'immer'

export type { Patch }

/** One recorded change of one model's store. */
export interface AtomPatch {
  /** The caller's name of the change; empty for most. */
  key: string
  /** Id of the changed model. */
  id: string
  patches: Patch[]
  inversePatches: Patch[]
}

export type PatchedState<State> = [state: State, patches: Patch[], inversePatches: Patch[]]

enablePatches()
// Records stay unfrozen: other windows hand in records of their own that they go on changing.
const copyOnWrite = new Immer({ autoFreeze: false })

/**
 * Changes a copy of `state` as if in place and tells what changed. What `recipe` returns is dropped, so that a
 * recipe of one expression (`draft => draft.list.push(entry)`) works.
 */
export function producePatches<State extends object>(
  state: State,
  recipe: (draft: Draft<State>) => unknown,
): PatchedState<State> {
  const [next, patches, inversePatches] = copyOnWrite.produceWithPatches(state, (draft) => {
    recipe(draft)
  })
  return [next, patches, inversePatches]
}

type Container = Record<PropertyKey, unknown> | unknown[]

function copyContainer(value: unknown): Container {
  return Array.isArray(value) ? value.slice() : { ...(value as Record<PropertyKey, unknown>) }
}

/** Applies the patches to a copy that shares everything beside their paths with `root`. */
export function withPatches<State extends object>(root: State, patches: readonly Patch[]): State {
  let result: unknown = root
  const copied = new Set<unknown>()
  const ownCopy = (value: unknown) => {
    if (copied.has(value)) return value as Container
    const copy = copyContainer(value)
    copied.add(copy)
    return copy
  }
  for (const { op, path, value } of patches) {
    if (path.length === 0) {
      result = value
      continue
    }
    let target = (result = ownCopy(result)) as Record<PropertyKey, unknown>
    for (const key of path.slice(0, -1)) target = (target[key] = ownCopy(target[key])) as Record<PropertyKey, unknown>
    const key = path[path.length - 1]
    if (op === 'replace' || (op === 'add' && !Array.isArray(target))) target[key] = value
    else if (Array.isArray(target))
      target.splice(key as number, op === 'remove' ? 1 : 0, ...(op === 'add' ? [value] : []))
    else delete target[key]
  }
  return result as State
}
