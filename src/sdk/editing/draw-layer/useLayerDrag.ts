import type { Point } from '../../kernel/base/PositionInfo'
import { useService } from '../../kernel/di/useService'
import { IDOMEventListener } from '../../kernel/ids/IDOMEventListener'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'

/** Follows the pointer wherever it goes until it is released, with the cursor that it has now. */
export function useLayerDrag() {
  const domEvents = useService(IDOMEventListener)
  const slideService = useService(ISlideService)
  const { cursorManager } = useService(IStageService)

  return (onMove: (point: Point) => void, onEnd: () => void) => {
    const follow = (event: MouseEvent | TouchEvent) => onMove(slideService.getEventPointInSlide(event))
    const { body } = document
    cursorManager.lockCursor()
    const listeners = [
      domEvents.addEvent(body, 'mousemove', follow),
      domEvents.addEvent(body, 'touchmove', follow),
      domEvents.addEvent(body, 'DragMouseUpCapture', end, { ensure: true }),
    ]
    function end() {
      for (const listener of listeners) listener.dispose()
      cursorManager.unLockCursor()
      onEnd()
    }
  }
}
