import type { ElementModel } from '../../../model/ElementModel'
import type { WordCardControllerBase } from '../WordCardControllerBase'

/** A word card or a vocabulary page. Their fields differ, so they are a matter of the controller. */
export type WordElementModel = ElementModel<any, WordCardControllerBase<any>>

export interface WordElementProps {
  model: WordElementModel
}
