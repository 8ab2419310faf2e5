import type { ElementData } from '../../model/ElementData'
import type { ElementModel } from '../../model/ElementModel'
import type { CtrlMedia } from './CtrlMedia'

/** A video or a sound of a slide. */
export type MediaModel = ElementModel<ElementData, CtrlMedia>

/** Both are empty while the element's link leads nowhere. */
export function fileOf({ data }: MediaModel): { url: string; hash: string } {
  const { url = '', hash = '' } = data.getIn('source') ?? {}
  return { url, hash }
}
