import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { ClipboardServices } from '../clipboardServices'
import { findDataOperation } from './findDataOperation'
import type { PasteContext } from './PasteContext'
import type { PasteProcessor } from './PasteProcessor'

/** A picture of another program goes to the middle of the slide. */
export class ImageFileProcessor implements PasteProcessor<Blob> {
  constructor(private services: ClipboardServices) {}

  extract({ event, clipboardItems = [] }: PasteContext) {
    for (const item of clipboardItems) {
      const type = item.types.find((each) => each.startsWith('image/'))
      if (type) return item.getType(type)
    }
    // Word processors add a picture of the text that they copy.
    return event?.itemTypes.includes('text/rtf') ? undefined : event?.imageFile
  }

  async parse(image: Blob) {
    const file = image instanceof File ? image : new File([image], '', { type: image.type })
    const picture = await findDataOperation(this.services.component, 'parseImageFile')?.(file)
    return picture && [picture]
  }

  transform(pictures: SaveRecord[]) {
    const { width, height } = this.services.slide.getSize()
    for (const picture of pictures) {
      picture.x = (width - picture.width) / 2
      picture.y = (height - picture.height) / 2
    }
    return pictures
  }
}
