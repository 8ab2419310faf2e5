import { DisposableStore, type IDisposable } from '../../../kernel/base/Disposable'
import type { Point } from '../../../kernel/base/PositionInfo'
import { SketchpadTool, type ISketchpadService } from '../../../kernel/ids/ISketchpadService'
import type { ISlideService } from '../../../kernel/ids/ISlideService'
import type { InkCanvas } from '../ink/InkCanvas'
import type { InkStroke } from '../ink/InkStroke'
import type { WebInkChannel } from '../ink/WebInkChannel'
import { sketchpadEvents } from '../sketchpadEvents'
import type { SketchpadModel } from '../SketchpadModel'
import type { InkCursor } from './InkCursor'
import { isPalm, palmEraserSize, type PalmLimits } from './palmContact'

interface PalmEraserOptions {
  /** Where touches count. */
  area: HTMLElement
  limits: PalmLimits
  ink: InkCanvas
  channel: WebInkChannel
  cursor: InkCursor
  model: SketchpadModel
  sketchpadService: ISketchpadService
  slideService: ISlideService
}

/**
 * The side of a hand on the screen wipes the ink under it, with the pen as well. That is nothing to undo by itself: it
 * goes with the line before it.
 */
export class PalmEraser implements IDisposable {
  private palm?: { touchId: number; stroke: InkStroke }
  private store = new DisposableStore()

  constructor(private options: PalmEraserOptions) {
    const { area } = options
    for (const type of ['touchstart', 'touchmove', 'touchend', 'touchcancel'] as const) {
      area.addEventListener(type, this.handleTouch, { capture: true, passive: false })
      this.store.add({ dispose: () => area.removeEventListener(type, this.handleTouch, { capture: true }) })
    }
  }

  dispose() {
    this.store.dispose()
  }

  private handleTouch = (event: TouchEvent) => {
    const isEnd = event.type === 'touchend' || event.type === 'touchcancel'
    const touches = [...event.changedTouches]
    if (!this.palm && !isEnd) this.findPalm(touches)
    const touch = touches.find(({ identifier }) => identifier === this.palm?.touchId)
    if (!touch) return
    // The elements below are not to feel the hand.
    event.stopPropagation()
    event.preventDefault()
    this.wipe(this.pointOf(touch), isEnd)
  }

  private findPalm(touches: Touch[]) {
    const { limits, ink, channel, cursor, sketchpadService, slideService } = this.options
    // On Windows a firm press with the eraser looks like a palm.
    if (!limits.isLinux && sketchpadService.getSketchpadData('toolType') === SketchpadTool.eraser) return
    const touch = touches.find((contact) => isPalm(contact, limits))
    if (!touch) return
    // The pen has taken the hand for a finger.
    channel.cancelLineAt(this.pointOf(touch))
    const size = palmEraserSize(touch, limits, window.devicePixelRatio || 1, slideService.getScaleRatio())
    const eraserSize = { ...size, shape: 'rect', icon: true }
    this.palm = {
      touchId: touch.identifier,
      stroke: ink.begin({ globalCompositeOperation: 'destination-out', eraserSize }),
    }
    cursor.show(eraserSize)
    sketchpadEvents.stopDrawImmediately.fire()
  }

  private wipe(point: Point, isEnd: boolean) {
    const { ink, model, cursor } = this.options
    const { stroke } = this.palm!
    ink.draw(stroke, point, isEnd)
    model.ctrlElement.addLine({ lId: stroke.id, points: [point], isEnd }, stroke.style)
    cursor.move(point)
    if (!isEnd) return
    cursor.hide()
    this.palm = undefined
  }

  private pointOf({ pageX, pageY }: Touch) {
    return this.options.slideService.getPointInSlide({ x: pageX, y: pageY })
  }
}
