import { sum } from 'lodash-es'
import type { CharInfo } from '../fonts/CharInfo'
import type { CharPlace } from '../fonts/CharMeasurer'
import { isRightToLeftText } from '../fonts/joiningChars'
import type { TextChar } from '../text/chars'
import type { Rect } from '../values/geometry'
import type { RunProperty } from '../values/RunProperty'
import type { LineDirection } from './lineDirections'
import { TextCharVisual } from './lineRecords'

/** Neighbours of one formatting, which are drawn as one piece of text. */
export class LineRun {
  /** Of its first char in the line. */
  readonly Index: number
  readonly Chars: readonly TextChar[]
  /** One for each char. Baselines and heights are those of the font, so all have the same. */
  readonly CharInfos: readonly CharInfo[]
  /** Px that the chars take of the line. */
  readonly Lengths: readonly number[]
  /** As drawn: with its fallback fonts, link colour and effect opacity. */
  readonly RunProperty: RunProperty
  /** Around all chars. See `TextCharVisual`. */
  readonly Bounds: Rect
  private readonly direction: LineDirection
  private readonly findPlaces?: () => readonly CharPlace[] | undefined

  /** `findPlaces` is for chars that join: the page itself sets them. */
  constructor(
    {
      Index,
      Chars,
      CharInfos,
      Lengths,
      RunProperty,
    }: Pick<LineRun, 'Index' | 'Chars' | 'CharInfos' | 'Lengths' | 'RunProperty'>,
    direction: LineDirection,
    position: number,
    findPlaces?: () => readonly CharPlace[] | undefined,
  ) {
    this.Index = Index
    this.Chars = Chars
    this.CharInfos = CharInfos
    this.Lengths = Lengths
    this.RunProperty = RunProperty
    this.direction = direction
    this.findPlaces = findPlaces
    this.Bounds = direction.rect(position, 0, sum(Lengths), direction.thickness(CharInfos[0].Size))
  }

  get IsJoined() {
    return !!this.findPlaces
  }

  get IsRightToLeft() {
    return this.IsJoined && isRightToLeftText(this.Chars.map((char) => char.TextCharObject).join(''))
  }

  get BaseLine() {
    return this.CharInfos[0].BaseLine
  }

  get TopLine() {
    return this.CharInfos[0].TopLine
  }

  /** Each by itself, for carets, selections and effects. */
  createChars(): TextCharVisual[] {
    const { direction, Bounds, Lengths, RunProperty } = this
    const places = this.findPlaces?.()
    const start = direction.along(Bounds)
    let position = start
    return this.Chars.map(({ TextCharObject }, index) => {
      const { ItalicBounds, BaseLine, TopLine, IsNeedRotation } = this.CharInfos[index]
      const along = places ? start + places[index].start : position
      const length = places ? places[index].length : Lengths[index]
      const visual = new TextCharVisual()
      visual.Bounds = direction.rect(along, direction.across(Bounds), length, direction.thickness(Bounds))
      if (ItalicBounds && RunProperty.FontStyle === 'Italic') {
        visual.ItalicBounds = ItalicBounds.Clone()
        direction.move(visual.ItalicBounds, along, 0)
      }
      visual.Text = TextCharObject
      visual.BaseLine = BaseLine
      visual.TopLine = TopLine
      visual.RunProperty = RunProperty
      visual.IsNeedRotation = IsNeedRotation
      visual.IsRightToLeft = !!places?.[index].isRightToLeft
      position += length
      return visual
    })
  }
}
