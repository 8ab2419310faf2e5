/*
 * Draws polygons and curves point by point over the stage, and edits the key points of an existing
 * path. One mutable CurveDrawing holds the points, the preview and the mode. React can't see it
 * change, so event handlers run their action and then force a render. Presses come from the
 * surface, while moves, releases and keys are heard on the window. Points stay in slide
 * coordinates and are mapped to layer coordinates just for painting. Selection is suspended while
 * the surface is in use, and a new drawing can also be given up by undo.
 */
import {
  useEffect,
  useLayoutEffect,
  useReducer,
  useRef,
  useState,
  type MouseEvent as ReactMouseEvent,
  type PointerEvent as ReactPointerEvent,
} from 'react'
import { DisposableStore } from '../../kernel/base/Disposable'
import { ARROW_MARKER_ID, DRAW_COLOR } from '../../kernel/constants/drawLayerConstants'
import { useService } from '../../kernel/di/useService'
import { DrawLayerArrow, DrawLayerType, type CustomCurveOptions } from '../../kernel/ids/IDrawLayerService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { translate } from '../../kernel/i18n/translate'
import { shiftKeydown } from '../../kernel/utils/modifierKeys'
import type { Point } from '../../kernel/base/PositionInfo'
import { isRightButton } from '../selection/bandGeometry'
import { ArrowMarker } from './ArrowMarker'
import { BezierHandles } from './BezierHandles'
import { BezierKeyPoints } from './BezierKeyPoints'
import { BezierPath } from './BezierPath'
import { CurveDrawing } from './CurveDrawing'
import { bezierSegmentPath, keyPointsPath } from './curvePath'
import './drawLayer.css'
import { mapKeyPoint, type HandleSide, type KeyPoint } from './keyPoints'
import { slideToLayerPoint } from './layerPoints'
import { useDrawLayerSize } from './useDrawLayerSize'
import { useLayerDrag } from './useLayerDrag'

/** How near a press must be to the path, in pixels, to add a key point. */
const CUT_REACH = 5

const { HEAD, TAIL, TAIL_HEAD, NONE } = DrawLayerArrow

/** Covers the stage while the user draws a polygon or a curve point by point, or edits one. */
export function CustomCurvePainter(options: CustomCurveOptions) {
  const { fillColor = DRAW_COLOR, strokeColor = DRAW_COLOR, strokeWidth = 2, arrow = NONE, shapeType } = options
  const { drawing, surface, change, pointOf } = useCurveDrawing(options)
  const drag = useLayerDrag()
  const scale = useService(ISlideService).getScaleRatio()
  const size = useDrawLayerSize()
  const [menu, setMenu] = useState<{ id: string; place: Point }>()

  const isShape = shapeType === DrawLayerType.SHAPE
  // The path, the key points and their handles get press handlers just while this holds.
  const isEditing = isShape && drawing.mode === 'edit'
  // Mapped copies for painting. The drawing's own points stay in slide coordinates, which is also
  // what press and insertKeyPoint are given.
  const keyPoints = drawing.keyPoints.map((point) => mapKeyPoint(point, slideToLayerPoint))
  const path = keyPointsPath(keyPoints)
  const marker = `url(#${ARROW_MARKER_ID})`

  // One press does one thing. With the menu open it just closes the menu, so the edit goes on. In
  // edit mode a press that reaches the surface finishes the edit, whichever the button. In create
  // mode a right press adds no point; its pointerup is told to the drawing by the window listener.
  const onPress = (event: ReactPointerEvent) => {
    if (menu) setMenu(undefined)
    else if (drawing.mode === 'edit') change(() => drawing.finish())
    else if (!isRightButton(event.nativeEvent))
      change(() => drawing.press(pointOf(event.nativeEvent), shiftKeydown(event)))
  }
  /** Keeps the press from the surface, where it would end the editing. */
  const startDrag = (event: ReactPointerEvent, move: (to: Point) => void) => {
    // Stopped before the button is checked, so that a right press on a key point doesn't finish
    // the edit before its menu can open.
    event.stopPropagation()
    if (event.button !== 0) return
    drag(
      (to) => change(() => move(to)),
      () => change(() => drawing.reportUpdate()),
    )
  }
  const pressKeyPoint = ({ id }: KeyPoint, event: ReactPointerEvent) => {
    setMenu(undefined)
    // For the left button alone. A right press goes on to the contextmenu event, which opens the
    // menu.
    if (event.button === 0) change(() => drawing.showHandles(id))
    startDrag(event, (to) => drawing.moveKeyPoint(id, to))
  }
  const openMenu = ({ id }: KeyPoint, event: ReactMouseEvent) => {
    // The event counts from the viewport, the menu from the surface. With the surface at 100,50
    // and a click at 340,210, the menu is placed at 240,160.
    const corner = surface.current!.getBoundingClientRect()
    setMenu({ id, place: { x: event.clientX - corner.x, y: event.clientY - corner.y } })
  }
  const pressPath = (event: ReactPointerEvent) => {
    event.stopPropagation()
    // The reach is in screen pixels but the point is in slide units, hence the division: at a
    // scale of 0.5, 5 pixels are 10 slide units, and at a scale of 2 they are 2.5.
    if (event.button === 0) change(() => drawing.insertKeyPoint(pointOf(event.nativeEvent), CUT_REACH / scale))
  }

  return (
    <div
      ref={surface}
      className="orvu-bezier-painter"
      data-orvu-cursor={drawing.mode === 'create' ? 'crosshair' : 'default'}
      tabIndex={-1}
      onPointerDown={onPress}
      onDoubleClick={() => change(() => drawing.doubleClick())}
      onContextMenu={(event) => event.preventDefault()}
    >
      <svg {...size} stroke={strokeColor} strokeWidth={strokeWidth} fill="transparent">
        <ArrowMarker id={ARROW_MARKER_ID} fill={fillColor} stroke={strokeColor} />
        <BezierPath
          path={path}
          stroke={strokeColor}
          strokeWidth={strokeWidth}
          markerStart={arrow === HEAD || arrow === TAIL_HEAD ? marker : undefined}
          onPress={isEditing ? pressPath : undefined}
        />
        {drawing.preview && keyPoints.length > 0 && (
          <path
            d={`M ${keyPoints.at(-1)!.x},${keyPoints.at(-1)!.y} ${bezierSegmentPath(keyPoints.at(-1)!, slideToLayerPoint(drawing.preview))}`}
            markerEnd={arrow === TAIL || arrow === TAIL_HEAD ? marker : undefined}
          />
        )}
        {isShape &&
          keyPoints.map(
            (keyPoint, index) =>
              keyPoint.showBezierHandler &&
              keyPoint.handleOut && (
                <KeyPointHandles
                  key={keyPoint.id}
                  keyPoint={keyPoint}
                  previous={keyPoints[index - 1]}
                  onPress={
                    isEditing
                      ? (id, side, event) => startDrag(event, (to) => drawing.moveHandle(id, side, to))
                      : undefined
                  }
                />
              ),
          )}
        {drawing.isClosing && <path d={`${path} Z`} fill={fillColor} pointerEvents="none" />}
        {isShape && (
          <BezierKeyPoints
            keyPoints={keyPoints}
            editing={isEditing ? { onPress: pressKeyPoint, onContextMenu: openMenu } : undefined}
          />
        )}
      </svg>
      {menu && (
        <div
          className="orvu-key-point-menu"
          style={{ left: menu.place.x, top: menu.place.y }}
          onPointerDown={(event) => event.stopPropagation()}
        >
          <button
            type="button"
            disabled={!drawing.canDelete}
            onClick={() => {
              setMenu(undefined)
              // `menu` is still the value of this render, so its id can be read although the state
              // has just been cleared.
              change(() => drawing.deleteKeyPoint(menu.id))
            }}
          >
            {translate('drawLayer:deleteKeyPoint')}
          </button>
        </div>
      )}
    </div>
  )
}

interface KeyPointHandlesProps {
  keyPoint: KeyPoint
  /**
   * Absent for the first key point, which has no segment before it.
   */
  previous?: KeyPoint
  onPress?(keyPointId: string, side: HandleSide, event: ReactPointerEvent): void
}

/** A segment with one handle has it at its start, so the next key point shows it too. */
function KeyPointHandles({ keyPoint, previous, onPress }: KeyPointHandlesProps) {
  const { handleIn, handleOut } = keyPoint
  // Set when the handle shown as this point's handleIn is really the handleOut of the previous
  // point. Dragging it must then move the previous point's handle, as this point has none of its
  // own there. For a Q segment from A to B, B shows A's handle, and a press on it is passed on
  // with A's id and 'handleOut'.
  const isShared = !handleIn && previous?.handleOut
  return (
    <BezierHandles
      keyPoint={keyPoint}
      handles={{ handleIn: handleIn ?? previous?.handleOut, handleOut }}
      onPress={
        onPress &&
        ((side, event) =>
          side === 'handleIn' && isShared
            ? onPress(previous!.id, 'handleOut', event)
            : onPress(keyPoint.id, side, event))
      }
    />
  )
}

/** The drawing, and what it hears of from outside of the surface. */
function useCurveDrawing(options: CustomCurveOptions) {
  const slideService = useService(ISlideService)
  const selectionService = useService(ISelectionService)
  const historyService = useService(IHistoryService)
  const surface = useRef<HTMLDivElement>(null)
  // Made once, by the initializer, so that the points survive renders. Later options reach it
  // through setOptions.
  const [drawing] = useState(() => new CurveDrawing(options))
  const [, redraw] = useReducer((count: number) => count + 1, 0)
  // The drawing is changed in place, so without the counter React would have no reason to render.
  // Handlers that alter what is painted must go through this, or through the window listeners,
  // which redraw by themselves.
  const change = (action: () => void) => {
    action()
    redraw()
  }

  const { path, offsetX, offsetY } = options
  // Decides whether undo gives up the whole drawing, and whether finishing lifts the suspension of
  // selection before the caller hears of it.
  const isNew = path === undefined
  const held = useRef<DisposableStore>()
  // Has no dependency list, so the drawing gets the callbacks of the latest render and not stale
  // ones. It must stand before the effect that calls readPath: effects of a component run in
  // order, and readPath takes no argument, so the new path has to be set by then.
  useLayoutEffect(() =>
    drawing.setOptions({
      ...options,
      onDrawingFinish(result) {
        // What was drawn is selected. The press that ends an edit must not choose what lies below.
        if (isNew) held.current?.dispose()
        options.onDrawingFinish(result)
      },
    }),
  )
  useLayoutEffect(() => {
    drawing.readPath()
    // State set in a layout effect is rendered before the browser paints, so the points from
    // before the read don't flash up.
    redraw()
    // The caller's other options leave alone what the user has drawn.
  }, [drawing, path, offsetX, offsetY])

  useEffect(() => {
    selectionService.clearActiveElements()
    // Kept in the ref as well, so that onDrawingFinish can dispose it ahead of the unmount.
    const store = (held.current = new DisposableStore())
    store.add(selectionService.suspendSelection())
    const giveUp = () => {
      // Disposed first, so that whatever the drawing calls while giving up finds selection no
      // longer suspended.
      store.dispose()
      drawing.giveUp()
    }
    // The edits of a path are steps of their own.
    if (isNew) store.add(historyService.giveUpByUndo(giveUp))
    return () => store.dispose()
  }, [selectionService, historyService, drawing, isNew])

  // Listens on the window, so that a drag goes on outside the surface and keys work without the
  // surface having the focus. Aborting the one signal removes the listeners together.
  useEffect(() => {
    const listening = new AbortController()
    const on = <Type extends keyof WindowEventMap>(
      type: Type,
      react: (event: WindowEventMap[Type]) => void,
      capture = false,
    ) => {
      const handler = (event: WindowEventMap[Type]) => {
        react(event)
        redraw()
      }
      window.addEventListener(type, handler as EventListener, { capture, signal: listening.signal })
    }
    // With one point or none there is no shape yet, so a press elsewhere ends the drawing. From
    // two points on, presses outside the surface are ignored here.
    const cancelUnlessBegun = ({ target }: Event) => {
      if (drawing.keyPoints.length <= 1 && !surface.current?.contains(target as Node)) drawing.finish()
    }
    on('pointermove', (event) => drawing.move(slideService.getEventPointInSlide(event), event.shiftKey))
    on('pointerup', (event) => drawing.release(isRightButton(event)))
    // relatedTarget is null when the pointer goes to no other element, as when it leaves the
    // window. A release out there may not be heard, so it is assumed here.
    on('pointerout', ({ relatedTarget }) => {
      if (!relatedTarget) drawing.release()
    })
    on('keyup', ({ key }) => {
      if (key === 'Escape' || key === 'Enter') drawing.finish()
    })
    // In the capture phase, so that handlers further down can't stop the event before it gets
    // here.
    on('touchstart', cancelUnlessBegun, true)
    on('mousedown', cancelUnlessBegun, true)
    return () => listening.abort()
  }, [drawing, slideService])

  const pointOf = (event: MouseEvent) => slideService.getEventPointInSlide(event)
  return { drawing, surface, change, pointOf }
}
