/*
 * Places a bar of controls for a box on the slide, and supplies the cancel and confirm buttons
 * that such a bar can hold. The position is worked out from the box and its rotation, and the bar
 * is then scaled against the zoom of the slide.
 */
import type { ReactNode } from 'react'
import type { Rect } from '../../../kernel/base/PositionInfo'
import { useService } from '../../../kernel/di/useService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { getCropToolbarPosition, toolbarSize } from '../region/getCropToolbarPosition'
import './PictureToolbar.css'

interface PictureToolbarProps {
  /** What the tool works on, on the slide. */
  box: Rect
  /** Degrees. */
  rotation: number
  className: string
  children: ReactNode
}

/** The bar below a tool. It keeps its size while the slide is zoomed. */
export function PictureToolbar({ box, rotation, className, children }: PictureToolbarProps) {
  // A ratio of 0 would make the scale below infinite, so it counts as 1.
  const scale = useService(ISlideService).getScaleRatio() || 1
  const { x, y } = getCropToolbarPosition(box, rotation)
  // CSS applies the scale before the translation, so the offset isn't shrunk with the bar. At a
  // ratio of 2 the bar is drawn at 0.5, which the zoom doubles back to its full size.
  const transform = `translate(${x}px, ${y}px) scale(${1 / scale})`
  return (
    <div className={`orvu-picture-toolbar ${className}`} style={{ ...toolbarSize, transform }}>
      {children}
    </div>
  )
}

interface AnswerButtonsProps {
  classes: { cancel: string; confirm: string }
  disabled?: boolean
  onCancel(): void
  onConfirm(): void
}

export function AnswerButtons({ classes, disabled, onCancel, onConfirm }: AnswerButtonsProps) {
  return (
    <>
      <button type="button" className={classes.cancel} aria-label="取消" disabled={disabled} onClick={onCancel}>
        <i className="demo-icon icon-cancel" aria-hidden />
      </button>
      <button type="button" className={classes.confirm} aria-label="确定" disabled={disabled} onClick={onConfirm}>
        <i className="demo-icon icon-ok" aria-hidden />
      </button>
    </>
  )
}
