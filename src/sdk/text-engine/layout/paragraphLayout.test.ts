/*
 * Tests how paragraphs break text into lines, place chars and translate between carets and points.
 * `layOut` builds a real paragraph over real text and formatting stores but fills the pool with
 * made-up measurements, so that expected positions can be worked out by hand. It lays the text out
 * once and hands back the paragraph, its properties and an `edit` function. A test that edits must
 * call `BuildRenderData` itself before it looks at the lines again. Unless told otherwise, text is
 * horizontal, 95 px wide and without indents.
 */
import { describe, expect, test } from 'vitest'
import { CharCacheInfoPool } from '../fonts/CharCacheInfoPool'
import { CharInfo } from '../fonts/CharInfo'
import { CharsManager } from '../text/CharsManager'
import { CaretOffset } from '../text/offsets'
import { PropertyManager } from '../text/PropertyManager'
import { SimpleSegment } from '../text/segments'
import { TextUtil } from '../text/TextUtil'
import { List } from '../values/collections'
import { TextWrapping } from '../values/enums'
import { Point, Rect, Size } from '../values/geometry'
import { ParagraphProperty } from '../values/ParagraphProperty'
import { LineProperty } from '../values/RichTextProperty'
import type { RunProperty } from '../values/RunProperty'
import { HorizontalParagraph } from './HorizontalParagraph'
import { ParagraphTextBeforeData } from './lineRecords'
import type { ParagraphBase } from './ParagraphBase'
import { MongolianParagraph, VerticalParagraph } from './VerticalParagraph'

type ParagraphClass = typeof HorizontalParagraph | typeof VerticalParagraph | typeof MongolianParagraph

interface Setup {
  width?: number
  kind?: ParagraphClass
  property?: Partial<ParagraphProperty>
  /** Formatting by char index. */
  runs?: Record<number, Partial<RunProperty>>
  /**
   * In px, for the first line and for those after it.
   */
  indents?: [first: number, others: number]
  /**
   * Runs when text and formatting are in place but no paragraph exists yet, so wrapping modes and
   * stored lines set here count for the first layout.
   */
  before?: (properties: PropertyManager) => void
}

/** Arial 40 px. Ideographs are as wide as the font size, other chars a quarter of it. The baseline lies at 80%. */
function layOut(text: string, { width = 95, kind = HorizontalParagraph, ...setup }: Setup = {}) {
  const property = Object.assign(new ParagraphProperty(), setup.property)
  property.DefaultRunProperty.FontFamily = 'Arial'
  const chars = new CharsManager()
  const properties = new PropertyManager(property, chars)
  const pool = new CharCacheInfoPool()

  // Replaces chars in the text, the formatting and the pool, which must keep one entry per char.
  // Measuring comes last, because it reads the new chars and their formatting back from the first
  // two. The lines stay as they were until the next `BuildRenderData`.
  const edit = (start: number, removed: number, inserted: string) => {
    const newChars = TextUtil.GetCharsFromText(inserted)
    const segment = new SimpleSegment(start, removed)
    chars.Replace(segment, newChars)
    properties.ReplaceWithCurrentProperty(segment, newChars.Count, true)
    pool.RemoveRangeCharCacheInfos(start, removed)
    pool.InsertRangeCharCacheInfos(start, pool.CreateCharCacheInfos(newChars.Count))
    newChars.forEach((_, index) => pool.UpdateRangeCharCacheInfo(start + index, measure(start + index)))
  }
  const measure = (offset: number) => {
    const { FontSize, FontVariants } = properties.GetRunProperty(offset)
    const size = FontVariants === 'Normal' ? FontSize : FontSize / 2
    // At 40 px an "a" is 10 px long, an ideograph or the Chinese comma 40 px, and a superscript
    // "a" 5 px. The marks 《 and 》 are not in the pattern, so they take 10 px like letters.
    const length = /[一-龥，]/.test(chars.GetText(offset, 1)) ? size : size / 4
    const height = TextUtil.GetTextCharHeight({ FontFamily: 'Arial', FontSize: size })
    // Columns get the size turned, with the length along the column as its height.
    // `HorizontalBounds` below stays unturned for either direction.
    const charInfo = new CharInfo(kind === HorizontalParagraph ? new Size(length, height) : new Size(height, length))
    charInfo.HorizontalBounds = Rect.of(0, 0, length, height)
    charInfo.BaseLine = height * 0.8
    charInfo.TopLine = height * 0.2
    return charInfo
  }

  edit(0, 0, text)
  for (const [index, run] of Object.entries(setup.runs ?? {})) {
    // Chars refer to their formatting by index and may share it, so a clone is changed and stored
    // under an index of its own. The char is measured again afterwards, as its size may have
    // changed.
    const runProperty = Object.assign(properties.GetRunProperty(Number(index)).Clone(), run)
    properties.RunProperties.set(Number(index), properties.GetRunPropertyIndex(runProperty))
    pool.UpdateRangeCharCacheInfo(Number(index), measure(Number(index)))
  }
  setup.before?.(properties)
  const paragraph: ParagraphBase = new kind(chars, properties, chars.ParagraphTree.first(), pool)
  const before = new ParagraphTextBeforeData()
  ;[before.FirstLineTextIndent, before.NotFirstLineTextIndent] = setup.indents ?? [0, 0]
  paragraph.ParagraphTextBeforeData = before
  paragraph.BuildRenderData(new SimpleSegment(0, chars.CharCount), width)
  return { paragraph, properties, edit }
}

/**
 * Each line as a pair of its first offset in the paragraph and its length: "hello world" at 95 px
 * gives [0, 6] and [6, 5].
 */
const linesOf = (paragraph: ParagraphBase) =>
  paragraph.ParagraphLineInfoRenderedData.toArray().map((line) => [line.ParagraphOffset, line.Length])

const boundsOf = (paragraph: ParagraphBase, line = 0) =>
  paragraph.Lines.get(line)!
    .CharVisuals.toArray()
    .map(({ Bounds }) => Bounds)

/**
 * The height of 40 px Arial text. It is a whole number of 256ths and thus exact in binary, which
 * lets several tests compare without a tolerance.
 */
const lineHeight = 45.99609375

describe('breaking lines', () => {
  const word = 'a'.repeat(20)
  // The lengths follow from the widths in `layOut`. "hello " takes 60 px and "world" would reach
  // 110, so 95 px give [6, 5]. At 55 px not even the space fits behind the 50 px of "hello", and
  // with "world" it would take 60, which gives [5, 1, 5]. Of "一二，三", the comma holds on to "二":
  // both take 80 px and fit neither behind the first char nor before the last within 100 px.
  for (const [what, text, setup, expected] of [
    ['a word that fits stays whole', 'hello world', {}, [6, 5]],
    ['a space that does not fit begins the next line', 'hello world', { width: 55 }, [5, 1, 5]],
    ['a word longer than a line is cut', word, {}, [9, 9, 2]],
    ['or runs over', `a ${word} a`, { before: (it) => (it.TextWrapping = TextWrapping.WrapWithOverflow) }, [2, 20, 2]],
    ['text that never wraps', `a ${word} a`, { before: (it) => (it.TextWrapping = TextWrapping.NoWrap) }, [24]],
    ['ideographs break anywhere', '一二三四五六', { width: 100 }, [2, 2, 2]],
    ['but not before a comma', '一二，三', { width: 100 }, [1, 2, 1]],
    ['nor behind an opening mark', '一《二》三', { width: 95 }, [1, 3, 1]],
    ['a word may follow a Chinese mark at once', '一，hello', { width: 95 }, [2, 5]],
    ['marks alone are cut', '，，，', { width: 95 }, [2, 1]],
    ['a line takes a char that is wider than itself', '一a', { width: 15 }, [1, 1]],
    ['lines have room after their indents', 'abcdefghijklmnopqrs', { width: 100, indents: [20, 10] }, [8, 9, 2]],
    ['every char has its place', 'a\uFFFEb', {}, [3]],
    ['an empty paragraph has one line', '', {}, [0]],
  ] as [string, string, Setup, number[]][]) {
    test(what, () => {
      const lines = linesOf(layOut(text, setup).paragraph)
      expect(lines.map(([, length]) => length)).toEqual(expected)
      // Lines must follow each other without gaps: each starts at the sum of the lengths before
      // it, so [8, 9, 2] start at 0, 8 and 17.
      expect(lines.map(([offset]) => offset)).toEqual(expected.map((_, index) => sum(expected.slice(0, index))))
    })
  }

  // May stand below the tests that use it, since their bodies run only after this callback has
  // finished.
  const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0)

  // The eight chars take 80 px and would fit on one line of 95. Two lines can therefore only come
  // from the stored ones, and a single line of 8 shows that those were dropped.
  for (const [what, stored, expected] of [
    [
      'stored lines hold, whatever the width is',
      [
        [0, 5],
        [5, 3],
      ],
      [
        [0, 5],
        [5, 3],
      ],
    ],
    ['stored lines that lose chars are broken anew', [[0, 5]], [[0, 8]]],
    [
      'stored lines that overlap too',
      [
        [0, 5],
        [4, 3],
      ],
      [[0, 8]],
    ],
  ]) {
    test(what as string, () => {
      const { paragraph, edit } = layOut('abcdefgh', {
        before({ ParagraphLineInfoRenderingData }) {
          const lines = (stored as number[][]).map(([ParagraphOffset, Length]) =>
            Object.assign(new LineProperty(), { ParagraphOffset, Length }),
          )
          ParagraphLineInfoRenderingData.set(0, new List(lines))
        },
      })
      expect(linesOf(paragraph)).toEqual(expected)
      // With a ninth char the stored lines no longer cover the text. It is broken by width again,
      // and its 90 px fit on one line.
      edit(8, 0, 'i')
      paragraph.BuildRenderData(new SimpleSegment(0, 1), 95)
      expect(linesOf(paragraph)).toEqual([[0, 9]])
    })
  }

  // The numbers are the place of the inserted char, the width and the first indent. The text
  // breaks into 6, 6 and 5 chars, so offset 8 is in the second line.
  for (const [what, [start, width, indent], kept] of [
    ['a change makes only its own line anew', [8, 95, 0], [true, false, true]],
    ['another width breaks all lines anew', [8, 96, 0], [false, false, false]],
    ['another indent too', [8, 95, 1], [false, false, false]],
  ] as [string, number[], boolean[]][]) {
    test(what, () => {
      const { paragraph, edit } = layOut('hello hello hello')
      const lines = paragraph.LineRenderDatas.toArray()
      edit(start, 0, 'x')
      paragraph.ParagraphTextBeforeData.FirstLineTextIndent = indent
      paragraph.BuildRenderData(new SimpleSegment(start, 1), width)
      // Compares the records by identity. A width of 96 or an indent of 1 leads to the same breaks
      // as before, so only new objects can show that the lines were made anew.
      expect(paragraph.LineRenderDatas.toArray().map((line, index) => line === lines[index])).toEqual(kept)
    })
  }

  test('after any series of changes the lines are those of the text laid out at once', () => {
    let seed = 5
    // A generator with a fixed seed, so each run makes the same changes and a failing round can be
    // repeated. Its products stay far below 2^53 and are exact. Results go from 0 to `below - 1`.
    const random = (below: number) => (seed = (seed * 48271) % 2147483647) % below
    const pieces = ['a', ' ', '好', '，', '《', 'hello ', 'x'.repeat(12), '', '']
    const { paragraph, edit } = layOut('hello world')
    for (let round = 0; round < 400; round++) {
      const { Length } = paragraph.ParagraphNode
      const start = random(Length + 1)
      // Takes out up to 3 chars, or up to 29 once the text is longer than 60, which keeps it from
      // growing without end. The removal is cut off at the end of the text.
      const removed = Math.min(random(Length > 60 ? 30 : 4), Length - start)
      const piece = pieces[random(pieces.length)]
      edit(start, removed, piece)
      // Names only the inserted chars as changed. That others were removed must show from the text
      // itself.
      paragraph.BuildRenderData(new SimpleSegment(start, piece.length), 95)

      const text = paragraph.CharsManager.GetText(0, paragraph.ParagraphNode.Length)
      const fresh = layOut(text).paragraph
      expect(linesOf(paragraph), `round ${round}: ${text}`).toEqual(linesOf(fresh))
      const bounds = (it: ParagraphBase) => it.Lines.toArray().map((_, line) => boundsOf(it, line))
      // Equal breaks are not enough: a line that was kept could still hold chars at old places, so
      // the bounds are compared as well.
      expect(bounds(paragraph)).toEqual(bounds(fresh))
    }
  })
})

describe('placing chars', () => {
  test('chars of different sizes stand on one baseline', () => {
    const { paragraph } = layOut('ab', { runs: { 1: { FontSize: 20 } } })
    const [large, small] = boundsOf(paragraph)
    // The baseline of the large char is at 0.8 of the line height. The small one is half as tall
    // and has its own at 0.4, so it must begin 0.4 lower.
    expect([large.Top, small.Top]).toEqual([0, lineHeight * 0.4])
    expect(paragraph.VisualHeight).toBe(lineHeight)
  })

  test('line spacing stands mostly above the text', () => {
    const { paragraph } = layOut('a', { property: { LineSpacing: 2 } })
    // The spacing of 2 is expected to add a tenth of the line height, about 4.6 px: 3.68 above the
    // char and 0.92 below it.
    const space = lineHeight / 10
    expect(boundsOf(paragraph)[0].Top).toBeCloseTo(space * 0.8)
    expect(paragraph.VisualHeight).toBeCloseTo(lineHeight + space)
  })

  // The text is 15.996 px taller than the fixed spacing. The expected value takes 80% of that away
  // above and 20% below, which comes to 30.
  test('a fixed line spacing may be smaller than the text', () =>
    expect(layOut('a', { property: { FixedLineSpacing: 30 } }).paragraph.VisualHeight).toBeCloseTo(
      lineHeight - 0.8 * (lineHeight - 30) + 0.2 * (30 - lineHeight),
    ))

  // "ab" takes 20 of the 95 px and leaves 75, of which Center puts half on the left and Right all.
  // `toBeCloseTo` compares to two decimals, so the thousandths in the table don't matter. Justify
  // leaves a single line at the left.
  for (const [alignment, left] of [
    ['Left', 0],
    ['Justify', 0],
    ['Center', 37.5005],
    ['Right', 75.001],
  ] as const) {
    test(`${alignment} aligned`, () => {
      const { paragraph } = layOut('ab', { property: { TextAlignment: alignment } })
      expect(boundsOf(paragraph)[0].Left).toBeCloseTo(left)
    })
  }

  test('scripts stand on the first third of the char before them and hang from the second', () => {
    const { paragraph } = layOut('abc', {
      runs: { 1: { FontVariants: 'Superscript' }, 2: { FontVariants: 'Subscript' } },
    })
    const [, superscript, subscript] = boundsOf(paragraph)
    const half = lineHeight / 2
    // The baseline of the script is on the first third: 15.33 - 18.40 puts its top 3.07 px above
    // the line.
    expect(superscript.Top).toBeCloseTo(lineHeight / 3 - half * 0.8)
    // The subscript begins at 30.66 - 4.60 = 26.06 and ends at about 49.06, below the line's 46.
    // The last check shows that neither script makes the line taller.
    expect(subscript.Top).toBeCloseTo((lineHeight * 2) / 3 - half * 0.2)
    expect(paragraph.VisualHeight).toBe(lineHeight)
  })

  test('the underlines of a line share the height of its largest char', () => {
    const underlined = { Underline: 'Underline' } as const
    const { paragraph } = layOut('abc', { runs: { 0: underlined, 1: { ...underlined, FontSize: 20 } } })
    const underlines = paragraph.LineRenderDatas.get(0)!.Underlines.toArray()
    // An inset of 5 and a thickness of 2.4 both belong to the 40 px font. The 20 px char takes
    // them over, where its own size would give 2.5 and 1.2.
    expect(underlines.map((line) => line.UnderlineBounds)).toEqual([
      Rect.of(0, lineHeight - 5, 10, 2.4),
      Rect.of(10, lineHeight - 5, 5, 2.4),
    ])
  })

  test('columns turn all this by a quarter', () => {
    const property = { LineSpacing: 2 }
    const { paragraph } = layOut('ab cd', {
      kind: VerticalParagraph,
      width: 35,
      property,
      runs: { 1: { FontSize: 20 } },
    })
    // What is above the text in a line is to its right in a column. Only the lower fifth of the
    // space is thus left of the chars. The small char starts a tenth of the line height further
    // right, which brings both baselines to the same x.
    const space = lineHeight / 10
    const [large, small] = boundsOf(paragraph)
    expect([large.X, large.Y, large.Width, large.Height]).toEqual(
      [space * 0.2, 0, lineHeight, 10].map((n) => expect.closeTo(n)),
    )
    expect([small.X, small.Y]).toEqual([space * 0.2 + lineHeight * 0.1, 10].map((n) => expect.closeTo(n)))
    expect(paragraph.LineRenderDatas.get(0)!.Height).toBeCloseTo(lineHeight + space)
  })
})

describe('carets', () => {
  // An offset names the char that the caret stands behind, so -1 is before the first. The flag is
  // only ever raised here: if it is already true once the offset is set, it stays so.
  const caretAt = (offset: number, isAtLineStart = false) => {
    const caret = new CaretOffset()
    caret.Offset = offset
    caret.IsAtLineStart ||= isAtLineStart
    return caret
  }

  test('the end of a line and the start of the next are one offset', () => {
    const { paragraph } = layOut('hello world', { indents: [5, 0], width: 95 })
    expect(paragraph.GetRunBoundsByCaretOffset(caretAt(-1))).toMatchObject({ X: 5, Y: 0, Width: 1 })
    // Char 5 is the space, which begins at 5 + 50 and is 10 px wide. The same offset with the flag
    // set is the start of the second line, where no char precedes the caret and the width is 1.
    expect(paragraph.GetRunBoundsByCaretOffset(caretAt(5))).toMatchObject({ X: 55, Y: 0, Width: 10 })
    expect(paragraph.GetRunBoundsByCaretOffset(caretAt(5, true))).toMatchObject({ X: 0, Y: lineHeight, Width: 1 })
  })

  // Char 1 covers x from 10 to 20. Left of its middle the caret goes behind char 0, from 15 on
  // behind char 1. Points outside the text are drawn to the nearest line and to one of its ends.
  for (const [what, [x, y], expected] of [
    ['left of the text', [-9, -9], [-1, true, true]],
    ['on the left half of a char', [14, 1], [0, false, false]],
    ['on its middle', [15, 1], [1, false, false]],
    ['behind the line', [900, 1], [5, false, false]],
    ['at the start of the next line', [0, lineHeight], [5, true, false]],
    ['below the text', [900, 900], [10, false, false]],
  ] as [string, number[], unknown[]][]) {
    test(`a point ${what}`, () => {
      const caret = layOut('hello world').paragraph.GetCaretOffsetByParagraphPosition(new Point(x, y))
      expect([caret.Offset, caret.IsAtLineStart, caret.IsAtParagraphStart]).toEqual(expected)
    })
  }

  test('a point in a rounding gap between two chars is next to both', () => {
    const { paragraph } = layOut('ab')
    // Shifts the second char's own bounds, so that the point below falls between the end of the
    // first at 10 and the new start.
    boundsOf(paragraph)[1].X += 1e-9
    expect(paragraph.GetCaretOffsetByParagraphPosition(new Point(10 + 5e-10, 0)).Offset).toBe(0)
  })

  // Vertical columns run from right to left, so of two columns the first lies one line height from
  // the left edge. Mongolian ones run the other way.
  for (const [kind, firstColumn] of [
    [VerticalParagraph, lineHeight],
    [MongolianParagraph, 0],
  ] as const) {
    test(`the first column of a ${kind.name}`, () => {
      const { paragraph } = layOut('hello world', { kind })
      expect(paragraph.GetRunBoundsByCaretOffset(caretAt(0))).toMatchObject({ X: firstColumn, Y: 0, Height: 10 })
      expect(paragraph.GetRunBoundsByCaretOffset(caretAt(5, true)).X).toBe(lineHeight - firstColumn)
      // Y 14 is in the upper half of char 1, so the caret goes behind char 0. An x of 1 means the
      // first column in both kinds, wherever its bounds above are.
      expect(paragraph.GetCaretOffsetByParagraphPosition(new Point(1, 14)).Offset).toBe(0)
    })
  }

  test('only a point on a char names it', () => {
    const { paragraph } = layOut('ab')
    const charAt = (x: number, y: number) => paragraph.GetDocumentOffsetByPositionFromRunBounds(new Point(x, y)).Offset
    // Unlike the caret query, this one does not go to the nearest char. The left edge of a char
    // belongs to it, so x = 10 gives char 1, but the right edge does not, so x = 20 gives -1.
    expect([charAt(10, 1), charAt(20, 1), charAt(-1, 1), charAt(1, -1), charAt(1, 99)]).toEqual([1, -1, -1, -1, -1])
  })
})
