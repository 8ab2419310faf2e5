import type { ElementData } from '../../../model/ElementData'
import type { ElementModel } from '../../../model/ElementModel'
import type { WordCardControllerBase, WordElementFields } from '../WordCardControllerBase'

/** A word card or a vocabulary page. */
export type WordElementModel = ElementModel<ElementData<WordElementFields>, WordCardControllerBase>

export interface WordElementProps {
  model: WordElementModel
}
