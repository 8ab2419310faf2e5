import { boolean, nested } from '../../save-info/FieldsParser'
import { RichTextSaveInfoParser } from '../../save-info/text/RichTextSaveInfoParser'
import { elementParser } from '../elementParser'

export const RemarkSaveInfoParser = elementParser('Remark', {
  isShowed: boolean,
  isAttached: boolean,
  title: nested(RichTextSaveInfoParser),
  content: nested(RichTextSaveInfoParser),
})
