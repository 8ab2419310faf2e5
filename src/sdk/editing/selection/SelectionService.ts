/*
 * Turns presses, taps and rubber bands on the slide into a list of selected element ids, and tells
 * listeners when that list changes. `onPointerDown` resolves a press through `getTargetByMouse`
 * and keeps the answer in `press`; moves extend the band, and `onMouseUp` settles what the press
 * left open before dropping it. Public changes pass `setSelectedElementIds`, which does nothing
 * while selecting is switched off or suspended, and end in `replaceSelection`. `init` has to run
 * before presses are heard or a band can be drawn. Deletion, hiding, undo and a change of slide
 * prune the list as well.
 */
import type { UtilSlotHandle } from '../../kernel/ids/slots'
import { Disposable, type IDisposable } from '../../kernel/base/Disposable'
import { Emitter } from '../../kernel/base/Emitter'
import { inject, injectable } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IDOMEventListener, type SyntheticEvent } from '../../kernel/ids/IDOMEventListener'
import { IElementService } from '../../kernel/ids/IElementService'
import { IGroupService } from '../../kernel/ids/IGroupService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { ILogService, LoggerName, type Logger } from '../../kernel/ids/ILogService'
import { IModelService } from '../../kernel/ids/IModelService'
import type { ISelectionService, PointerInput, SelectedElementChange } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { CostIndicator, perfIndicator } from '../../kernel/monitor/perfIndicator'
import { getEventPoint } from '../../kernel/utils/eventPoints'
import { ctrlOrCommandKeydown, shiftKeydown } from '../../kernel/utils/modifierKeys'
import { os } from '../../kernel/utils/os'
import { isGestureChangeEvent, isMobileTouchEvent } from '../../kernel/utils/touchEvents'
import { watchPress, type PressWatch } from '../../kernel/utils/watchPress'
import type { ElementModel } from '../../model/ElementModel'
import type { Point, Rect } from '../../kernel/base/PositionInfo'
import { SelectRangeRect } from '../slide/SelectRangeRect'
import { coversPoint, isTakenByBand } from '../element/elementOutline'
import { isRightButton, rectFromPoints } from './bandGeometry'

/** A shorter click on a member of a selected group means that member alone; a longer one or a drag the whole. */
const MEMBER_CLICK_MS = 500

/**
 * Zero sizes make `SelectRangeRect` render nothing, which is how the band is hidden between
 * presses.
 */
const emptyRangeProps = { props: { x: 0, y: 0, width: 0, height: 0 } }

/** What is known from a press to its release. */
interface Press extends PressWatch {
  /**
   * In slide units, to be compared with where elements lie.
   */
  mouseDownPoint: Point
  /**
   * In stage pixels, to draw the band; kept apart because the slide may be zoomed or scrolled.
   */
  mouseDownPointInWrap: Point
  /** What the press resolved to: whoever asks during the same press gets the same answer. */
  resultCache: string[]
  /** The press draws a rubber band. */
  isRangeSelect: boolean
  /** The band in slide units, once the pointer has moved. */
  currentRange?: Rect
  /** The touch has become a move or a gesture, so its end selects nothing. */
  isTouchControl: boolean
}

/** Owns the list of selected elements of the current slide, and finds out what a press or a rubber band means. */
@injectable()
export class SelectionService extends Disposable implements ISelectionService {
  private logger: Logger
  private isSwitchedOn = true
  /**
   * One token for each caller who wants selecting to rest, so that none of them can end the rest
   * of another.
   */
  private suspensions = new Set<object>()
  /**
   * Read only when a press begins, so a change during a band doesn't stop that band.
   */
  private canRangeSelect = true
  /** In the order of selection. Replaced, never changed in place. */
  private selectedElementIds: string[] = []
  private selectedElementChange = new Emitter<SelectedElementChange>()
  onSelectedElementChange = this.selectedElementChange.event

  private press?: Press
  /**
   * Listeners that live from a press to its release. They aren't registered with the base class,
   * so `cleanupEffect` has to end them.
   */
  private tempEventDisposable: IDisposable[] = []
  /** Member of a selected group that the release may select, and when it was pressed. */
  private clickedElement?: string
  private mousedownTime = 0
  private eventDom?: HTMLElement
  private rangeSlot?: UtilSlotHandle

  constructor(
    @inject(IModelService) private modelService: IModelService,
    @inject(IStageService) private stageService: IStageService,
    @inject(ISlideService) private slideService: ISlideService,
    @inject(IGroupService) private groupService: IGroupService,
    @inject(IConfigService) private configService: IConfigService,
    @inject(IHistoryService) private historyService: IHistoryService,
    @inject(IElementService) private elementService: IElementService,
    @inject(ILogService) logService: ILogService,
    @inject(IDOMEventListener) private domEvents: IDOMEventListener,
  ) {
    super()
    this.logger = logService.getLogger(LoggerName.SELECTION)
    // Deletion and hiding can come from code without any pointer, so these two are heard from
    // construction on, before `init`.
    this._register(slideService.onElementsDeleted((ids) => this.deselect(ids)))
    this._register(elementService.onElementShowFalse(({ id }) => this.deselect([id])))
  }

  init(eventDom: HTMLElement) {
    this.eventDom = eventDom
    this.rangeSlot = this.stageService.addUtilSlot(SelectRangeRect, emptyRangeProps)
    this._register(this.domEvents.addEvent(eventDom, 'ORVUPointerDown', this.onPointerDown))
    this._register(this.stageService.onSlideSwitch(() => this.clearOnSlideSwitch()))
    this._register(this.historyService.onSlideActionChange(() => this.keepWhatIsLeft()))
  }

  dispose() {
    super.dispose()
    // Ends a press that is still under way, whose listeners sit on the body and would outlive the
    // service.
    this.cleanupEffect()
    this.eventDom = undefined
  }

  enableSelection() {
    this.logger.log('selection enabled')
    this.isSwitchedOn = true
  }

  disableSelection() {
    this.logger.log('selection disabled')
    this.isSwitchedOn = false
  }

  switchEnable(isEnabled: boolean) {
    this.isSwitchedOn = isEnabled
  }

  /**
   * Selecting rests until the returned object is disposed. Suspensions are told apart by identity,
   * so two callers must both end theirs, disposing one twice does no harm, and `enableSelection`
   * doesn't lift any of them.
   */
  suspendSelection(): IDisposable {
    const suspension = { dispose: () => void this.suspensions.delete(suspension) }
    this.suspensions.add(suspension)
    return suspension
  }

  private get enable() {
    return this.isSwitchedOn && this.suspensions.size === 0
  }

  enableRangeSelect = () => {
    this.canRangeSelect = true
  }

  disableRangeSelect = () => {
    this.canRangeSelect = false
  }

  // The list

  getSelectedElementIds() {
    // Hands out the list itself, not a copy, so callers must not change it.
    return this.selectedElementIds
  }

  getSelectedElements() {
    // Counts on a model for each selected id. Ids without one are dropped when a selection is set,
    // not when it is read.
    return this.selectedElementIds.map((id) => this.modelService.getModelSync(id)!)
  }

  getSelectedElementTypes() {
    return this.getSelectedElements().map(({ ctrlElement }) => ctrlElement.getElementType())
  }

  setSelectedElementIds(ids: string[], range?: Rect) {
    if (this.enable) this.replaceSelection(ids, range)
  }

  /**
   * Compares the joined ids, so order counts: going from `a,b` to `b,a` is a change, while setting
   * the same list again fires nothing. Ids that aren't strings or can't be interacted with drop
   * out before the comparison.
   */
  private replaceSelection(ids: string[], range?: Rect) {
    const newSelectedElementIds = this.filterIsNotCanInteractive(ids.filter((id) => typeof id === 'string'))
    const oldSelectedElementIds = this.selectedElementIds
    if (newSelectedElementIds.join() === oldSelectedElementIds.join()) return
    this.logger.log('selected elements changed:', newSelectedElementIds, 'with range:', range)
    this.selectedElementIds = newSelectedElementIds
    // Comes after the field is replaced, so a listener that asks for the selection already gets
    // the new one.
    this.selectedElementChange.fire({
      newSelectedElementIds,
      oldSelectedElementIds: [...oldSelectedElementIds],
      range,
    })
  }

  setSelectedElements(elements: ElementModel[]) {
    // An empty list is refused here; `clearActiveElements` is the way to select nothing.
    if (!Array.isArray(elements) || elements.length === 0) throw new Error('elements数组不能为空')
    this.setSelectedElementIds(elements.map(({ id }) => id))
  }

  clearActiveElements() {
    this.setSelectedElementIds([])
  }

  /**
   * Returns the ids that can be interacted with, whatever the name suggests. An id without a model
   * fails the test too and is dropped.
   */
  filterIsNotCanInteractive(ids: string[]) {
    return ids.filter((id) => this.modelService.getModelSync(id)?.data.get('isCanInteractive'))
  }

  private deselect(ids: string[]) {
    this.setSelectedElementIds(this.selectedElementIds.filter((id) => !ids.includes(id)))
  }

  /** What was selected is out of sight, so it goes even while selecting is switched off. */
  private clearOnSlideSwitch() {
    this.replaceSelection([])
  }

  /** Undo and redo take elements away, and put members back into groups. */
  private keepWhatIsLeft() {
    const { groupService, selectedElementIds } = this
    if (selectedElementIds.length === 0) return
    if (!this.stageService.getCurrSlideId()) return this.clearActiveElements()

    // A member is looked up by its outermost group, because the slide's own list holds the group
    // and not its members.
    const presentIds = new Set(this.slideService.getElementIds())
    const keptIds = selectedElementIds.filter((id) => presentIds.has(this.rootOf(id)))
    if (keptIds.length === 0 || !keptIds.every((id) => groupService.isGrouped(id)))
      return this.setSelectedElementIds(keptIds)

    // Members selected one by one become their group once all of them are selected. After the undo
    // of an ungrouping, `element-4` and `element-5` are both kept and are the whole group, so the
    // group id replaces them; `element-4` alone would stay as it is.
    const rootId = groupService.getRootGroupId(keptIds[0])
    const memberIds = groupService.getGroupedElementIds(rootId, false)
    const isWholeGroup = memberIds.length === keptIds.length && memberIds.every((id) => keptIds.includes(id))
    // Members of a locked group can't be chosen by themselves.
    this.setSelectedElementIds(isWholeGroup || this.elementService.getIsLocked(rootId) ? [rootId] : keptIds)
  }

  /** The outermost group of a member; any other element itself. */
  private rootOf(id: string) {
    return this.groupService.isGrouped(id) ? this.groupService.getRootGroupId(id) : id
  }

  // What lies where

  getCurrentElements() {
    // Keeps the order of the slide, on which `getTargetByPoint` relies. An id whose model is
    // missing or throws is left out, so one broken element doesn't stop the others from being
    // found.
    return this.slideService.getElementIds().flatMap((id) => {
      try {
        return this.modelService.getModelSync(id) ?? []
      } catch (error) {
        this.logger.error(`element ${id} not found, `, error)
        return []
      }
    })
  }

  /**
   * Locked elements can be selected while editing, for instance to unlock them, but are passed
   * over in any other mode.
   */
  isSelectable({ id, ctrlElement }: ElementModel, multi = false) {
    if (!ctrlElement.isCanInteract({ multipleSelect: multi })) return false
    return this.isEditing() || !this.elementService.getIsLocked(id)
  }

  private isEditing() {
    return this.configService.getEditMode() === 'edit'
  }

  getTargetByPoint(x: number, y: number, multi = false, candidates = this.getCurrentElements()) {
    const point = { x, y }
    // Goes from the last element to the first, since later ones are drawn on top. A hit that can't
    // be selected, or a gap within a group, lets the search go on to what lies beneath.
    for (const element of candidates.toReversed()) {
      const isHit = this.attempt('getTargetByPoint', () => coversPoint(element, point))
      if (!isHit || !this.isSelectable(element, multi)) continue
      const target = this.groupService.isGroup(element.id) ? this.getTargetInGroup(element.id, point) : element.id
      if (target) return target
    }
    return undefined
  }

  /** Nothing for a gap between the members. A group is selected whole first; the next press goes into it. */
  private getTargetInGroup(groupId: string, point: Point) {
    const memberId = this.groupService.getTargetElementInGroup(groupId, point)
    // Gives the group id for a locked group, and nothing when no member was hit.
    if (!memberId || this.elementService.getIsLocked(groupId)) return memberId && groupId
    const ids = [groupId, ...this.groupService.getGroupedElementIds(groupId)]
    if (!ids.some((id) => this.selectedElementIds.includes(id))) return groupId
    // Reaching this point means the group or one of its members is already selected. The member is
    // only noted here; `onMouseUp` selects it if the press turns out to be a quick click.
    this.setMousedownEffect(memberId)
    return memberId
  }

  /**
   * Tests with multiple selection in mind, even if the band ends up taking a single element. The
   * ids come back in slide order, not in the order the band reached them.
   */
  getTargetByRange(rect: Rect) {
    return this.getCurrentElements()
      .filter((element) => this.attempt('getTargetByRange', () => isTakenByBand(element, rect)))
      .filter((element) => this.isSelectable(element, true))
      .map(({ id }) => id)
  }

  /** An element whose outline can't be worked out is not hit; the others still can be. */
  private attempt(name: string, test: () => boolean) {
    try {
      return test()
    } catch (error) {
      this.logger.error(`${name} error`, error)
      return false
    }
  }

  /**
   * Works out what the selection should become, without setting it. It may note a member for the
   * release through `getTargetInGroup`, so `onPointerDown` clears the old note before it calls
   * this.
   */
  getTargetByMouse(event: PointerInput): string[] {
    // An empty board has no coordinates either.
    if (!this.enable || !this.stageService.getCurrSlideId()) return []
    if (this.press) return this.press.resultCache

    const selectedIds = this.selectedElementIds
    const multi = this.multiSelectActivated(event)
    const { x, y } = this.getEventPointInSlide(event)
    const hitId = this.getTargetByPoint(x, y, multi)
    // Missing everything while adding keeps the selection, so a slip of the pointer doesn't lose
    // it.
    if (!hitId) return multi ? selectedIds : []

    const isMember = this.groupService.isGrouped(hitId)
    // A menu, or a press outside editing, concerns the selection as it stands. The note is
    // cleared, or the release would still go into the group.
    if (isMember && (isRightButton(event) || !this.isEditing())) {
      this.clearMousedownEffect()
      return selectedIds
    }
    const targetId = this.rootOf(hitId)
    // Pressing something already selected leaves the list alone, so a drag can carry all of it.
    // With `element-4` selected, a press on `element-5` of the same group first selects the group,
    // and a quick release then selects `element-5`.
    if (!multi) return selectedIds.includes(targetId) || selectedIds.includes(hitId) ? selectedIds : [targetId]

    // Adding is decided at the press; a note left behind would have the release replace the whole
    // list with this member.
    if (isMember) this.clearMousedownEffect()
    const areMembersSelected = selectedIds.length > 0 && selectedIds.every((id) => this.groupService.isGrouped(id))
    // Whole elements are being collected here, so a member counts as its outermost group.
    if (!areMembersSelected) return toggled(selectedIds, targetId)
    const selectedRootId = this.groupService.getRootGroupId(selectedIds[0])
    if (isMember && selectedRootId === targetId) return toggled(selectedIds, hitId)
    // Members are never mixed with elements outside their group: with `element-4` selected, adding
    // `element-1` gives `element-1` and the group. The set avoids a duplicate when the target is
    // that very group, as with a locked one.
    return [...new Set([targetId, selectedRootId])]
  }

  multiSelectActivated(event: PointerInput) {
    return ctrlOrCommandKeydown(event) || shiftKeydown(event)
  }

  setMousedownEffect(id: string) {
    this.mousedownTime = Date.now()
    this.clickedElement = id
  }

  clearMousedownEffect() {
    this.clickedElement = undefined
  }

  // From a press to its release

  private onPointerDown = ({ nativeEvent: event }: SyntheticEvent) => {
    const cancelTiming = perfIndicator.timeStart(CostIndicator.elementSelection, { selectionType: 'point' })
    if (!this.enable || isGestureChangeEvent(event) || !this.stageService.getCurrSlideId()) return

    this.clearMousedownEffect()
    const mouseDownPoint = this.getEventPointInSlide(event)
    // Has to run before `press` is set, since from then on the cached answer is returned.
    const resultCache = this.getTargetByMouse(event)
    // On a mobile system the touch may yet become a move or a gesture.
    if (!isMobileTouchEvent(event)) this.setSelectedElementIds(resultCache, pointRange(mouseDownPoint))
    // Only a press that resolves to nothing draws a band. Adding over an empty spot with something
    // selected keeps that selection, and so starts none.
    const isRangeSelect = resultCache.length === 0 && !isRightButton(event) && this.canRangeSelect
    // A band is timed by itself on release, in `handleRangeSelect`.
    if (isRangeSelect) cancelTiming()
    this.press = {
      ...watchPress(event),
      mouseDownPoint,
      mouseDownPointInWrap: this.getEventPointInWrap(event),
      resultCache,
      isRangeSelect,
      isTouchControl: false,
    }
    // On a mobile system moves are followed even when an element was hit, because a move there
    // must keep the end of the touch from selecting.
    this.bindEvent(isRangeSelect || os.isMobile)
  }

  private bindEvent(followsMoves: boolean) {
    // A press whose release was never heard would otherwise leave its listeners behind.
    this.unbindEvent()
    const { body } = document
    this.tempEventDisposable = [
      this.domEvents.addEvent(body, 'DragMouseUpCapture', this.onMouseUp, { ensure: true }),
      ...(followsMoves
        ? [
            this.domEvents.addEvent(body, 'mousemove', this.onMouseMove),
            this.domEvents.addEvent(body, 'touchmove', this.onTouchMove),
          ]
        : []),
    ]
  }

  private unbindEvent() {
    for (const listener of this.tempEventDisposable) listener.dispose()
    this.tempEventDisposable = []
  }

  private onMouseMove = (event: PointerInput) => {
    // Once the pointer is known to have moved, the release no longer means a single member.
    this.clearMousedownEffect()
    const { press } = this
    if (!press?.isRangeSelect) return
    press.currentRange = rectFromPoints(press.mouseDownPoint, this.getEventPointInSlide(event))
    this.drawSelectRange(rectFromPoints(press.mouseDownPointInWrap, this.getEventPointInWrap(event)))
  }

  private onTouchMove = (event: TouchEvent) => {
    // Set before the check for a gesture, so a pinch keeps the touch from selecting as well,
    // though it draws no band.
    if (this.press) this.press.isTouchControl = true
    if (!isGestureChangeEvent(event)) this.onMouseMove(event)
  }

  private onMouseUp = ({ nativeEvent: event }: SyntheticEvent) => {
    // On touch the selection was put off at the press, so it is made here; with a mouse only the
    // step into a group is left to do.
    if (isMobileTouchEvent(event)) this.onMobileTouchend()
    else if (this.clickedElement && this.press?.isClick() && Date.now() - this.mousedownTime < MEMBER_CLICK_MS) {
      this.setSelectedElementIds([this.clickedElement], pointRange(this.press?.mouseDownPoint))
      this.clearMousedownEffect()
    }
    // Must come before `cleanupEffect`, which throws away the press and its band.
    this.handleRangeSelect()
    this.cleanupEffect()
  }

  private onMobileTouchend() {
    if (!this.press || this.press.isTouchControl) return
    this.setSelectedElementIds(this.press.resultCache, pointRange(this.press.mouseDownPoint))
  }

  private handleRangeSelect() {
    const range = this.press?.currentRange
    // Without a move there is no band, and the press has already cleared the selection.
    if (!range) return
    perfIndicator.timeStart(CostIndicator.elementSelection, { selectionType: 'range' })
    this.setSelectedElementIds(this.getTargetByRange(range), range)
  }

  private cleanupEffect() {
    // Each update has the stage drawn again, and most presses draw no band.
    if (this.press?.currentRange) this.drawSelectRange(emptyRangeProps.props)
    this.press = undefined
    this.unbindEvent()
  }

  drawSelectRange(rect: Rect) {
    this.rangeSlot?.update({ props: rect })
  }

  getEventPointInSlide(event: PointerInput) {
    return this.slideService.getEventPointInSlide(event)
  }

  /**
   * Takes the stage's offset off the page point and adds what is scrolled: with x at 500, an
   * offset of 120 and a scroll of 30 it gives 410. Before `init` there is no DOM node, so the
   * error is logged and the origin returned.
   */
  getEventPointInWrap(event: PointerInput, dom = this.eventDom) {
    if (!dom) {
      this.logger.error('eventDom is undefined')
      return { x: 0, y: 0 }
    }
    const { x, y } = getEventPoint(event)
    const offset = this.stageService.getOffset()
    const scrolled = this.stageService.getSlideScrollOffset()
    return { x: x - offset.x + scrolled.x, y: y - offset.y + scrolled.y }
  }
}

/**
 * Returns a new list in either case, as the selection must not be changed in place. What is added
 * goes to the end, which keeps the order of selection.
 */
function toggled(ids: string[], id: string) {
  return ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id]
}

/**
 * Gives listeners a range for a press too, as a rectangle of one unit at the point.
 */
function pointRange({ x, y }: Point = { x: 0, y: 0 }): Rect {
  return { x, y, width: 1, height: 1 }
}
