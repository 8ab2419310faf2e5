/*
 * Builds the record of a new web presentation card from what a web page tells of its application.
 * The general fields come from `ElementSaveInfoCreator`, and the card's own are laid over them, so
 * these win where both set a key. The thumbnail is awaited while the record is put together, so if
 * that fails, the promise rejects and there is no record.
 */
import type { Size } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { uriAdapter } from '../../model/uriAdapter'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import { ThicknessSaveInfoParser } from '../../save-info/values/numberTexts'
import {
  CAPSULE_TAG,
  capsuleAppResourceId,
  WebPresentationDisplayMode,
  WebPresentationZoomMode,
  type StoredSize,
} from './webPresentationRecords'

/** What a web page tells of its application. */
interface NewWebPresentation extends SaveRecord {
  title: string
  buttonContent: string
  /**
   * Only the value of `CAPSULE_TAG` gives the card an `elementSource`; with any other tag it stays
   * undefined.
   */
  tag?: string
  editingUrl: string
  displayUrl: string
  thumbnailUrl: string
  /** Four margins with commas between. */
  closeButtonPosition?: string
  editingFrameSize?: Size
  layoutSize: Size
}

const storedSize = ({ width, height }: Size): StoredSize => ({ _type: 'Size', width, height })

export async function webPresentationCard2Creator(fields: NewWebPresentation): Promise<SaveRecord> {
  const { title, buttonContent, tag, editingUrl, displayUrl, editingFrameSize, layoutSize } = fields
  // The card starts at its layout size, so its current and original sizes are equal.
  const { width, height } = layoutSize
  return {
    ...ElementSaveInfoCreator(fields),
    x: 100,
    y: 100,
    width,
    height,
    originWidth: width,
    originHeight: height,
    title,
    isTitleVisible: true,
    isDetailsVisible: false,
    thumbnail: await uriAdapter.getBlobSaveInfoFromUrl(fields.thumbnailUrl),
    isThumbnailVisible: true,
    buttonContent,
    displayMode: WebPresentationDisplayMode.FullScreen,
    closeButtonPosition: ThicknessSaveInfoParser.parse(fields.closeButtonPosition),
    tag,
    editingUrl,
    displayUrl,
    auth: false,
    zoomMode: WebPresentationZoomMode.Scale,
    editingFrameSize: editingFrameSize && storedSize(editingFrameSize),
    layoutSize: storedSize(layoutSize),
    elementSource: tag === CAPSULE_TAG ? { _type: 'ElementSource', appResourceId: capsuleAppResourceId } : undefined,
    _type: 'WebPresentationCard2',
  }
}
