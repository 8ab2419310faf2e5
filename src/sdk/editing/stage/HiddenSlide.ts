/*
 * Keeps one slide apart from the board and shows it over the stage to preview elements from a
 * list. `use` supplies the record and model of that slide; `preview` then shows it, centres the
 * chosen element and opens the pager, which calls back through the stage service to clear the
 * slide and centre another element. Hiding the slide empties it, hides the pager and, in play
 * mode, puts the earlier selection back. The record is the shared state: as long as there is none,
 * no element is placed.
 */
import type { SlideModel } from '../../core/slide/SlideModel'
import type { IDisposable } from '../../kernel/base/Disposable'
import { Emitter } from '../../kernel/base/Emitter'
import type { Rect, Size } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import type { IModelService } from '../../kernel/ids/IModelService'
import type { IStageService } from '../../kernel/ids/IStageService'
import type { UtilSlotHandle } from '../../kernel/ids/slots'
import { HiddenSlidePager, type HiddenSlidePagerProps } from './HiddenSlidePager'

/** A black slide over the stage, in which elements are previewed one at a time. It isn't part of the board. */
export class HiddenSlide {
  record?: SaveRecord
  previewChange = new Emitter<boolean>()
  stateChange = new Emitter<boolean>()
  /**
   * Added by the first preview and kept from then on; closing only passes it `isShow: false`.
   */
  private slideSlot?: UtilSlotHandle
  private suspension?: IDisposable
  /** What was selected in play mode before the preview. */
  private cacheSelectionElementIds: string[] = []

  constructor(
    private stageService: IStageService,
    private models: IModelService,
  ) {}

  /** The record's own id is the id of its model too. */
  use(record: SaveRecord) {
    this.record = record
    this.models.createModelByData(record.id!, record)
  }

  show(isShown: boolean) {
    const { selectionService, configService, slideService } = serviceAccessor
    const isPlaying = !configService.isEditMode()
    if (isShown) {
      if (isPlaying) {
        // Before selecting is switched off, because then nothing can be deselected either.
        this.cacheSelectionElementIds = [...selectionService.getSelectedElementIds()]
        selectionService.setSelectedElementIds([])
      }
      // With `??=` there is one suspension however often the slide is shown, so a single dispose
      // on hiding lifts it.
      this.suspension ??= selectionService.suspendSelection()
    } else {
      // Selecting has to work again before `endPreview` puts the old selection back.
      this.suspension?.dispose()
      this.suspension = undefined
      if (this.record) this.endPreview(isPlaying)
    }
    slideService.setSlideZoomAble(!isShown)
    this.stageService.ctrlStage.setHiddenSlideState(isShown)
    this.stateChange.fire(isShown)
  }

  private endPreview(isPlaying: boolean) {
    // With `isShow: false` the pager renders nothing, so the index of -1 is never used to look up
    // an element.
    this.updatePager({ index: -1, elementData: [], isShow: false })
    this.clear()
    this.previewChange.fire(false)
    if (isPlaying) serviceAccessor.selectionService.setSelectedElementIds(this.selectionBefore())
  }

  /** Another courseware may have been opened since. */
  private selectionBefore() {
    return this.cacheSelectionElementIds.filter((id) => this.models.isModelExist(id))
  }

  preview(elementData: SaveRecord[], index: number) {
    this.show(true)
    this.previewChange.fire(true)
    if (!this.record) return
    this.center(elementData[index])
    const pager = { index, elementData, isShow: true }
    if (this.slideSlot) this.updatePager(pager)
    else this.slideSlot = this.stageService.addUtilSlot(HiddenSlidePager, { stageService: this.stageService, ...pager })
  }

  private updatePager(props: Omit<HiddenSlidePagerProps, 'stageService'>) {
    this.slideSlot?.update({ stageService: this.stageService, ...props })
  }

  /** Puts an element in the middle of the slide; one that can be resized fills half of the window. */
  center(elementData: SaveRecord) {
    const { slideService } = serviceAccessor
    const slideId = this.record?.id
    const slide = slideId && this.models.getModelSync<SlideModel>(slideId, 'Slide')
    if (!slide) return
    const slideSize = slide.ctrlSlide.getSlideSize()
    slide.ctrlSlide.setDisplayWidth(slideSize.width)
    const fitted = fit(elementData as Size, { width: window.outerWidth / 2, height: window.outerHeight / 2 })
    // Writes into the caller's record: its position and size are replaced by the fitted ones.
    Object.assign(elementData, inMiddle(fitted, slideSize))

    const { data } = this.models.getModelSync(elementData.id!)!
    const { x, y, width, height } = elementData as Rect
    // A model with `ctrlPinch` takes the fitted size. Others keep the width and height of their
    // model and are only moved to the middle.
    if (data.get('ctrlPinch')) data.merge({ x, y, width, height })
    else data.merge(inMiddle(data.getSome(['width', 'height']), slideSize))
    slideService.addElementsByIds([elementData.id!], slideId)
  }

  clear() {
    const slideId = this.record?.id
    if (!slideId || !this.models.isModelExist(slideId)) return
    const { slideService } = serviceAccessor
    // The ids of a slide include the elements that show on every slide. Deleting those here would
    // take them off the whole board.
    const elementIds = slideService.getElementIds(slideId).filter((id) => !this.stageService.isStageElement(id))
    slideService.deleteElements(elementIds, slideId)
  }
}

/**
 * Scales up as well as down and keeps the proportions. In a box of 960 × 540 (ratio about 1.78),
 * an element of 400 × 200 (ratio 2) is limited by the width and becomes 960 × 480; one of 300 ×
 * 300 is limited by the height and becomes 540 × 540.
 */
function fit({ width, height }: Size, box: Size): Size {
  const ratio = width / height
  return box.width / box.height < ratio
    ? { width: box.width, height: box.width / ratio }
    : { width: box.height * ratio, height: box.height }
}

/** In whole units; the shift rounds down. */
function inMiddle({ width, height }: Size, slide: Size): Rect {
  // An element 501 wide on a slide 1280 wide gets x = 779 >> 1 = 389. One that is wider than the
  // slide gets a negative x and sticks out on both sides.
  return { x: (slide.width - width) >> 1, y: (slide.height - height) >> 1, width, height }
}
