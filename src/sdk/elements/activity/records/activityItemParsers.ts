/*
 * Turns a stored activity item into a record and back. Reading takes the fields through a table of
 * readers, marks the record as a special element and, where the item has contents, gives its text
 * the look of the separate RichText stored beside it. Writing leaves that second text out and puts
 * the item's own text back into its RichText wrapper.
 */
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../../kernel/ids/ISaveInfoService'
import { anyKind, FieldsParser, listOfAnyKind, member, nested, number, text } from '../../../save-info/FieldsParser'
import type { StoredNode } from '../../../save-info/unknownFields'
import { VerticalAlignment } from '../../../save-info/values/enums'
import type { RichText } from '../../../text-layer/RichText'
import { elementParser } from '../../elementParser'
import { JudgeRoleSaveInfoParser } from './activitySettingParsers'

/** Makes the run that it is an extension of a gap. */
export class ActivityCharSaveInfoParser extends FieldsParser {
  static saveName = 'ActivityCharSaveInfo'
  protected static fields = { underlineLevel: number() }
}

const requiredText = (stored: unknown, options: ParseOptions) => {
  const richText = anyKind(stored, options)
  if (!richText) throw new Error('The item of the activity has no text.')
  return richText
}

const ItemFieldsParser = elementParser('ActivityItem', {
  activityId: text,
  resourceId: text,
  roundRadius: number(0),
  strokeThickness: number(0),
  text: requiredText,
  textVerticalAlignment: member(VerticalAlignment, 'Center'),
  textVerticalOffset: number(0),
  resourceType: text,
  contents: listOfAnyKind,
  background: anyKind,
  stroke: anyKind,
  judgeRole: nested(JudgeRoleSaveInfoParser),
})

export class ActivityItemSaveInfoParser extends ItemFieldsParser {
  /**
   * RichText is taken out before the inherited parser runs, so the table of fields never meets it.
   * Without contents it is ignored, and the item keeps its text as read.
   */
  static parse({ RichText: formulaText, ...node }: StoredNode, options: ParseOptions = {}) {
    const item: SaveRecord & { _type: string } = { ...super.parse(node, options), _isSpecialElement: true }
    const look = item.contents.length > 0 && (anyKind(formulaText, options) as RichText | undefined)
    return look ? { ...item, text: withLookOf(item.text, look) } : item
  }

  static deparse(item: SaveRecord, options?: ParseOptions): StoredNode {
    const { RichText: _, ...written } = super.deparse(item, options)
    return written.Text ? { ...written, Text: { RichText: written.Text } } : written
  }
}

/** The text of an item with a formula is empty. How it looks when the formula goes is stored in a text of its own. */
function withLookOf(richText: RichText, { textLines: [look] }: RichText): RichText {
  // Only the first line of the look counts; without one there is nothing to copy.
  if (!look) return richText
  const { defaultRunProperty, textRuns } = look
  // Lines that have runs keep them. A line without runs takes those of the look, so an empty text
  // beside a look of size 50 gets a run of size 50.
  const textLines = richText.textLines.map((line) => ({
    ...line,
    defaultRunProperty,
    textRuns: line.textRuns.length > 0 ? line.textRuns : textRuns,
  }))
  return { ...richText, textLines }
}
