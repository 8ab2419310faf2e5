import { message } from 'antd'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { ClipboardServices } from '../clipboardServices'
import { pasteOffset } from '../pasteOffset'
import { findDataOperation } from './findDataOperation'
import type { PasteContext } from './PasteContext'
import type { PasteProcessor } from './PasteProcessor'

/** The next picture stands this far below and beside the one before it. */
const STEP = 20

/** Pictures of another program go to the middle of the slide. */
export class ImageFileProcessor implements PasteProcessor<Blob[]> {
  constructor(private services: ClipboardServices) {}

  async extract({ event, clipboardItems = [] }: PasteContext) {
    const types = clipboardItems.map((item) => item.types.find((type) => type.startsWith('image/')))
    const images = await Promise.all(
      clipboardItems.flatMap((item, index) => types[index] && item.getType(types[index])),
    )
    // Word processors add a picture of the text that they copy.
    const files = event && !event.itemTypes.includes('text/rtf') ? event.files : []
    const found = [...images, ...files].filter((image) => !!image)
    return found.length > 0 ? found : undefined
  }

  /** Names the files that are no pictures, or damaged ones. */
  async parse(files: Blob[]) {
    const readPicture = findDataOperation(this.services.component, 'parseImageFile')
    if (!readPicture) return undefined
    const results = await Promise.allSettled(
      files.map((blob) => {
        const file = blob instanceof File ? blob : new File([blob], '', { type: blob.type })
        return file.type.startsWith('image/') ? readPicture(file) : Promise.reject(new Error('This is no picture.'))
      }),
    )
    const unread = files.filter((_, index) => results[index].status === 'rejected')
    if (unread.length > 0) {
      const names = unread.map((file) => (file instanceof File && file.name) || '图片')
      this.services.log.error('粘贴元素失败！！！', results)
      void message.warning(`无法粘贴：${names.join('、')}`)
    }
    return results.flatMap((result) => (result.status === 'fulfilled' ? result.value : []))
  }

  transform(pictures: SaveRecord[]) {
    const { width, height } = this.services.slide.getSize()
    pictures.forEach((picture, index) => {
      picture.x = (width - picture.width) / 2 + index * STEP
      picture.y = (height - picture.height) / 2 + index * STEP
    })
    pasteOffset.leaveCoveredPlace(this.services, pictures)
    return pictures
  }
}
