import { useRef, type PointerEvent } from 'react'
import { useOwnPresses } from '../../../editing/widgets/useOwnPresses'
import { useWidgetController } from '../../../editing/widgets/useWidgetController'
import { useWidgetLocationInStage } from '../../../editing/widgets/widgetPositionHooks'
import type { Point } from '../../../kernel/base/PositionInfo'
import { useService } from '../../../kernel/di/useService'
import { IElementService } from '../../../kernel/ids/IElementService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import type { WidgetViewProps } from '../../../kernel/ids/WidgetConfig'
import type { AdjustPointViewState, AdjustPointWidgetController } from './AdjustPointWidgetController'
import './AdjustPoint.css'

const firstState: AdjustPointViewState = { isVisible: true }

/** The handles of a selected shape, which lie on it however it is turned. */
export function AdjustPointWidgetView({ controller }: WidgetViewProps<AdjustPointWidgetController>) {
  const [{ isVisible }] = useWidgetController(controller, firstState)
  const { x, y, width, height, rotation } = useService(IElementService).getPositionInfo(controller.shape.id)
  const corner = useWidgetLocationInStage({ x, y })
  const scale = useService(ISlideService).getScaleRatio()
  return (
    <div
      className="orvu__freeShape-adjustPoints"
      style={{
        left: corner.x,
        top: corner.y,
        width: width * scale,
        height: height * scale,
        transform: `rotate(${rotation}deg)`,
        opacity: isVisible ? 1 : 0,
      }}
    >
      {controller.getPoints().map((point, index) => (
        <AdjustPoint
          key={index}
          id={point.id}
          controller={controller}
          place={{ x: point.x * scale, y: point.y * scale }}
        />
      ))}
    </div>
  )
}

interface AdjustPointProps {
  id: string
  /** In pixels, from the corner of the unturned shape. */
  place: Point
  controller: AdjustPointWidgetController
}

function AdjustPoint({ id, place, controller }: AdjustPointProps) {
  const slideService = useService(ISlideService)
  const handle = useRef<HTMLDivElement>(null)
  const start = useRef<Point>()
  useOwnPresses(handle)

  const slidePoint = ({ pageX, pageY }: PointerEvent) => slideService.getPointInSlide({ x: pageX, y: pageY })
  const press = (event: PointerEvent) => {
    event.currentTarget.setPointerCapture(event.pointerId)
    start.current = slidePoint(event)
    controller.press(id)
  }
  const move = (event: PointerEvent) => {
    if (!start.current) return
    const { x, y } = slidePoint(event)
    controller.move({ x: x - start.current.x, y: y - start.current.y })
  }
  const release = () => {
    start.current = undefined
    controller.release()
  }
  return (
    <div
      ref={handle}
      className="orvu__freeShape-adjustPoint"
      data-orvu-cursor="default"
      style={{ left: place.x, top: place.y }}
      onPointerDown={press}
      onPointerMove={move}
      onPointerUp={release}
      onPointerCancel={release}
    />
  )
}
