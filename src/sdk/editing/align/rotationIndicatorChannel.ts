import { Emitter } from '../../kernel/base/Emitter'

/** In page pixels from the corner of the slide. */
export interface PointerPlace {
  clientX: number
  clientY: number
}

export interface RotationIndicator {
  mousePos?: PointerPlace
  /** Degrees. */
  rotationNumber?: number
}

const updateIndicator = new Emitter<RotationIndicator>()

/** Takes the angle straight to the badge beside the pointer: it changes with every move and is never kept. */
export const rotationIndicatorChannel = { updateIndicator, onUpdateIndicator: updateIndicator.event }
