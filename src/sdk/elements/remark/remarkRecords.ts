import { isUndefined, omitBy } from 'lodash-es'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { uuid } from '../../kernel/utils/uuid'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import type { RichText } from '../../text-layer/RichText'
import { richTextSaveInfoCreator, SizeToContentForText } from '../../text-layer/richTextSaveInfoCreator'

/** A note card as its host stores it. Slides never list one. */
export interface RemarkRecord extends SaveRecord {
  _type: 'Remark'
  id: string
  isShowed: boolean
  /** The card stays where the user has put it. All others stand beside their host, as long as they are selected. */
  isAttached: boolean
  title: RichText
  content: RichText
}

const remarkText = (text: string) =>
  richTextSaveInfoCreator({
    text,
    fontSize: 21,
    fontFamily: 'Microsoft YaHei UI, Arial',
    sizeToContent: SizeToContentForText.WidthAndHeight,
  })

export function remarkDefaultData(titleText = '', contentText = '') {
  return {
    isAttached: false,
    isShowed: false,
    width: 354,
    height: 181,
    title: remarkText(titleText),
    content: remarkText(contentText),
  }
}

export function createRemarkSaveInfo(options: SaveRecord = {}): RemarkRecord {
  const given = omitBy(options, isUndefined)
  return { ...ElementSaveInfoCreator(given), ...remarkDefaultData(), ...given, _type: 'Remark', id: given.id || uuid() }
}

/** A card that only followed its host doesn't come back by itself. */
export function hideUnattachedRemark(remark: RemarkRecord): RemarkRecord {
  return { ...remark, isShowed: remark.isShowed && remark.isAttached }
}
