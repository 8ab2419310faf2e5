import type { CancelableEmitter } from './CancelableEmitter'
import type { Grouped, PageHandle } from './types'

/** Group of the framework's own listeners, which live as long as the host page. */
export const frameworkGroup = 'mix-window'

/** Puts a listener into a group unless it is in one already. */
export function tagListener<F extends object>(listener: F, groupId: string | undefined): F {
  const grouped = listener as F & { groupId?: string }
  grouped.groupId ??= groupId
  return listener
}

/** Removes every listener of a group, such as those of a closed window's page. */
export function clearAllListener(source: CancelableEmitter<any>, groupId: string | undefined) {
  if (!groupId) return
  for (const [name, listeners] of Object.entries(source.getListeners()))
    source.setListeners(
      name,
      listeners.filter((listener) => (listener as Grouped<typeof listener>).groupId !== groupId),
    )
}

/**
 * Removes every listener that a page has made, whatever its group: one on the events of another window carries the key
 * of that window.
 */
export function clearListenersOf(source: CancelableEmitter<any>, page: PageHandle) {
  const { Function: PageFunction } = page as PageHandle & typeof globalThis
  for (const [name, listeners] of Object.entries(source.getListeners()))
    source.setListeners(
      name,
      listeners.filter(
        (listener) => !(((listener as Grouped<typeof listener>).wraps ?? listener) instanceof PageFunction),
      ),
    )
}
