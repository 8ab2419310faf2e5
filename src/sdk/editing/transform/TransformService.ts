/*
 * Turns a press on the container, or a move triggered by other code, into a drag of elements.
 * `startDrag` adds the listeners and `initDrag` notes where things start; each pointer move then
 * passes the checks in `dragMouseMove` and reaches `movingElms`, which snaps the shift and hands
 * it to the elements' controllers. Release and cancellation both go through `endDrag`, which
 * removes the listeners before it settles the result. `isMouseDown` keeps a second drag from
 * starting meanwhile, and `copies` tells whether the drag has gone over to clones.
 */
import { Emitter } from '../../kernel/base/Emitter'
import type { IDisposable } from '../../kernel/base/Disposable'
import { updateBatcher } from '../../kernel/container/updateBatcher'
import { inject, injectable } from '../../kernel/di/container'
import { IAlignService } from '../../kernel/ids/IAlignService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IDOMEventListener } from '../../kernel/ids/IDOMEventListener'
import { IElementService } from '../../kernel/ids/IElementService'
import { IGroupService } from '../../kernel/ids/IGroupService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISelectionService, type PointerInput } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import type { ITransformService, TransformChange } from '../../kernel/ids/ITransformService'
import { fpsIndicator } from '../../kernel/monitor/fpsIndicator'
import { bindEvents } from '../../kernel/utils/bindEvents'
import { getEventPoint } from '../../kernel/utils/eventPoints'
import { ctrlOrOptionKeydown } from '../../kernel/utils/modifierKeys'
import { calCoorInRotatedMatrix, degree2Radians } from '../../kernel/utils/rotation'
import { checkTouchEvent, isGestureChangeEvent, isMobileTouchEvent } from '../../kernel/utils/touchEvents'
import { isMadeOfTouch, watchPress, type PressWatch } from '../../kernel/utils/watchPress'
import type { ElementModel } from '../../model/ElementModel'
import type { Point, Rect } from '../../kernel/base/PositionInfo'
import { recordStep } from '../history/recordStep'

const MOVE_FPS = 'move_element_fps'
/**
 * Compared by identity in `endMoveElms`: a drag back to the start also ends with a shift of 0, 0,
 * but in another object, and so counts as a move.
 */
const NO_SHIFT: Point = { x: 0, y: 0 }

/**
 * While a drag lasts the elements only hold an offset; their data change once, when it ends. Call `init` after that
 * of the selection service, which has to see a press first.
 */
@injectable()
export class TransformService implements ITransformService {
  private elementStartMove = new Emitter<string[]>()
  private elementEndMove = new Emitter<{ elementId: string; location: Point }>()
  private elementEndOnceMove = new Emitter<{ delta: Point }>()
  private elementMoveTrigger = new Emitter<{ event: PointerInput }>()
  private elementRotateTrigger = new Emitter<{ event: PointerInput }>()
  /**
   * Fields are set from top to bottom, so these have to stay below the emitters they read.
   */
  onElementStartMove = this.elementStartMove.event
  onElementEndMove = this.elementEndMove.event
  onElementEndOnceMove = this.elementEndOnceMove.event
  onTriggerElementMove = this.elementMoveTrigger.event
  onTriggerElementRotate = this.elementRotateTrigger.event

  private options?: { container: HTMLElement }
  private isMouseDown = false
  /**
   * `dragCopies` compares the array itself to tell whether its drag is still the current one, so
   * each drag must bring its own.
   */
  private draggingElms: ElementModel[] = []
  private draggingElmIds: string[] = []
  private press?: PressWatch
  /**
   * Kept from `pointerdown`, which comes before the mouse or touch event that starts the drag;
   * those events carry no pointer id.
   */
  private pointerId = 0
  private isCaptured = false
  /**
   * Measured once per drag, in client pixels. Without a container it is undefined and sets no
   * limit.
   */
  private stageBox?: DOMRect
  /** In slide units. */
  private mousedownPoint = NO_SHIFT
  /** The last shift, as it was snapped. */
  private delta = NO_SHIFT
  private draggingBoundingInitClientRect?: Rect
  /** How far the group around each dragged member is turned on the slide. */
  private cacheGroupElementRadiansMap = new Map<string, number>()
  /** Set from the moment the drag goes over to copies; while they are being made, nothing moves. */
  private copies?: 'preparing' | 'ready'
  private transformCBs: ((change: TransformChange) => void)[] = []
  private mousedownListenerDispose?: () => void
  private mouseMoveListenerDispose?: () => void
  private mouseUpListenerDispose?: IDisposable
  private undoListener?: IDisposable
  private deletionListener?: IDisposable

  constructor(
    @inject(ISelectionService) private selectionService: ISelectionService,
    // The element service looks the models up.
    @inject(IModelService) _modelService: IModelService,
    @inject(ISlideService) private slideService: ISlideService,
    @inject(IGroupService) private groupService: IGroupService,
    @inject(IHistoryService) private historyService: IHistoryService,
    @inject(IAlignService) private alignService: IAlignService,
    @inject(IElementService) private elementService: IElementService,
    @inject(IConfigService) private configService: IConfigService,
    @inject(IDOMEventListener) private domEvents: IDOMEventListener,
  ) {
    // A triggered move takes the selected elements, whereas a press takes those that the selection
    // service finds for the event.
    this.onTriggerElementMove(({ event }) => {
      const ids = this.selectionService.getSelectedElementIds().filter((id) => this.isMovable(id, event))
      if (ids.length > 0) this.startDrag(this.elementService.getElementsByIds(ids), event)
    })
  }

  init(options: { container: HTMLElement }) {
    this.options = options
    // The press handler never prevents the default, so `touchstart` can be passive. `pointerdown`
    // is caught on its way down, before a child could stop it.
    this.mousedownListenerDispose = bindEvents(options.container, {
      mousedown: { handler: this.dragMouseDown },
      touchstart: { handler: this.dragMouseDown, options: { passive: true } },
      pointerdown: { handler: ({ pointerId }: PointerEvent) => (this.pointerId = pointerId), options: true },
    })
  }

  destroy() {
    this.mousedownListenerDispose?.()
  }

  onTransformChange(callback: (change: TransformChange) => void) {
    this.transformCBs.push(callback)
    return () => {
      // The list is replaced, not changed in place, so a callback may unsubscribe while
      // `dragMouseMove` is looping over the old one.
      this.transformCBs = this.transformCBs.filter((other) => other !== callback)
    }
  }

  isMovable(id: string, event: PointerInput) {
    return !this.elementService.getIsLocked(id) && this.elementService.canMove(id, event)
  }

  triggerElementMove(event: PointerInput) {
    if (!this.isMouseDown) this.elementMoveTrigger.fire({ event })
  }

  triggerElementRotate(event: PointerInput) {
    this.elementRotateTrigger.fire({ event })
  }

  // The gesture

  private dragMouseDown = (event: PointerInput) => {
    // A second `startDrag` would overwrite the disposers of the first, whose listeners could then
    // no longer be removed.
    if (this.isMouseDown || isGestureChangeEvent(event) || isMadeOfTouch(event)) return
    // Touch events have no `button` and pass; of the mouse buttons only the main one drags.
    if ('button' in event && event.button !== 0) return
    const elements = this.getTransformElements(event)
    if (elements.length === 0) return
    // On a mobile system a touch selects when it ends, so only what is selected already can be dragged.
    const selectedIds = this.selectionService.getSelectedElementIds()
    if (isMobileTouchEvent(event) && !elements.every(({ id }) => selectedIds.includes(id))) return
    this.startDrag(elements, event)
  }

  private getTransformElements(event: PointerInput) {
    const ids = this.selectionService.getTargetByMouse(event).filter((id) => this.isMovable(id, event))
    return this.elementService.getElementsByIds(ids)
  }

  private startDrag(elements: ElementModel[], event: PointerInput) {
    this.isMouseDown = true
    this.press = watchPress(event)
    this.isCaptured = false
    this.stageBox = this.options?.container.getBoundingClientRect()
    this.copies = undefined
    // The release is caught on the document, so that letting go beside the stage ends the drag
    // too.
    this.mouseUpListenerDispose = this.domEvents.addEvent(document, 'DragMouseUpCapture', this.dragMouseUp, {
      capture: true,
    })
    // An undo while the button is held gives up this drag and leaves the finished steps alone.
    this.undoListener = this.historyService.giveUpByUndo(() => this.cancelDrag())
    this.deletionListener = this.slideService.onElementsDeleted((ids) => {
      if (ids.some((id) => this.draggingElmIds.includes(id))) this.cancelDrag()
    })
    // `touchmove` must not be passive, because its handler calls `preventDefault`, which a passive
    // listener ignores.
    this.mouseMoveListenerDispose = bindEvents(this.options?.container ?? document, {
      mousemove: { handler: this.dragMouseMove },
      touchmove: { handler: this.dragMouseMove, options: { passive: false } },
    })
    this.mousedownPoint = this.slideService.getPointInSlide(getEventPoint(event))
    this.initDrag(elements)
  }

  private dragMouseMove = async (event: PointerInput) => {
    // This comes before the checks below, so the page does not scroll under the finger even when
    // the move is ignored.
    if (checkTouchEvent(event)) event.preventDefault()
    // A click that trembles would let the element snap to its neighbours.
    if (this.press?.isClick() || isGestureChangeEvent(event) || this.copies === 'preparing') return
    // Reached only once the press is more than a click, so a plain click captures nothing.
    this.capture(event)
    const point = this.slideService.getPointInSlide(getEventPoint(event))
    // Ignored moves leave the elements at the last shift that was in sight, and a release there
    // keeps them at that place.
    if (!this.isInSight(event, point)) return
    if (!this.copies && this.wantsCopies(event)) return this.dragCopies()

    for (const callback of this.transformCBs) callback({ modelIds: this.draggingElmIds })
    // The shift is counted from the press, not from the previous event, so ignored moves add up to
    // no error.
    this.movingElms({ x: point.x - this.mousedownPoint.x, y: point.y - this.mousedownPoint.y })
  }

  /**
   * What is held stays in sight: an element that was let go outside could not be taken hold of again. While playing,
   * the slide ends where the stage may go on beside it.
   */
  private isInSight(event: PointerInput, inSlide: Point) {
    if (!this.configService.isOverflowMode()) {
      const { width, height } = this.slideService.getSize()
      if (inSlide.x < 0 || inSlide.x > width || inSlide.y < 0 || inSlide.y > height) return false
    }
    // From here on client pixels are compared; the check above uses slide units. Points on the
    // border count as inside in both.
    if (!this.stageBox) return true
    const { x, y } = getEventPoint(event)
    const { left, right, top, bottom } = this.stageBox
    return x >= left && x <= right && y >= top && y <= bottom
  }

  /** Spares the browser from looking for what lies under the pointer with every move. */
  private capture({ target }: PointerInput) {
    if (this.isCaptured) return
    // Set before the attempt, so that a failed capture is not tried again with every move.
    this.isCaptured = true
    try {
      ;(target as Element).setPointerCapture(this.pointerId)
    } catch {
      // The pointer was lifted meanwhile, or a program moves the element. The drag works without.
    }
  }

  private dragMouseUp = () =>
    this.endDrag(() => {
      if (this.checkElementNoNeedHistoryRecord()) this.endMoveElms()
      else this.recordDrag()
    })

  private cancelDrag() {
    this.endDrag(() => {
      // The ids have to be read first, because `endMoveElms` empties the list. Copies still being
      // prepared are not on the slide yet; `dragCopies` drops them itself.
      const copyIds = this.copies === 'ready' ? this.draggingElmIds : []
      this.endMoveElms(true)
      this.slideService.deleteElements(copyIds)
    })
  }

  /**
   * The listeners go first: settling may delete copies, and the deletion listener would otherwise
   * cancel the drag that is just ending. `copies` is cleared last, since settling still reads it.
   * The `finally` lets the next press start a drag even if settling throws.
   */
  private endDrag(settle: () => void) {
    this.mouseMoveListenerDispose?.()
    this.mouseUpListenerDispose?.dispose()
    this.undoListener?.dispose()
    this.deletionListener?.dispose()
    try {
      settle()
    } finally {
      this.copies = undefined
      this.isMouseDown = false
    }
  }

  private recordDrag() {
    const copyIds = this.copies === 'ready' ? this.draggingElmIds : []
    // The slide is looked up before the copies leave it, so that they return to the same one.
    // Without copies both lists are empty and the step holds just the move.
    const slideId = copyIds.length > 0 ? this.slideService.getElementSlideId(copyIds[0]) : undefined
    // The copies came while nothing was recorded. They come again within the step, so that undoing it removes them.
    this.slideService.deleteElements(copyIds, slideId, { disabledEvent: true })
    recordStep(() => {
      this.slideService.addElementsByIds(copyIds, slideId)
      this.endMoveElms()
    })
  }

  /** Some activities are moved as part of playing them. */
  private checkElementNoNeedHistoryRecord() {
    // Several elements together are recorded whatever their controllers say, and so is one whose
    // controller lacks the check.
    if (this.draggingElms.length !== 1) return false
    const controller = this.draggingElms[0].ctrlElement as { checkNoHistoryRecord?(): boolean }
    return controller.checkNoHistoryRecord?.() ?? false
  }

  // Moving

  private initDrag(elements: ElementModel[]) {
    // Runs for the press and again when copies take over, so everything noted here describes the
    // elements that are dragged now.
    this.draggingElms = elements
    this.draggingElmIds = elements.map(({ id }) => id)
    fpsIndicator.fpsStart(MOVE_FPS)
    for (const { ctrlElement } of elements) ctrlElement.startMove()
    this.initAlign()
    for (const id of this.draggingElmIds) {
      if (!this.groupService.isGrouped(id)) continue
      // The parent's turn on the slide includes that of outer groups: a group turned by 90 degrees
      // inside one turned by 30 gives 120.
      const { rotation } = this.elementService.getPositionInfo(this.groupService.getParentGroupId(id))
      this.cacheGroupElementRadiansMap.set(id, degree2Radians(rotation))
    }
    this.elementStartMove.fire(this.draggingElmIds)
  }

  private initAlign() {
    const { elementService } = this
    this.alignService.alignEnd()
    // The dragged elements are left out, or they would snap to the places they are just leaving.
    const draggedIds = new Set(this.draggingElmIds)
    const rects = this.selectionService
      .getCurrentElements()
      .filter(({ id }) => !draggedIds.has(id))
      .map(({ id }) => ({
        ...elementService.getBoundingRect(id),
        rotation: elementService.getPositionInfo(id).rotation,
      }))
    // One box around all dragged elements is snapped as a whole, so their distances to each other
    // stay the same. It lies straight on the slide, hence the rotation of 0.
    const box = elementService.getElementsBoundingClientRect(this.draggingElmIds)
    this.draggingBoundingInitClientRect = box
    this.alignService.alignStart('move', rects, { ...box, rotation: 0 })
  }

  private movingElms(pointerShift: Point) {
    const delta = this.snapped(pointerShift)
    this.delta = delta
    updateBatcher.batchWrap(() => {
      for (const { id, ctrlElement } of this.draggingElms) {
        // A member's offset runs along the axes of its group: if that is turned by 90 degrees, a
        // shift to the right becomes a vertical one. No entry and an angle of 0 both leave the
        // shift as it is.
        const radians = this.cacheGroupElementRadiansMap.get(id)
        ctrlElement.movingElement(radians ? calCoorInRotatedMatrix(delta.x, delta.y, radians) : delta)
      }
    })
  }

  private snapped(shift: Point): Point {
    const box = this.draggingBoundingInitClientRect
    if (!box) return shift
    // Rounding the corner rather than the shift makes drags end on whole units. A box at 100.4
    // shifted by 10 gets the corner 110 and, if nothing snaps, a shift of 9.6.
    const corner = { x: Math.round(box.x + shift.x), y: Math.round(box.y + shift.y) }
    const { x, y } = this.alignService.updateParameter(corner)
    return { x: x - box.x, y: y - box.y }
  }

  private endMoveElms(reset = false) {
    // A group from another program may have a wider box. A press alone doesn't change it.
    const hasMoved = this.delta !== NO_SHIFT
    for (const { id, ctrlElement } of this.draggingElms) {
      // Ending the move comes before the group's box is updated and the place is read, so the
      // event reports where the element ended up. It is fired after a press without a move as
      // well.
      ctrlElement.endMove(reset)
      if (hasMoved && this.groupService.isGrouped(id))
        this.groupService.updateGroupRect(this.groupService.getRootGroupId(id))
      const { x, y } = ctrlElement.getPositionInfo()
      this.elementEndMove.fire({ elementId: id, location: { x, y } })
    }
    this.elementEndOnceMove.fire({ delta: this.delta })
    this.delta = NO_SHIFT
    // A new array instead of emptying the old one, which the listeners of the start event were
    // handed and may still hold.
    this.draggingElmIds = []
    this.cacheGroupElementRadiansMap.clear()
    this.draggingBoundingInitClientRect = undefined
    this.alignService.alignEnd()
    fpsIndicator.fpsEnd(MOVE_FPS)
  }

  // Dragging copies

  private wantsCopies(event: PointerInput) {
    if (this.configService.getEditMode() === 'edit') return ctrlOrOptionKeydown(event)
    // `every` is true for an empty list, so the length has to be checked as well.
    return this.draggingElmIds.length > 0 && this.draggingElmIds.every((id) => this.elementService.getCloneStatus(id))
  }

  /** Leaves the elements where they were and goes on with copies of them. */
  private async dragCopies() {
    // Set before the first wait, so that moves arriving meanwhile neither shift the elements nor
    // ask for copies again.
    this.copies = 'preparing'
    const sources = this.draggingElms
    const records = await Promise.all(sources.map(({ id }) => this.copyOf(id)))
    // Copies that come too late for their drag would belong to no undo step.
    if (this.draggingElms !== sources || this.copies !== 'preparing') return

    const ids = this.slideService.addElements(records, sources[0].ctrlElement.getSlideId())
    // Otherwise, outside edit mode, dragging a copy later would make yet another copy.
    for (const id of ids) this.elementService.setCloneStatus(id, false)
    this.copies = 'ready'
    // Cleared before the sources are put back, so that this does not count as a move: their groups
    // keep their boxes and the event reports no shift.
    this.delta = NO_SHIFT
    this.endMoveElms(true)
    // The point of the press stays, so the copies take the whole shift since then. Pressed at 150
    // and released at 350, the copy of an element at 100 ends at 300.
    this.initDrag(this.elementService.getElementsByIds(ids))
  }

  /** Copies of members lie on the slide itself, on top of what they were copied from. */
  private copyOf(id: string) {
    const { x, y, rotation } = this.elementService.getPositionInfo(id)
    // The place on the slide is spread last and so overrides the one in the cloned data.
    return this.elementService.getElementPastedData({ ...this.elementService.getElementCloneData(id), x, y, rotation })
  }
}
