/** Ends are exclusive. */
abstract class Segment {
  abstract readonly StartOffset: number
  abstract readonly Length: number

  get EndOffset() {
    return this.StartOffset + this.Length
  }

  get FrontOffset() {
    return this.StartOffset
  }

  get BehindOffset() {
    return this.EndOffset
  }

  Equals(other?: Segment | null): boolean {
    return !!other && this.StartOffset === other.StartOffset && this.Length === other.Length
  }
}

/** Offsets count entries of the char list. */
export class SimpleSegment extends Segment {
  static readonly UpperLimit = 1_000_000_000

  readonly StartOffset: number
  readonly Length: number

  constructor(startOffset: number, length: number) {
    super()
    if (startOffset < -1) throw new Error('offset cannot less than -1')
    if (length < 0) throw new Error('length cannot less than 0')
    // The messages name the limit, they don't hold its number.
    if (startOffset > SimpleSegment.UpperLimit) throw new Error('offset cannot larger than {UpperLimit}')
    if (length > SimpleSegment.UpperLimit) throw new Error('length cannot larger than {UpperLimit}')
    this.StartOffset = startOffset
    this.Length = length
  }

  /** Compare with `Equals`: each read gives a new segment. */
  static get Invalid() {
    return new SimpleSegment(0, 0)
  }
}

/** Adjacent chars of one line. Offsets count from the start of the line. */
export class RunSegment extends Segment {
  readonly StartOffset: number
  Length: number

  constructor(startOffset: number, length = 1) {
    super()
    this.StartOffset = startOffset
    this.Length = length
  }
}

/** Chars that the line breaker treats as one group. */
export class PhraseSegment {
  readonly Index: number
  readonly Length: number
  private readonly text: string | (() => string)

  constructor(index: number, length: number, text: string | (() => string)) {
    this.Index = index
    this.Length = length
    this.text = text
  }

  get Text(): string {
    return typeof this.text === 'string' ? this.text : this.text()
  }

  Contains(index: number): boolean {
    return index >= this.Index && index < this.Index + this.Length
  }
}

/** A range of chars as callers outside the engine give it. */
export interface CharRange {
  startOffset: number
  length: number
}
