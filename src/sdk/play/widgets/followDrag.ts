import { orvuDepsContainer } from '../../kernel/di/container'
import { IDOMEventListener } from '../../kernel/ids/IDOMEventListener'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IStageService } from '../../kernel/ids/IStageService'
import { fpsIndicator } from '../../kernel/monitor/fpsIndicator'
import { bindEvents } from '../../kernel/utils/bindEvents'

interface DragSteps {
  onMove(event: MouseEvent | TouchEvent): void
  /** An undo during the drag gives it up. */
  onEnd(isGivenUp: boolean): void
}

/** Follows the pointer from a press on a handle to its release. The handle's cursor stays. */
export function followDrag(frameRateEvent: string, { onMove, onEnd }: DragSteps) {
  const { cursorManager } = orvuDepsContainer.get(IStageService)
  fpsIndicator.fpsStart(frameRateEvent)
  cursorManager.lockCursor()
  const stopFollowing = bindEvents(window, {
    mousemove: { handler: onMove },
    touchmove: { handler: onMove, options: { passive: true } },
  })
  const end = (isGivenUp: boolean) => {
    release.dispose()
    undoing.dispose()
    stopFollowing()
    try {
      onEnd(isGivenUp)
    } finally {
      fpsIndicator.fpsEnd(frameRateEvent)
      cursorManager.unLockCursor()
    }
  }
  const undoing = orvuDepsContainer.get(IHistoryService).giveUpByUndo(() => end(true))
  const release = orvuDepsContainer
    .get(IDOMEventListener)
    .addEvent(window, 'DragMouseUpCapture', () => end(false), { capture: true })
}
