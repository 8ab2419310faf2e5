import type { ElementModel } from '../../model/ElementModel'
import { endsOfPath } from '../effects/pathGeometry'

/** The way that the element will take, and a faint copy of it where the way begins. */
export function MotionPathPreview({ element, path }: { element: ElementModel; path?: string }) {
  const { width, height } = element.ctrlElement.getBoundingRect()
  const { offsetX = 0, offsetY = 0 } = element.data.getSome(['offsetX', 'offsetY'])
  const start = endsOfPath(path)?.start
  return (
    <div className="orvu_animation-path-animation-container">
      <svg style={{ left: width / 2 + offsetX, top: height / 2 + offsetY }}>
        <path d={path} />
      </svg>
      {start && Math.abs(start.x) > 1 && (
        <div className="start-elem" style={{ left: start.x + offsetX, top: start.y + offsetY, width, height }} />
      )}
    </div>
  )
}
