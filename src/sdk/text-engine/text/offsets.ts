import { SimpleSegment } from './segments'

/** The index of a char; -1 is the place before the first one. */
export class DocumentOffset {
  static readonly DefaultDocumentOffset = new DocumentOffset(-1)

  readonly Offset: number

  constructor(offset: number) {
    if (offset < -1) throw new Error('文档的偏移量最小值不能小于 -1 默认值')
    this.Offset = offset
  }

  Equals(other?: DocumentOffset | number | null): boolean {
    return this.Offset === (typeof other === 'number' ? other : other?.Offset)
  }
}

/**
 * The place of a caret, named by the char before it: at offset k, text goes in at index k + 1. The end of a wrapped
 * line and the start of the next are one offset, which only `IsAtLineStart` tells apart.
 */
export class CaretOffset {
  private offset = -1
  private isAtParagraphStart = false
  IsAtLineStart = false

  /** The start of the document. */
  static get Default() {
    const caret = new CaretOffset()
    caret.Offset = -1
    return caret
  }

  static get Invalid() {
    const caret = new CaretOffset()
    caret.offset = -2
    return caret
  }

  get Offset() {
    return this.offset
  }
  set Offset(value: number) {
    this.offset = value
    if (value === -1) this.IsAtParagraphStart = true
  }

  get IsAtParagraphStart() {
    return this.isAtParagraphStart
  }
  set IsAtParagraphStart(value: boolean) {
    this.isAtParagraphStart = value
    if (value) this.IsAtLineStart = true
  }

  Equals(other?: CaretOffset | null): boolean {
    return (
      !!other &&
      this.offset === other.offset &&
      this.IsAtLineStart === other.IsAtLineStart &&
      this.isAtParagraphStart === other.isAtParagraphStart
    )
  }

  Clone(): CaretOffset {
    const copy = new CaretOffset()
    copy.Offset = this.offset
    copy.IsAtLineStart = this.IsAtLineStart
    copy.IsAtParagraphStart = this.isAtParagraphStart
    return copy
  }
}

/** The chars between two carets. After changing the offset inside a held caret, assign that end again. */
export class Selection {
  private startOffset: CaretOffset
  private endOffset: CaretOffset
  /** In chars. */
  Length!: number
  FrontOffset!: CaretOffset
  BehindOffset!: CaretOffset

  constructor(start: CaretOffset, end: CaretOffset) {
    this.startOffset = start
    this.endOffset = end
    this.update()
  }

  /** Where the selection began. */
  get StartOffset() {
    return this.startOffset
  }
  set StartOffset(value: CaretOffset) {
    this.startOffset = value
    this.update()
  }

  /** The end that moves. */
  get EndOffset() {
    return this.endOffset
  }
  set EndOffset(value: CaretOffset) {
    this.endOffset = value
    this.update()
  }

  get IsEmpty() {
    return this.Length === 0
  }

  ToSegment(): SimpleSegment {
    return new SimpleSegment(this.FrontOffset.Offset + 1, this.Length)
  }

  Equals(other?: Selection | null): boolean {
    return (
      !!other &&
      this.Length === other.Length &&
      this.BehindOffset.Equals(other.BehindOffset) &&
      this.EndOffset.Equals(other.EndOffset) &&
      this.FrontOffset.Equals(other.FrontOffset)
    )
  }

  Clone(): Selection {
    return new Selection(this.startOffset.Clone(), this.endOffset.Clone())
  }

  private update() {
    const isForward = this.startOffset.Offset < this.endOffset.Offset
    this.Length = Math.abs(this.endOffset.Offset - this.startOffset.Offset)
    this.FrontOffset = isForward ? this.startOffset : this.endOffset
    this.BehindOffset = isForward ? this.endOffset : this.startOffset
  }
}
