import type { Point } from '@pages/classroom'
import type { Rect } from '@pages/features/teaching/seating'
import { bindStore, MemoryStorage } from '@pages/stores'

/** `pending`: grabbed, not yet moved. `end`: let go, and the seating is being changed. */
export type DragStatus = 'pending' | 'start' | 'end'

interface ScreenWallDrag {
  /** How far the dragged items have come, at the normal zoom level. */
  dragDelata: Point
  /** CSS pixels since the drag began. */
  canvasContainerScrollOffset: Point
  dragStatus: DragStatus | null
  /** The tile or group under the pointer, from the first move on. */
  dragActiveDeviceUid: string | null
  /** The tile or group that would take the dragged items. */
  dragOverUid: string | null
  /** The box around the dragged items where they stood, and their uids. */
  dragOverlayRect?: Rect & { extra: string[] }
  initDrag(): void
  updateDragStatus(status: DragStatus): void
}

const atRest = () => ({
  dragDelata: { x: 0, y: 0 },
  canvasContainerScrollOffset: { x: 0, y: 0 },
  dragStatus: null,
  dragActiveDeviceUid: null,
  dragOverUid: null,
})

export const ScreenWallDragStore = bindStore<ScreenWallDrag>(new MemoryStorage(), (store) => ({
  ...atRest(),
  initDrag: () => store.set(atRest()),
  updateDragStatus: (dragStatus) => store.set({ dragStatus }),
}))
