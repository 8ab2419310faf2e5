import { recordStep } from '../../editing/history/recordStep'
import type { Point } from '../../kernel/base/PositionInfo'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { AFTER_UNDO_REDO } from '../../kernel/ids/IHistoryService'
import { slideOfSketchpad, type FedStrokeStyle } from '../../kernel/ids/ISketchpadService'
import { CtrlElement } from '../../model/CtrlElement'
import type { InkCanvas } from './ink/InkCanvas'
import type { InkChunk, InkStyle } from './ink/inkRecords'
import type { SketchpadData } from './SketchpadModel'

export class SketchpadController extends CtrlElement<SketchpadData> {
  private canvas?: InkCanvas

  /** While the slide is shown. */
  setCanvasHandler(canvas?: InkCanvas) {
    this.canvas = canvas
  }

  /** Paints the stored lines anew. */
  forceRerender() {
    void this.canvas?.paintAll()
  }

  [AFTER_UNDO_REDO]() {
    // No ink comes or goes unseen. As it is no change of the slide's content, the history doesn't lead there.
    serviceAccessor.stageService.jumpSlideById(slideOfSketchpad(this.data.getId()))
    this.forceRerender()
  }

  /** Adds a line that the canvas shows already, as part of the undo step that is being recorded. */
  addLine(line: InkChunk, style: InkStyle) {
    const key = JSON.stringify(style)
    const { lines, styles } = this.data.getIn('lineStyles')
    this.data.merge(
      {
        allLines: [...this.data.getIn('allLines'), line],
        lineStyles: { lines: { ...lines, [line.lId]: key }, styles: { ...styles, [key]: style } },
      },
      { UNSAFE_ATTR_REVERSIBLE: true },
    )
  }

  clearAll({ isRecorded = true } = {}) {
    this.data.merge(
      { allLines: [], lineStyles: { lines: {}, styles: {} } },
      { UNSAFE_ATTR_REVERSIBLE: isRecorded, UNSAFE_STATE_REVERSIBLE: isRecorded },
    )
    this.forceRerender()
  }

  /** Shows a stretch of a line that comes from elsewhere than the pointer. `record` makes it smooth. */
  renderByPoints(from: Point, to: Point, { color, width }: FedStrokeStyle) {
    this.canvas?.drawStretch(from, to, { color, strokeWidth: width })
  }

  record(line: InkChunk, { color, width }: FedStrokeStyle) {
    recordStep(() => this.addLine(line, { color, strokeWidth: width }))
    this.forceRerender()
  }
}
