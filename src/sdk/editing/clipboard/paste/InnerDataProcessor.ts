import { message } from 'antd'
import { isElementType } from '../../../core/registry/isElementType'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { IStorageService } from '../../../kernel/ids/IStorageService'
import { uuid } from '../../../kernel/utils/uuid'
import { uriAdapter } from '../../../model/uriAdapter'
import { takeCopiedFiles } from '../copiedFiles'
import { INNER_FORMAT, isRecord, isRecordList, parseClipboardJson } from '../clipboardFormat'
import { isSlideData, textSelectionRecord, type SlideCopyRecord } from '../clipboardRecords'
import type { ClipboardServices } from '../clipboardServices'
import { pasteOffset } from '../pasteOffset'
import { TEXT_FORMAT, type PasteContext } from './PasteContext'
import type { PasteProcessor } from './PasteProcessor'

interface TransformOptions {
  isModifyPosition?: boolean
  isNewElementId?: boolean
}

/** What was copied here or from a text editor of the same engine. */
export class InnerDataProcessor implements PasteProcessor<SaveRecord[]> {
  constructor(private services: ClipboardServices) {}

  /** Throws for damaged data: whatever else the clipboard holds was meant for other programs. */
  extract({ event }: PasteContext) {
    const copied = event?.texts[INNER_FORMAT]
    if (copied) {
      const records = parseClipboardJson(copied)
      if (!isRecordList(records)) throw new Error(`"${INNER_FORMAT}" holds no list of records.`)
      return records
    }
    const selectedText = event?.texts[TEXT_FORMAT]
    if (!selectedText) return undefined
    const richText = parseClipboardJson(selectedText)
    if (!isRecord(richText)) throw new Error(`"${TEXT_FORMAT}" holds no text.`)
    return [textSelectionRecord(richText)]
  }

  parse(records: SaveRecord[]) {
    return records
  }

  isSlideData(records: SaveRecord[]) {
    return isSlideData(records)
  }

  async transform(records: SaveRecord[]): Promise<SaveRecord[]> {
    await takeCopiedFiles(records)
    return isSlideData(records) ? this.transformPasteSlideData(records) : this.transformPasteElementData(records)
  }

  /** An element that can't be prepared is left out. */
  async transformPasteElementData(records: SaveRecord[], options?: TransformOptions) {
    const ready: SaveRecord[] = []
    for (const record of records) {
      // Any page may have written these. Stages and slides are no elements, and could not be taken away again.
      if (!isElementType(this.services.component, record._type)) continue
      try {
        const hasPlace = Boolean(record.id) || options?.isModifyPosition === false
        const pasted = await this.transformPasteData(record, options)
        if (!hasPlace) pasteOffset.leaveCoveredPlace(this.services, [pasted])
        ready.push(pasted)
      } catch (error) {
        this.services.log.error('paste element error: ', error)
        void message.warning({ key: 'left out', content: '有内容无法粘贴' })
      }
    }
    return ready
  }

  transformPasteData(record: SaveRecord, { isModifyPosition = true, isNewElementId = true }: TransformOptions = {}) {
    // Types may make a new record of the pasted one, which then starts from the right place.
    if (isModifyPosition) pasteOffset.transform(this.services, record)
    return this.services.elementService.getElementPastedData(record, (prepared) => {
      if (isNewElementId) prepared.id = uuid()
      for (const key of ['x', 'y']) prepared[key] = numberOr(prepared[key], 0)
      for (const key of ['width', 'height']) prepared[key] = Math.abs(numberOr(prepared[key], 1))
      return prepared
    })
  }

  /** The elements keep their ids: animations and links inside the slide name them. */
  async transformPasteSlideData(slides: SlideCopyRecord[]) {
    const copies = slides.filter((slide) => slide._type === 'Slide' && this.canBePasted(slide))
    if (copies.length < slides.length) void message.warning({ key: 'left out', content: '无法读取的页面不能复制' })
    for (const slide of copies) {
      // A page that can't be read is found by its id.
      if (!isUnread(slide)) Object.assign(slide, { id: uuid(), _isUnread: undefined })
      slide.background = await this.restoreBackground(slide.background)
      slide.elements = await this.transformPasteElementData(slide.elements ?? [], {
        isModifyPosition: false,
        isNewElementId: false,
      })
    }
    return copies
  }

  /** Of a page that can't be read there is only the one in its file, which may come back to where it was cut. */
  private canBePasted(slide: SlideCopyRecord): boolean {
    if (!isUnread(slide)) return true
    const { stage } = this.services
    const isThere = stage.getSlideIds().some((_, index) => stage.getSlideDataIdByIndex(index) === slide.id)
    return !isThere && orvuDepsContainer.get(IStorageService).hasUnreadSlide(slide.id!)
  }

  private async restoreBackground(background?: SaveRecord) {
    if (background?._type !== 'ImageBrush') return background
    try {
      return { ...background, source: await uriAdapter.tryToTransform(background.source) }
    } catch (error) {
      this.services.log.error('页面图片背景转换出错，使用白色背景显示：', error)
      return { _type: 'ColorBrush', color: 'rgba(255,255,255,1)' }
    }
  }
}

const isUnread = ({ _isUnread, elements }: SlideCopyRecord) => Boolean(_isUnread) && !elements?.length

const numberOr = (value: unknown, otherwise: number) => (typeof value === 'number' ? value : otherwise)
