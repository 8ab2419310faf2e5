/*
 * Keeps one element over the canvas that marks where the eraser is and how large. Calls of show()
 * move it and tell the listener at once; hide() does both only after a delay, and the two share a
 * timer so that a new touch calls off a pending hide.
 */
import type { Size } from '@shared/geometry'
import { type Point, mapPoint } from '../geometry/Point'
import type { PaintLayer } from '../layer/PaintLayer'
import './EraserIndicator.css'

export type EraserPhase = 'down' | 'move' | 'up'
/**
 * The place is the eraser's middle in pixels of the view, or undefined once the eraser is out of
 * sight.
 */
export type EraserListener = (place: (Point & Size) | undefined, phase: EraserPhase) => void

/** The eraser stays in sight for a moment after it was lifted. */
const hideAfterMs = 120

/** Shows how much the eraser takes away. */
export class EraserIndicator {
  onSwitchErase: EraserListener | undefined
  private readonly element: HTMLElement
  private delayEraseTimer: ReturnType<typeof setTimeout> | undefined

  constructor(private readonly layer: PaintLayer) {
    // An element that is already in the wrapper is used again, so a second indicator adds no
    // second one.
    this.element = layer.wrapperEl.querySelector<HTMLElement>('.paint-erase') ?? this.addElement()
  }

  show(phase: EraserPhase, scenePlace: Point, { width, height }: Size) {
    clearTimeout(this.delayEraseTimer)
    const { x, y } = mapPoint(scenePlace, this.layer.viewportTransform)
    this.onSwitchErase?.({ x, y, width, height }, phase)
    // From the middle to the corner: 38 x 57 at (100, 100) is moved to (81, 71.5).
    const transform = `translate(${x - width / 2}px, ${y - height / 2}px)`
    Object.assign(this.element.style, { display: 'block', width: `${width}px`, height: `${height}px`, transform })
  }

  hide() {
    clearTimeout(this.delayEraseTimer)
    this.delayEraseTimer = setTimeout(() => {
      this.element.style.display = 'none'
      this.onSwitchErase?.(undefined, 'up')
    }, hideAfterMs)
  }

  private addElement() {
    const element = this.layer.wrapperEl.ownerDocument.createElement('div')
    element.id = 'handleErase'
    element.className = 'paint-erase'
    element.style.display = 'none'
    return this.layer.wrapperEl.appendChild(element)
  }
}
