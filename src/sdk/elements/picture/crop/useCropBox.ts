/*
 * Holds the crop box as React state and changes it while a pointer is down. A press records the
 * handle, the point and the box in a ref, moves compute a new box with the geometry of cropBox,
 * and a release or cancel clears the ref. The ref changes without a render; only the box itself
 * causes one.
 */
import { useRef, useState, type PointerEvent } from 'react'
import type { Point, Rect } from '../../../kernel/base/PositionInfo'
import { useService } from '../../../kernel/di/useService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { shiftKeydown } from '../../../kernel/utils/modifierKeys'
import { keepBoxInImage, keepPointInImage, resizeCropBox, type CropHandle } from './cropBox'

/** The box body moves the whole box. */
export type CropControlPoint = CropHandle | 'pan'

interface Drag {
  controlPoint: CropControlPoint
  from: Point
  /** As it was at the press. */
  box: Rect
}

/** The box that the user drags over the image. `angle` is in radians. */
export function useCropBox(start: Rect, image: Rect, angle: number) {
  const slideService = useService(ISlideService)
  // The start box counts for the first render only; a later change of it doesn't reset the box.
  const [viewBox, setViewBox] = useState(start)
  const drag = useRef<Drag>()

  const pointIn = (event: PointerEvent) =>
    keepPointInImage(slideService.getEventPointInSlide(event.nativeEvent), image, angle)

  const press = (controlPoint: CropControlPoint) => (event: PointerEvent) => {
    event.stopPropagation()
    // Moves keep coming to this element even when the pointer leaves it, so a fast drag isn't
    // lost.
    event.currentTarget.setPointerCapture(event.pointerId)
    drag.current = { controlPoint, from: pointIn(event), box: viewBox }
  }

  const move = (event: PointerEvent) => {
    if (!drag.current) return
    const { controlPoint, from, box } = drag.current
    const pointer = pointIn(event)
    if (controlPoint === 'pan') {
      // Measured from the press, not from the last move, so limiting the box at an edge of the
      // image doesn't add up over the drag.
      const moved = { ...box, x: box.x + pointer.x - from.x, y: box.y + pointer.y - from.y }
      setViewBox(keepBoxInImage(moved, image, angle))
    } else {
      const isSquare = shiftKeydown(event)
      // The latest box will do here: the result depends on the pointer and the sides that stay,
      // not on the distance moved. Shift is read at each move, so it can be pressed or let go
      // midway.
      setViewBox((before) => resizeCropBox(before, { handle: controlPoint, pointer, image, angle, isSquare }))
    }
  }

  const release = () => {
    drag.current = undefined
  }

  return {
    viewBox,
    /** For each part of the box that can be dragged. */
    dragging: (controlPoint: CropControlPoint) => ({
      onPointerDown: press(controlPoint),
      onPointerMove: move,
      onPointerUp: release,
      onPointerCancel: release,
    }),
  }
}
