/*
 * Keeps the pen and eraser settings, gives slides their ink layer, takes in strokes fed by code,
 * exports the ink and describes the two tool buttons. There is one set of settings for the whole
 * stage, while the ink lives in one model per slide, found through `sketchpadId(slideId)`. A
 * change of settings goes to the events and to the current slide's model. Fed strokes come as
 * `startDraw`, `drawingByPoint`, `endDraw`; just the last of these records the line.
 */
import { recordStep } from '../../editing/history/recordStep'
import { containerHOC as ElementContainer } from '../../kernel/container/containerHOC'
import { Emitter } from '../../kernel/base/Emitter'
import { inject, injectable, orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IModelService } from '../../kernel/ids/IModelService'
import {
  sketchpadId,
  SketchpadTool,
  type FedStrokeStyle,
  type ISketchpadService,
  type SketchpadData,
} from '../../kernel/ids/ISketchpadService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { StageToolConfig, StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { IThumbnailsService } from '../../kernel/ids/IThumbnailsService'
import { compressImage } from '../../kernel/utils/pictures'
import { uuid } from '../../kernel/utils/uuid'
import type { Point, Size } from '../../kernel/base/PositionInfo'
import { FontIcon } from '../../icons/FontIcon'
import { EraserSlider } from './EraserSlider'
import { inkPointerEvents, sketchpadEvents } from './sketchpadEvents'
import type { SketchpadModel } from './SketchpadModel'
import { SketchpadPenBoard } from './SketchpadPenBoard'

/**
 * A function, so that callers get objects of their own and a reset can't bring back a changed
 * `penStyle`.
 */
const defaultSketchpadData = (): SketchpadData => ({
  needSketchpad: false,
  penStyle: { auto: true, color: '#FF1000', opacity: 1, strokeWidth: 3 },
  toolType: SketchpadTool.selector,
  eraserStyle: { height: 57, icon: true, shape: 'rect', width: 38 },
})

/**
 * The id given here is the one by which `inkOf`, `writtenInk` and `currentCanvas` look the layer
 * up later.
 */
function SketchpadSlot({ slideId }: { slideId: string }) {
  return <ElementContainer id={sketchpadId(slideId)} type="Sketchpad" initData={{}} />
}

/** Where one may write beside the slide, the canvas is larger than that. Without ink it may have no dots at all. */
function partOnSlide(canvas: HTMLCanvasElement, { width, height }: Size): HTMLCanvasElement {
  // Without ink it has no size.
  if (canvas.width === 0) return Object.assign(document.createElement('canvas'), { width, height })
  // Dots per slide unit: a canvas 2560 dots wide and shown at `1280px` gives 2. A style width that
  // can't be parsed gives NaN, and then 1 is used.
  const { width: shownWidth, left, top } = canvas.style
  const dots = canvas.width / parseFloat(shownWidth) || 1
  const part = Object.assign(document.createElement('canvas'), { width: width * dots, height: height * dots })
  // Shifts the canvas so that the slide's corner lands at 0, 0. With `left` at `-100px` and 2 dots
  // per unit it is drawn at -200, and the ink left of the slide falls outside the part.
  if (canvas.width > 0) part.getContext('2d')!.drawImage(canvas, parseFloat(left) * dots, parseFloat(top) * dots)
  return part
}

@injectable()
export class SketchpadService implements ISketchpadService {
  private settings = defaultSketchpadData()
  /**
   * Slides that have got their slot. Adding is skipped for these, so that repeated switches to a
   * slide don't stack layers.
   */
  private slideSketchpads = new Set<string>()
  /**
   * While this is true the two tool buttons refuse clicks. Fed strokes set it themselves, others
   * do so through `setIsDrawing`.
   */
  private isDrawing = false
  /** The stroke that is being fed. It stays on the slide where it began. */
  private fed?: { slideId: string; points: Point[] }
  /**
   * Has to come before `onSelectedEraser`, which reads it: fields are initialised from top to
   * bottom.
   */
  private selectedEraser = new Emitter<boolean>()

  onSelectedEraser = this.selectedEraser.event
  onSketchMouseDown = inkPointerEvents.sketchMouseDown.event
  onSketchMouseMove = inkPointerEvents.sketchMouseMove.event
  onSketchMouseUp = inkPointerEvents.sketchMouseUp.event

  constructor(
    @inject(IStageService) private stageService: IStageService,
    @inject(ISlideService) private slideService: ISlideService,
    @inject(IModelService) private modelService: IModelService,
    @inject(IConfigService) configService: IConfigService,
    @inject(IHistoryService) _historyService: IHistoryService,
  ) {
    // Outside edit mode a slide gets its layer when it is first switched to. In edit mode this
    // class adds one just on `init` and on a stage reset, for the slide shown then.
    if (!configService.isEditMode()) stageService.onSlideSwitch(() => this.addSketchpad())
    stageService.onReset(() => this.handleStageReset())
  }

  init() {
    this.addSketchpad()
  }

  addSketchpad(slideId = this.stageService.getCurrSlideId()) {
    if (!slideId || this.slideSketchpads.has(slideId)) return
    this.slideService.addUtilSlot(SketchpadSlot, { slideId }, slideId, 'scaleHOC')
    this.slideSketchpads.add(slideId)
  }

  /**
   * Swaps the settings silently: unlike `resetSketchpadData` it fires no event and leaves the
   * models as they are.
   */
  clear() {
    this.slideSketchpads.clear()
    this.settings = defaultSketchpadData()
  }

  // Settings

  getSketchpadData<Key extends keyof SketchpadData>(key: Key) {
    return this.settings[key]
  }

  /**
   * The merge is shallow, so a `penStyle` or `eraserStyle` must be passed whole. The three events
   * fire on each call, with undefined for what the change leaves out: `setSketchpadPen('#0000FF',
   * 10)` fires undefined, `#0000FF` and 10. The settings are replaced first, so listeners that
   * read them back get the new values.
   */
  setSketchpadData(change: Partial<SketchpadData>) {
    this.settings = { ...this.settings, ...change }
    sketchpadEvents.toolChange.fire(change.toolType)
    sketchpadEvents.penColorChange.fire(change.penStyle?.color)
    sketchpadEvents.penWidthChange.fire(change.penStyle?.strokeWidth)
    // Which tool is active is nothing to undo.
    this.currentInk()?.data.merge(change, { UNSAFE_STATE_REVERSIBLE: false })
  }

  resetSketchpadData() {
    this.setSketchpadData(defaultSketchpadData())
  }

  /**
   * Leaving out the width sets it to the default 3; it doesn't keep the current one.
   */
  setSketchpadPen(color: string, width = defaultSketchpadData().penStyle.strokeWidth) {
    this.setSketchpadData({ penStyle: { auto: true, color, opacity: 1, strokeWidth: width } })
  }

  setIsDrawing(isDrawing: boolean) {
    this.isDrawing = isDrawing
  }

  getIsDrawing() {
    return this.isDrawing
  }

  // Ink

  clearAll() {
    const ink = this.currentInk()
    // An empty layer is left alone, so that clearing nothing adds no undo step.
    if (ink && ink.data.getIn('allLines').length > 0) recordStep(() => ink.ctrlElement.clearAll())
  }

  /**
   * Fixes the slide for the whole stroke; a later switch doesn't move it.
   */
  startDraw(point: Point) {
    this.isDrawing = true
    this.fed = { slideId: this.stageService.getCurrSlideId(), points: [point] }
  }

  /**
   * Draws the piece from the last point to this one at once, without recording it. After
   * `startDraw` at 100, 100 a point at 200, 100 draws between the two. Without `startDraw` the
   * stroke begins here, on the current slide, with a piece of no length.
   */
  drawingByPoint(point: Point, style: FedStrokeStyle) {
    const { slideId, points } = (this.fed ??= { slideId: this.stageService.getCurrSlideId(), points: [] })
    this.writtenInk(slideId).ctrlElement.renderByPoints(points.at(-1) ?? point, point, style)
    points.push(point)
  }

  /**
   * Records the fed points plus the last one as a single finished line. The stroke and the flag
   * are dropped before the ink is looked up, so a slide without a layer makes this call fail but
   * doesn't leave the buttons blocked or the old points in the next stroke.
   */
  endDraw(point: Point, style: FedStrokeStyle) {
    const { slideId, points } = this.fed ?? { slideId: this.stageService.getCurrSlideId(), points: [] }
    this.fed = undefined
    this.isDrawing = false
    this.writtenInk(slideId).ctrlElement.record({ lId: uuid(), points: [...points, point], isEnd: true }, style)
  }

  /** The strokes themselves stay on this page. */
  extractAllSketchpadModelData() {
    // Slides without an ink model are left out. `slideId` comes after the spread, so it wins over
    // a field of that name in the saved data.
    return this.stageService
      .getSlideIds()
      .filter((slideId) => this.modelService.isModelExist(sketchpadId(slideId)))
      .map((slideId) => ({
        ...this.inkOf(slideId)!.data.toSaveInfo(),
        slideId: this.slideService.getSlideIdInSaveInfo(slideId),
      }))
  }

  /**
   * Paints the current slide only, from the canvas that is in the page, cut to the slide and then
   * brought to `targetSize`. Rejects if that canvas isn't there.
   */
  async extractPainting({
    format = 'image/png',
    quality = 1,
    targetSize = this.slideService.getSize(),
  }: { format?: string; quality?: number; targetSize?: Size } = {}) {
    const canvas = this.currentCanvas()
    if (!canvas) throw new Error(`canvas not found, id: ${sketchpadId(this.stageService.getCurrSlideId())}`)
    return compressImage(partOnSlide(canvas, this.slideService.getSize()).toDataURL(format, quality), targetSize)
  }

  // Stage tools

  getStageToolExtraBtn(): NonNullable<StageToolConfig['custom']> {
    const pen = this.toolItem(SketchpadTool.pen, {
      title: '画笔',
      icon: <FontIcon name="tool-pencil-32" />,
      popupContent: () => <SketchpadPenBoard />,
      priority: 2,
    })
    const eraser = this.toolItem(SketchpadTool.eraser, {
      title: '橡皮',
      icon: <FontIcon name="tool-eraser-32" />,
      popupContent: ({ setVisibility }) => <EraserSlider setVisibility={setVisibility} />,
      priority: 3,
    })
    // The two buttons exist on pc only; the mobile slot is shown without them.
    return {
      pc: { teachToolSlot: { slotItems: { INNER_PEN: pen, INNER_EARSE: eraser } } },
      mobile: { teachToolSlot: { show: true, slotItems: {} } },
    }
  }

  /**
   * What pen and eraser buttons have in common. `look` is spread first, so it can't replace the id
   * or the handlers.
   */
  private toolItem(tool: SketchpadTool.pen | SketchpadTool.eraser, look: StageToolSlotItem): StageToolSlotItem {
    return {
      ...look,
      id: tool,
      activable: true,
      beforeClick: () => !this.isDrawing,
      onPopupVisibleBeforeChange: (isVisible, isActiveItem) => isVisible || isActiveItem,
      // Leaving a tool also sets `needSketchpad` to false, which lets the pointer through the
      // canvas to the elements below.
      onActiveStatusChange: (isActive) => {
        this.setSketchpadData(
          isActive ? { toolType: tool, needSketchpad: true } : { toolType: SketchpadTool.others, needSketchpad: false },
        )
        const thumbnails = orvuDepsContainer.get(IThumbnailsService)
        // Drawing them anew while the teacher writes would make the pen stutter.
        if (isActive) thumbnails.disableThumbnailUpdate()
        else thumbnails.enableThumbnailUpdate()
        if (tool === SketchpadTool.eraser) this.selectedEraser.fire(true)
      },
    }
  }

  /**
   * Wipes the ink of all slides that have a model, without undo steps, and drops a half-fed stroke
   * unrecorded. Thumbnails are switched on again here because resetting the settings doesn't run
   * the buttons' `onActiveStatusChange`; with a tool active they would stay off.
   */
  private handleStageReset() {
    for (const slideId of this.stageService.getSlideIds())
      this.inkOf(slideId)?.ctrlElement.clearAll({ isRecorded: false })
    this.resetSketchpadData()
    this.fed = undefined
    this.isDrawing = false
    orvuDepsContainer.get(IThumbnailsService).enableThumbnailUpdate()
    this.addSketchpad()
  }

  /** Nothing for a slide that was never shown. */
  private inkOf(slideId: string): SketchpadModel | undefined {
    const id = sketchpadId(slideId)
    return this.modelService.isModelExist(id) ? this.modelService.getModelSync<SketchpadModel>(id) : undefined
  }

  private currentInk() {
    return this.inkOf(this.stageService.getCurrSlideId())
  }

  /** Fails where the slide has no ink layer: strokes must not get lost unnoticed. */
  private writtenInk(slideId: string) {
    return this.modelService.getModelSync<SketchpadModel>(sketchpadId(slideId))!
  }

  /**
   * The renderer gives the canvas its model's id, so the same id finds both. Null while the
   * slide's canvas isn't in the page.
   */
  private currentCanvas() {
    return document.getElementById(sketchpadId(this.stageService.getCurrSlideId())) as HTMLCanvasElement | null
  }
}
