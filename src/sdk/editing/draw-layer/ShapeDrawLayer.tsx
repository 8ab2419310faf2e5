/*
 * Lets the user drag out a box, or click for one of a usual size, and hands the result to the
 * caller. A press suspends selection, hooks into undo and, unless the right button made it, notes
 * the start. Moves turn the start and the pointer into a drawing for the preview, and the release
 * frees the stage and finishes. The start and the latest drawing live in refs, so handlers needn't
 * wait for a render. Without a start no drag is under way, and moves and releases draw nothing.
 */
import { isEqual } from 'lodash-es'
import { useEffect, useRef, useState, type PointerEvent as ReactPointerEvent } from 'react'
import { DisposableStore } from '../../kernel/base/Disposable'
import type { Point } from '../../kernel/base/PositionInfo'
import { useService } from '../../kernel/di/useService'
import type { DrawLayerOptions, ShapeDrawingResult } from '../../kernel/ids/IDrawLayerService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { getEventPoint } from '../../kernel/utils/eventPoints'
import { isRightButton } from '../selection/bandGeometry'
import './drawLayer.css'
import { drawnByClick, drawnByDrag, noDrawing, noLine } from './shapeDrawing'
import { ShapePreview } from './ShapePreview'
import { useDrawLayerSize } from './useDrawLayerSize'

/** Called when what the caller wants to end the drawing happens. */
export interface EndCallback {
  onDbClick?(): void
  onMouseUp?(): void
  onRightClick?(): void
  onShortcut?(): void
}

interface ShapeDrawLayerProps extends DrawLayerOptions {
  endCallback: EndCallback
  onPointerLeave(): void
  onDrawingCancel(): void
}

/** Covers the stage while the user drags out a box. */
export function ShapeDrawLayer(props: ShapeDrawLayerProps) {
  const { endCallback } = props
  const { drawing, press, move, release, leave, giveUp } = useShapeDrawing(props)
  const { hold, letGo } = useHeldStage(giveUp)
  useCrosshair()
  useEscape(props.onDrawingCancel)

  const onPointerDown = ({ nativeEvent: event }: ReactPointerEvent) => {
    // Before the mouse event of this press, which would select and drag what lies below.
    hold()
    // The right button notes no start, so moving with it held draws nothing.
    if (isRightButton(event)) endCallback.onRightClick?.()
    else press(event)
    props.onPointerDown?.(event)
  }
  const onPointerUp = ({ nativeEvent: event }: ReactPointerEvent) => {
    // Comes first, so that selection and undo work as usual again by the time the callbacks run.
    letGo()
    if (isRightButton(event)) props.onDrawingCancel()
    else release(event)
    props.onPointerUp?.(event)
  }
  return (
    <div
      id="styledDrawLayer"
      data-orvu-cursor="crosshair"
      tabIndex={-1}
      style={useDrawLayerSize()}
      onPointerDown={onPointerDown}
      onPointerMove={({ nativeEvent: event }) => {
        move(event)
        props.onPointerMove?.(event)
      }}
      onPointerUp={onPointerUp}
      onPointerLeave={({ nativeEvent: event }) => {
        // Leaving in mid-drag counts as a release: the stage is freed, the drawing finishes, and
        // then the layer is told of the leave.
        letGo()
        leave(event)
      }}
      onDoubleClick={endCallback.onDbClick}
      onContextMenu={(event) => event.preventDefault()}
    >
      <ShapePreview drawing={drawing} options={props} />
    </div>
  )
}

/** While a shape is dragged out, nothing is selected, and undo gives up that shape alone. */
function useHeldStage(giveUp: () => void) {
  const selectionService = useService(ISelectionService)
  const historyService = useService(IHistoryService)
  const held = useRef(new DisposableStore())
  const letGo = () => held.current.clear()
  const abandon = () => {
    letGo()
    giveUp()
  }
  // The layer can be removed in mid-press, so unmounting lets go too. letGo reads the ref, so the
  // one from the first render will do.
  useEffect(() => letGo, [])
  return {
    hold() {
      // Drops what an earlier press may still hold, so that suspensions and undo hooks don't pile
      // up.
      letGo()
      held.current.add(selectionService.suspendSelection())
      held.current.add(historyService.giveUpByUndo(abandon))
    },
    letGo,
  }
}

function useCrosshair() {
  const { cursorManager } = useService(IStageService)
  useEffect(() => {
    cursorManager.setCursor('crosshair')
    // The cursor belongs to the stage and not to this layer, so it has to be reset when the layer
    // goes.
    return () => {
      cursorManager.setCursor()
      cursorManager.refresh()
    }
  }, [cursorManager])
}

/** On release, as curves have it: the press still finds the layer, and leaves what is selected. */
function useEscape(cancel: () => void) {
  useEffect(() => {
    const onKeyUp = ({ key }: KeyboardEvent) => key === 'Escape' && cancel()
    window.addEventListener('keyup', onKeyUp)
    return () => window.removeEventListener('keyup', onKeyUp)
  }, [cancel])
}

function useShapeDrawing(props: ShapeDrawLayerProps) {
  const slideService = useService(ISlideService)
  const start = useRef<Point>()
  // A release may come before the last move is drawn.
  const latest = useRef(noDrawing)
  const [drawing, setDrawing] = useState(noDrawing)
  const draw = (next: ShapeDrawingResult) => {
    // The ref changes at once, the state with the next render. move and release read the ref, the
    // preview reads the state.
    latest.current = next
    setDrawing(next)
  }
  const pointOf = (event: PointerEvent) => slideService.getPointInSlide(getEventPoint(event))

  const release = (event: PointerEvent) => {
    if (!start.current) return
    // Cleared before the callbacks run. The layer stays up for a moment after the release, and a
    // pointerleave in that time calls release again, which must not finish the drawing twice.
    start.current = undefined
    // noDrawing is compared by identity, so it also marks a press that hasn't moved yet.
    const hasMoved = latest.current !== noDrawing
    if (!hasMoved) draw(drawnByClick(pointOf(event), props))
    props.onDrawingFinish(latest.current)
    // A layer that MouseUp doesn't end stays up after the release. Its path and line are emptied
    // one task later, while the place and size of the drawing are kept.
    setTimeout(() => draw({ ...latest.current, path: '', line: noLine }))
    props.endCallback.onMouseUp?.()
  }
  return {
    drawing,
    press(event: PointerEvent) {
      start.current = pointOf(event)
      // Drops the drawing of an earlier press, which would otherwise make a plain click look like
      // a drag.
      draw(noDrawing)
    },
    move(event: PointerEvent) {
      if (!start.current) return
      const point = pointOf(event)
      // Touch screens also tell of a finger that only presses harder.
      if (latest.current === noDrawing && isEqual(point, start.current)) return
      // Once something is drawn, a point equal to the start is drawn as well: dragging back to it
      // is still a drag, not a click.
      draw(drawnByDrag(start.current, point, props, event.shiftKey))
    },
    release,
    giveUp() {
      // The button is still down when undo gives up the shape. The release that follows finds no
      // start and reports nothing.
      start.current = undefined
      props.onDrawingCancel()
    },
    leave(event: PointerEvent) {
      release(event)
      props.onPointerLeave()
    },
  }
}
