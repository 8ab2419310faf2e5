import { pathOutsideRegions } from '../../core/element-view/maskPaths'
import { inject, injectable } from '../../kernel/di/container'
import { MASK_MODEL_CATEGORY, type IMaskService } from '../../kernel/ids/IMaskService'
import { IInitDataProvider } from '../../kernel/ids/IInitDataProvider'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISketchpadService } from '../../kernel/ids/ISketchpadService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { isNeedSymmetricPath } from '../../kernel/utils/isNeedSymmetricPath'
import type { ElementModel } from '../../model/ElementModel'
import type { Point, Rect } from '../../kernel/base/PositionInfo'
import { eraserPath, isEraserInBox } from './eraserPath'

/** Reveals masked elements where the eraser passes over them. */
@injectable()
export class PlayMaskService implements IMaskService {
  static modelCategory = MASK_MODEL_CATEGORY
  modelCategory = MASK_MODEL_CATEGORY

  /** The masked elements of the current slide. */
  private maskMap = new Map<string, ElementModel>()
  /** The last two points of the current stroke. */
  private eraserPoses: Point[] = []
  /** What the regions of an element leave uncovered is worked out once, not for every point. */
  private uncovered = new WeakMap<readonly string[], { size: string; path: string }>()

  constructor(
    @inject(ISketchpadService) sketchpadService: ISketchpadService,
    @inject(IInitDataProvider) initDataProvider: IInitDataProvider,
    @inject(ISlideService) private slideService: ISlideService,
    @inject(IStageService) stageService: IStageService,
    @inject(IModelService) private modelService: IModelService,
  ) {
    // Masks may have been added since the slide was shown.
    sketchpadService.onSelectedEraser(() => this.updateMaskMap())
    stageService.onSlideSwitch(() => this.initMaskMap())
    initDataProvider.onInitDataUpdated(() => this.initMaskMap())
  }

  initMaskMap() {
    this.maskMap.clear()
    this.updateMaskMap()
  }

  updateMaskMap() {
    for (const id of this.slideService.getElementIds()) {
      const model = this.modelService.isModelExist(id) && this.modelService.getModelSync(id)
      if (model && model.data.get('hasMask')) this.maskMap.set(id, model)
    }
  }

  updatePos(point: Point) {
    // A slide tells of the switch to it before the models of its elements are made.
    if (this.eraserPoses.length === 0) this.updateMaskMap()
    this.eraserPoses = [...this.eraserPoses.slice(-1), point]
    const previous = this.eraserPoses.length > 1 ? this.eraserPoses[0] : undefined
    for (const model of this.maskMap.values())
      if (model.data.get('hasMask') && this.isPointInBoxOrLastPointOutBox(model, point, previous)) this.reveal(model)
  }

  resetPos(_point: Point) {
    this.eraserPoses = []
  }

  isEraserInBox(point: Point, box: Rect, rotation: number) {
    return isEraserInBox(point, box, rotation)
  }

  isPointInBoxOrLastPointOutBox({ ctrlElement }: ElementModel, point: Point, previous?: Point) {
    const { rotation, ...box } = ctrlElement.getPositionInfo()
    return isEraserInBox(point, box, rotation) || (previous !== undefined && isEraserInBox(previous, box, rotation))
  }

  private reveal({ data, ctrlElement }: ElementModel) {
    const { rotation, ...box } = ctrlElement.getPositionInfo()
    let path = data.getIn('maskClipPath') ?? ''
    const uncovered = this.uncoveredPath(data.getIn('originMaskClipPath'), box)
    if (!path.includes(uncovered)) path += uncovered
    path += eraserPath(this.eraserPoses, box, rotation)
    if (isNeedSymmetricPath({ _type: data.get('_type') })) {
      // The reflection below a picture is revealed in step.
      const { y, height } = ctrlElement.getBoundingRect()
      const mirrored = this.eraserPoses.map((point) => ({ x: point.x, y: 2 * (y + height) - point.y }))
      path += eraserPath(mirrored, box, rotation)
    }
    data.set('maskClipPath', path, { UNSAFE_STATE_REVERSIBLE: false })
  }

  private uncoveredPath(regions: readonly string[] | undefined, { width, height }: Rect): string {
    if (!regions?.length) return ''
    const size = `${width},${height}`
    let known = this.uncovered.get(regions)
    if (known?.size !== size) {
      known = { size, path: pathOutsideRegions({ width, height }, regions) }
      this.uncovered.set(regions, known)
    }
    return known.path
  }
}
