import { TextChar } from '../text/chars'
import type { CharsManager } from '../text/CharsManager'
import { TextUtil } from '../text/TextUtil'
import { List } from '../values/collections'
import type { ArrangingType } from '../values/enums'
import { Size } from '../values/geometry'
import { CharInfo } from './CharInfo'
import { isRightToLeft } from './joiningChars'

/** The measurements of a document's chars, one entry for each. Whoever changes the chars keeps it in step. */
export class CharCacheInfoPool {
  private readonly charInfos = new List<CharInfo>()

  GetCharCacheInfo(index: number): CharInfo {
    return this.charInfos.get(index)!
  }

  GetCharCacheInfos(): List<CharInfo> {
    return this.charInfos
  }

  Clear() {
    this.charInfos.clear()
  }

  /** New entries, still to be measured and not yet in the pool. */
  CreateCharCacheInfos(count: number): List<CharInfo> {
    return new List(Array.from<CharInfo>({ length: count }).fill(unmeasured))
  }

  SetDirty(start: number, count: number) {
    const end = Math.min(start + count, this.charInfos.Count)
    // Equal chars share an entry, so the entry itself stays as it is.
    for (let index = start; index < end; index++) this.charInfos.set(index, unmeasured)
  }

  /** A range that reaches past the end is cut there. */
  GetRange(start: number, count: number): List<CharInfo> {
    return this.charInfos.GetRange(start, count)
  }

  RemoveRangeCharCacheInfos(start: number, count: number) {
    this.charInfos.RemoveRange(start, count)
  }

  InsertRangeCharCacheInfos(start: number, charInfos: List<CharInfo>) {
    this.charInfos.InsertRange(start, charInfos)
  }

  UpdateRangeCharCacheInfo(index: number, charInfo: CharInfo) {
    this.charInfos.set(index, charInfo)
  }

  /** Turns measured entries to a new arrangement, without measuring again. */
  CorrectCharInfos({ Chars }: CharsManager, arrangingType: ArrangingType, oldArrangingType: ArrangingType) {
    if (arrangingType === oldArrangingType) return

    const isInColumns = arrangingType !== 'Horizontal'
    this.charInfos.forEach((charInfo, index) => {
      const char = Chars.get(index)
      if (char instanceof TextChar && charInfo.HorizontalBounds) turnCharInfo(charInfo, char, isInColumns)
    })
  }
}

/** Measuring puts another entry in its place, so all chars that wait for it share this one. */
const unmeasured = Object.assign(new CharInfo(Size.Empty), { IsDirty: true })

/** Columns swap the sides of a char's box and turn some of the glyphs. */
export function turnCharInfo(charInfo: CharInfo, char: TextChar, isInColumns: boolean) {
  const { Width, Height } = charInfo.HorizontalBounds!
  const { TextCharObject: text } = char
  // Quotes of western fonts have no room to stand upright.
  const isNarrowQuote = /[‘’“”]/.test(text) && Width < Height / 2
  // Letters that join can't stand one below the other.
  const isTurned = isNarrowQuote || TextUtil.NeedRotation(text) || isRightToLeft(text)
  charInfo.IsNeedRotation = isInColumns && isTurned
  charInfo.Size = isInColumns ? new Size(Height, Width) : new Size(Width, Height)
}
