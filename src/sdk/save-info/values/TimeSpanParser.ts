import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { parseNumberSafely } from '../conversions'
import { SaveInfoParser } from '../SaveInfoParser'
import { isKeyedNode, keepUnread, type StoredNode } from '../unknownFields'

export interface TimeSpan {
  _type: 'TimeSpan'
  /** Of 100 ns. */
  ticks: number
  /** Stored as a number alone, without a child for it. */
  _isText?: boolean
}

export class TimeSpanParser extends SaveInfoParser {
  static saveName = 'TimeSpan'

  static parse(stored: string | StoredNode | undefined, { parseService }: ParseOptions = {}): TimeSpan | undefined {
    if (!stored) return undefined
    if (!isKeyedNode(stored)) return { _type: 'TimeSpan', ticks: parseNumberSafely(stored, 0), _isText: true }
    return keepUnread(stored, { _type: 'TimeSpan', ticks: parseNumberSafely(stored.Ticks, 0) }, parseService)
  }

  static deparse(timeSpan: TimeSpan, options?: ParseOptions) {
    return timeSpan._isText ? timeSpan.ticks : super.deparse(timeSpan, options)
  }
}
