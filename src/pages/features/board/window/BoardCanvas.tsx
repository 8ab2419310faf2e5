import { memo, useEffect } from 'react'
import { getLinuxBoardController } from '../controller'
import { PaintCanvas } from '../paint'

/** One page of a board. The canvas library adds elements of its own, so the page is drawn once. */
export const BoardCanvas = memo(function BoardCanvas({ canvasId }: { canvasId: string }) {
  useEffect(() => getLinuxBoardController().initPaint(canvasId, PaintCanvas), [canvasId])
  return (
    <div>
      <canvas id={canvasId} />
    </div>
  )
})
