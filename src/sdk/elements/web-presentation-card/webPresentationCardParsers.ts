/*
 * Declares how each field of a web presentation card is converted between its stored form and the
 * record: as text, boolean, enum member, or a nested value with a parser of its own. A field that
 * the model is to keep needs an entry here under the same name.
 */
import { boolean, FieldsParser, member, nested, text } from '../../save-info/FieldsParser'
import { UriParser } from '../../save-info/links/UriParser'
import { SizeParser, ThicknessSaveInfoParser } from '../../save-info/values/numberTexts'
import { elementParser } from '../elementParser'
import { WebPresentationDisplayMode, WebPresentationZoomMode } from './webPresentationRecords'

export class ElementSourceSaveInfoParser extends FieldsParser {
  /**
   * The creator writes this same name into the `_type` of the `elementSource` that it makes, so
   * the two have to agree.
   */
  static saveName = 'ElementSource'
  protected static fields = { appResourceId: text }
}

export const WebPresentationCard2SaveInfoParser = elementParser('WebPresentationCard2', {
  tag: text,
  title: text,
  isTitleVisible: boolean,
  details: text,
  isDetailsVisible: boolean,
  thumbnail: nested(UriParser),
  isThumbnailVisible: boolean,
  buttonContent: text,
  offlineButtonContent: text,
  editingUrl: text,
  displayUrl: text,
  editingFrameSize: nested(SizeParser),
  displayFrameSize: nested(SizeParser),
  layoutSize: nested(SizeParser),
  windowTitle: text,
  editingWindowIcon: nested(UriParser),
  displayWindowIcon: nested(UriParser),
  displayMode: member(WebPresentationDisplayMode),
  zoomMode: member(WebPresentationZoomMode),
  appResourceId: text,
  auth: boolean,
  source: nested(UriParser),
  sourceHash: text,
  sourceFileName: text,
  sourceType: text,
  webFramework: nested(UriParser),
  webFrameworkHash: text,
  closeButtonPosition: nested(ThicknessSaveInfoParser),
  elementSource: nested(ElementSourceSaveInfoParser),
})
