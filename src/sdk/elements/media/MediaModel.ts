import type { ElementData } from '../../model/ElementData'
import type { ElementModel } from '../../model/ElementModel'
import type { CtrlMedia } from './CtrlMedia'

/** A video or a sound of a slide. */
export type MediaModel = ElementModel<ElementData, CtrlMedia>
