import type { DeviceScaleInfo } from '@pages/classroom'
import { DeviceItemManager } from '@pages/features/teaching/seating'
import styles from './DragIntervalAnnotation.module.css'
import { moveRect } from './dragSnapping'
import { getLines } from './intervalAnnotation'
import { ScreenWallDragStore } from './screenWallDragStore'
import { collectSnapCandidates } from './snapCandidates'

/**
 * Shows with which edges the dragged items are in line. The lines have an element of their own: beside the tiles, each
 * that comes or goes would have the drag library measure anew.
 */
export const DragIntervalAnnotation = ({ scale }: { scale: DeviceScaleInfo }) => (
  <div>
    <Lines scale={scale} />
  </div>
)

function Lines({ scale: { itemScaleX, itemScaleY } }: { scale: DeviceScaleInfo }) {
  const drag = ScreenWallDragStore(({ dragOverlayRect, dragDelata, dragStatus }) => ({
    dragOverlayRect,
    dragDelata,
    dragStatus,
  }))
  if (!drag.dragOverlayRect || drag.dragStatus !== 'start') return null
  const box = moveRect(drag.dragOverlayRect, drag.dragDelata)
  const candidates = collectSnapCandidates(DeviceItemManager.getAllDeviceItems(), drag.dragOverlayRect.extra, box)
  return getLines(box, candidates).map(({ isHorizontal, position, width, height, nodes }, index) => (
    <div
      key={index}
      className={styles.line}
      style={{
        left: position.x * itemScaleX,
        top: position.y * itemScaleY,
        width: isHorizontal ? width * itemScaleX : 1,
        height: isHorizontal ? 1 : height * itemScaleY,
      }}
    >
      {nodes.map((place, node) => (
        <i
          key={node}
          className={styles.node}
          style={isHorizontal ? { left: place * itemScaleX } : { top: place * itemScaleY }}
        />
      ))}
    </div>
  ))
}
