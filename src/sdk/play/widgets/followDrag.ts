import { orvuDepsContainer } from '../../kernel/di/container'
import { IDOMEventListener } from '../../kernel/ids/IDOMEventListener'
import { IStageService } from '../../kernel/ids/IStageService'
import { fpsIndicator } from '../../kernel/monitor/fpsIndicator'
import { bindEvents } from '../../kernel/utils/bindEvents'

interface DragSteps {
  onMove(event: MouseEvent | TouchEvent): void
  onEnd(): void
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
  const release = orvuDepsContainer.get(IDOMEventListener).addEvent(
    window,
    'DragMouseUpCapture',
    () => {
      release.dispose()
      stopFollowing()
      try {
        onEnd()
      } finally {
        fpsIndicator.fpsEnd(frameRateEvent)
        cursorManager.unLockCursor()
      }
    },
    { capture: true },
  )
}
