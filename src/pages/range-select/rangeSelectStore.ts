import { bindStore, MemoryStorage } from '@pages/stores'
import { CancelableEmitter } from '@pages/window-system'
import type { Box, DragDirection } from './dragRectangle'

export interface RangeItemEvents {
  enter: { key: string }
  leave: { key: string }
  click: { key: string }
  ctrlClick: { key: string }
  shiftClick: { key: string }
}

interface StartPosition {
  /** In the content of the scrolled element. */
  x: number
  y: number
  /** In the window. */
  clientX: number
  clientY: number
  /** A rectangle is being drawn. */
  enable: boolean
  direction?: DragDirection
}

interface RangeSelectState {
  startPosition: StartPosition
  /** In the content of the scrolled element. */
  mouseAreaRect: Box
  root?: { container(): HTMLElement | null }
  eventEmitter: CancelableEmitter<RangeItemEvents>
  getRootContainer(): HTMLElement | null
  clear(): void
}

const nothingDrawn = () => ({
  startPosition: { x: 0, y: 0, clientX: 0, clientY: 0, enable: false },
  mouseAreaRect: { left: 0, top: 0, width: 0, height: 0 },
})

/** Through it the area of a page and its items talk to each other. */
export const RangeSelectStore = bindStore<RangeSelectState>(new MemoryStorage(), (store) => ({
  ...nothingDrawn(),
  eventEmitter: new CancelableEmitter<RangeItemEvents>(),
  getRootContainer: () => store.get().root?.container() ?? null,
  clear: () => store.set(nothingDrawn()),
}))
