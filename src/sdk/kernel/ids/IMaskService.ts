import type { Point } from '../base/PositionInfo'
import type { ServiceId } from '../di/container'

export const MASK_MODEL_CATEGORY = 'mask'

/** Lets the eraser rub away what covers masked elements. Points are in slide coordinates. */
export interface IMaskService {
  updateMaskMap(): void
  initMaskMap(): void
  updatePos(point: Point): void
  /** The end of a stroke. */
  resetPos(point: Point): void
}
export const IMaskService: ServiceId<IMaskService> = Symbol('IMaskService')
