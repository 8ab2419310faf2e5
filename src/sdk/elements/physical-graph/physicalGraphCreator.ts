import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { SLIDE_HEIGHT, SLIDE_WIDTH } from '../../kernel/constants/slideSize'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import { downloadPicture, type PhysicalGraphAddresses } from './physicalGraphPicture'

/** The diagram at its own size in the middle of a slide of the usual size. */
export async function physicalGraphCreator(fields: SaveRecord & PhysicalGraphAddresses): Promise<SaveRecord> {
  const { displayUrl, editUrl, thumbUrl } = fields
  const { picture, size } = await downloadPicture(thumbUrl)
  return {
    ...ElementSaveInfoCreator(fields),
    x: (SLIDE_WIDTH - size.width) / 2,
    y: (SLIDE_HEIGHT - size.height) / 2,
    width: size.width,
    height: size.height,
    displayUrl,
    editUrl,
    thumbnail: picture,
    imageUri: picture,
    _type: 'PhysicalGraph',
  }
}
