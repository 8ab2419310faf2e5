/**
 * What the paragraph layouts hand to drawing. Horizontal lines run along x; in columns a line's `Height` is the
 * column's thickness and its `Width` the column's length. Lengths are px.
 */
import type { LineVisualBase } from '../drawing/lineVisuals'
import { DocumentOffset } from '../text/offsets'
import type { Brush } from '../values/brushes'
import { Dictionary, List } from '../values/collections'
import type { Point, Rect } from '../values/geometry'
import { LineProperty } from '../values/RichTextProperty'
import type { RunProperty, UnderlineDashStyle } from '../values/RunProperty'
import type { LineRun } from './LineRun'

let lastId = 0

/** An id that no other record of the page has. */
export const newLayoutId = (): number => ++lastId

/** What stands before the text of a paragraph's lines. */
export class ParagraphTextBeforeData {
  MarkerCharVisual: MarkerCharVisual | null = null
  /** The bullet, or the current number. */
  MarkerChar: string | null = null
  FirstLineTextIndent = 0
  NotFirstLineTextIndent = 0
}

/** A line while it is laid out. Indexes count the line's chars from 0. */
export class LineInfo {
  LineProperty = new LineProperty()
  RenderLineSpace = 0
  /** All that stands in the line, in its order. */
  Parts: LinePart[] = []
  Baseline = 0
  /** By the index of their first char. */
  Underlines = new Dictionary<number, UnderlineRenderData>()
  /** The box of an imaginary char at the line's start: an empty line, a caret there, the marker's anchor. */
  DefaultRunBounds!: Rect
  private charVisuals?: List<LineCharVisual>

  get CharVisualsCount() {
    return this.LineProperty.Length
  }

  /** One for each char of the line. Few lines are ever asked for them, so they are made then. */
  get CharVisuals(): List<LineCharVisual> {
    this.charVisuals ??= new List(this.Parts.flatMap((part): LineCharVisual[] => part.createChars()))
    return this.charVisuals
  }
}

export type LinePart = LineRun | ExtensionCharVisual

/** A finished line. */
export class LineRenderData {
  Width = 0
  /** The chars' advances and the line's indent. */
  TextWidth = 0
  /** Line space included. */
  Height = 0
  Baseline = 0
  /** In the order of their first chars. */
  Underlines = new List<UnderlineRenderData>()
  EffectCharVisuals = new List<Element>()
  UnderlineEffectVisuals = new List<Element>()
  readonly Id = newLayoutId()
  private readonly line: LineInfo

  constructor(line: LineInfo) {
    this.line = line
  }

  get Parts() {
    return this.line.Parts
  }

  get CharVisuals() {
    return this.line.CharVisuals
  }

  get CharVisualsCount() {
    return this.line.CharVisualsCount
  }

  Equals(other?: LineRenderData | null): boolean {
    return this.Id === other?.Id
  }
}

export abstract class CharVisual {
  /** Columns turn this char by 90 degrees. */
  IsNeedRotation = false
}

export type LineCharVisual = TextCharVisual | ExtensionCharVisual

export class TextCharVisual extends CharVisual {
  IsRightToLeft = false
  BaseLine = 0
  TopLine = 0
  /** In the line's container: x from the line's indent, y from its top; in columns x across and y down. */
  Bounds!: Rect
  ItalicBounds: Rect | null = null
  Text = ''
  /** As drawn: with its fallback fonts, link colour and effect opacity. */
  RunProperty!: RunProperty
}

/** An embedded element. */
export class ExtensionCharVisual extends CharVisual {
  View!: HTMLElement
  LogicalCenter?: Point
  Bounds!: Rect

  /** As a part of a line, it is a char by itself. */
  createChars() {
    return [this]
  }
}

export class MarkerCharVisual extends CharVisual {
  BaseLine = 0
  TopLine = 0
  EffectCharViews = new List<Element>()
  CharView: Element | null = null
  CharViewElement: HTMLElement | null = null
  Text = ''
  RunProperty: RunProperty | null = null
  Bounds: Rect | null = null
  ItalicBounds: Rect | null = null
}

export class EffectCharVisual extends CharVisual {
  CharView = document.createElement('div')
  Text = ''
  RunProperty: RunProperty | null = null
  Bounds: Rect | null = null
}

/** One underline stroke of a line. */
export class UnderlineRenderData {
  Foreground!: Brush
  /** The stroke's corner, length and thickness, in the line's container. */
  UnderlineBounds!: Rect
  Opacity?: number
  /** The effects of the run draw the stroke. */
  containsEffects = false
  /** Text that an input method is composing. */
  isInput = false
  DashStyle?: UnderlineDashStyle | null
}

/** A laid-out paragraph. */
export class ParagraphLayoutData {
  /** From the start edge of the text, across the lines. */
  VisualTop = 0
  Lines = new List<LineVisualBase>()
  ParagraphBefore = 0
  ParagraphAfter = 0
  MarkerVisual: MarkerCharVisual | null = null
}

/** A char of a line, by its place in the line and in the document. */
export class LineOffset {
  readonly Offset: number
  readonly DocumentOffset: DocumentOffset

  constructor(offset: number, lineStart: number | DocumentOffset) {
    this.Offset = offset
    this.DocumentOffset = typeof lineStart === 'number' ? new DocumentOffset(lineStart + offset) : lineStart
  }
}
