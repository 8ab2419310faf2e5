import { isEqual } from 'lodash-es'
import { inject, injectable } from '../../kernel/di/container'
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import type {
  AlignOperationType,
  AlignOptions,
  AlignParameter,
  AlignRect,
  IAlignService,
} from '../../kernel/ids/IAlignService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { ILogService, LoggerName, type Logger } from '../../kernel/ids/ILogService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { ModelSlotHandle } from '../../kernel/ids/slots'
import { uuid } from '../../kernel/utils/uuid'
import { hasRotation, roundToTenth } from './alignGeometry'
import { AuxiliaryLineComp } from './AuxiliaryLineComp'
import { AuxiliaryLineModel } from './AuxiliaryLineModel'
import { auxiliaryLines, type AuxiliaryLine } from './auxiliaryLines'
import { findReferenceLines } from './findReferenceLines'
import { ReferenceLines, Surroundings } from './ReferenceLines'
import { rotationIndicatorChannel, type RotationIndicator } from './rotationIndicatorChannel'
import { snapParameter } from './snapParameter'

const MAGNETIC_RANGE = 5
/** A snapped rectangle lies on a line that is no further away than this. */
const ON_LINE_RANGE = 1

const overlay: ComponentDescriptor = {
  type: 'AuxiliaryComp',
  model: AuxiliaryLineModel,
  renderer: AuxiliaryLineComp,
}

interface Gesture {
  operationType: AlignOperationType
  surroundings: Surroundings
  /** The moving rectangle where it was snapped to last. */
  currentRect: AlignRect
  /** Around that place. */
  referenceLines: ReferenceLines
}

/** Decides with plain functions; keeps the gesture in progress and its overlay. */
@injectable()
export class AlignService implements IAlignService {
  private logger: Logger
  private _isEditMode: boolean
  private gesture?: Gesture
  private _auxiliaryLineComp?: ModelSlotHandle
  private shownLines: AuxiliaryLine[] = []

  constructor(
    @inject(ILogService) logService: ILogService,
    @inject(IConfigService) configService: IConfigService,
    @inject(ISlideService) private slideService: ISlideService,
    @inject(IStageService) private stageService: IStageService,
  ) {
    this.logger = logService.getLogger(LoggerName.ALIGN)
    this._isEditMode = configService.getEditMode() === 'edit'
  }

  alignStart(operationType: AlignOperationType, rects: AlignRect[], currentRect: AlignRect) {
    if (!this._isEditMode) return
    const surroundings = new Surroundings(this.slideService.getSize(this.stageService.getCurrSlideId()), rects)
    const referenceLines = new ReferenceLines(surroundings, currentRect)
    this.gesture = { operationType, surroundings, currentRect, referenceLines }
  }

  updateParameter<Parameter extends AlignParameter>(parameter: Parameter, options: AlignOptions = {}): Parameter {
    const { gesture } = this
    if (!gesture) return parameter
    const snapped = this._getAfterParameter(gesture, parameter, options)
    gesture.currentRect = { ...gesture.currentRect, ...snapped }

    if (hasRotation(parameter) && options.clientX !== undefined) {
      const mousePos = { clientX: options.clientX, clientY: options.clientY ?? 0 }
      this._drawRotationIndicator({ mousePos, rotationNumber: snapped.rotation })
    } else {
      const lines = this._findTargetReferenceLine(gesture, snapped, { magneticRange: ON_LINE_RANGE })
      this._drawAuxiliaryLine(auxiliaryLines(lines, gesture.surroundings, gesture.currentRect))
    }
    gesture.referenceLines = new ReferenceLines(gesture.surroundings, gesture.currentRect)
    return { ...parameter, ...snapped }
  }

  alignEnd() {
    this.gesture = undefined
    this._auxiliaryLineComp?.remove()
    this._auxiliaryLineComp = undefined
    this.shownLines = []
  }

  private _getAfterParameter(gesture: Gesture, parameter: AlignParameter, options: AlignOptions): AlignParameter {
    const rounded = roundNumbers(parameter)
    const lines = this._findTargetReferenceLine(gesture, rounded, options)
    if (lines.length === 0) return parameter
    const snapped = snapParameter(gesture.operationType, rounded, lines, gesture.currentRect)
    if (!snapped) this.logger.error('_getAfterParameter 方法匹配不到任何类型，返回原参数')
    return snapped ?? rounded
  }

  private _findTargetReferenceLine(
    { operationType, referenceLines, currentRect }: Gesture,
    parameter: AlignParameter,
    { magneticRange = MAGNETIC_RANGE, ...options }: AlignOptions,
  ) {
    const ranges = { ...options, magneticRange }
    const lines = findReferenceLines(operationType, parameter, referenceLines, currentRect, ranges)
    if (!lines) this.logger.error('_findTargetReferenceLine 方法匹配不到任何类型，返回空数组')
    return lines ?? []
  }

  private _drawAuxiliaryLine(lineList: AuxiliaryLine[]) {
    // Most moves of a drag are far from any line, and every update has the overlay drawn again.
    if (isEqual(lineList, this.shownLines)) return
    if (this._auxiliaryLineComp) this._auxiliaryLineComp.update({ lineList })
    else this.showOverlay({ lineList })
    if (this._auxiliaryLineComp) this.shownLines = lineList
  }

  private _drawRotationIndicator(indicator: RotationIndicator) {
    if (this._auxiliaryLineComp) rotationIndicatorChannel.updateIndicator.fire(indicator)
    else this.showOverlay(indicator)
  }

  /** On a slide that can't be had there is none, and the next update tries again. */
  private showOverlay(content: object) {
    const initData = { slotType: 'default', slotName: overlay.type, ...content }
    this._auxiliaryLineComp = this.slideService.addSlot(uuid(), initData, overlay)
  }
}

function roundNumbers(parameter: AlignParameter): AlignParameter {
  return Object.fromEntries(
    Object.entries(parameter).map(([key, value]) => [key, typeof value === 'number' ? roundToTenth(value) : value]),
  )
}
