/*
 * Draws the draggable marker of an element's turning point and hands its drags to the controller.
 * A press stores the slide point where it began, moves during the drag pass the distance from
 * there to the controller, and the release has it saved. Only the drag is React state of this
 * view; the location and the marker's offset are asked of the controller in each render, so the
 * hook that initialises it has to run before them.
 */
import { useRef, useState, type PointerEvent } from 'react'
import { sdkAssets } from '../../../assets/sdkAssets'
import type { Point } from '../../../kernel/base/PositionInfo'
import { useService } from '../../../kernel/di/useService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import type { WidgetViewProps } from '../../../kernel/ids/WidgetConfig'
import { useOwnPresses } from '../useOwnPresses'
import { useWidgetController } from '../useWidgetController'
import { WidgetLocationWrapper } from '../WidgetLocationWrapper'
import type { RotateOriginController, RotateOriginViewState } from './RotateOriginController'
import './RotateOriginView.css'

const firstState: RotateOriginViewState = { isVisible: true, isActive: false }

/** The marker of the point that an element turns about. It can be dragged anywhere. */
export function RotateOriginView({ controller }: WidgetViewProps<RotateOriginController>) {
  const [{ isVisible, isActive }, updateViewState] = useWidgetController(controller, firstState)
  const marker = useRef<HTMLImageElement>(null)
  useOwnPresses(marker)

  const slideService = useService(ISlideService)
  const [drag, setDrag] = useState<{ from: Point; delta: Point }>()
  const slidePoint = ({ pageX, pageY }: PointerEvent) => slideService.getPointInSlide({ x: pageX, y: pageY })

  const press = (event: PointerEvent) => {
    // Captured, the pointer keeps sending its moves and its release to the marker even when it
    // runs ahead of it.
    event.currentTarget.setPointerCapture(event.pointerId)
    updateViewState({ isActive: true })
    setDrag({ from: slidePoint(event), delta: { x: 0, y: 0 } })
  }
  const move = (event: PointerEvent) => {
    if (!drag) return
    const { x, y } = slidePoint(event)
    // Measured from the press, not from the last move: pressed at x 100 and moved to 110, then
    // 130, it gives 10, then 30. The controller must not add these up.
    const delta = { x: x - drag.from.x, y: y - drag.from.y }
    controller.cacheLogicLocation(delta)
    setDrag({ ...drag, delta })
  }
  // A cancelled pointer ends here too, so what was dragged until then is saved as well.
  const release = () => {
    if (!drag) return
    updateViewState({ isActive: false })
    setDrag(undefined)
    controller.saveLogicLocation()
  }

  const location = controller.getElementLocationInSlide()
  const { x, y } = drag ? controller.updateRenderLocation(drag.delta) : controller.refreshRenderLocation()
  return (
    <WidgetLocationWrapper locationXInSlide={location.x} locationYInSlide={location.y} isVisible={isVisible}>
      <img
        ref={marker}
        className="orvu-rotate-origin rotateImg"
        src={sdkAssets.orvu_images_widget_ic_rotate_origin}
        alt="rotate origin point"
        draggable={false}
        data-orvu-cursor="default"
        style={{ left: x, top: y, transform: `translate(-50%, -50%) scale(${isActive ? 1 : 0.8})` }}
        onPointerDown={press}
        onPointerMove={move}
        onPointerUp={release}
        onPointerCancel={release}
      />
    </WidgetLocationWrapper>
  )
}
