/*
 * Checks RenderManager from outside: a fixture document is edited or formatted, and the tests look
 * at the events raised, the line objects handed out and the places computed. Chars measure ten
 * pixels each, so widths can be worked out by hand. A paragraph break takes two offsets, which the
 * offsets in the edits and carets below count in.
 */
import { describe, expect, test } from 'vitest'
import { DocumentFixture, tenPixels } from '../testing/documentFixture'
import { ExtensionChar } from '../text/chars'
import { CaretOffset } from '../text/offsets'
import { SimpleSegment } from '../text/segments'
import type { Dictionary, List } from '../values/collections'
import { Point, Size } from '../values/geometry'
import type { ParagraphLayoutData } from './lineRecords'
import { GetCurrentAutoNumber, GetMarkerProperty } from './markerStyles'
import { RenderManager } from './RenderManager'

/**
 * Two such lines make 91.99 px, which the document height rounds to 92.
 */
const lineHeight = 45.99609375

/**
 * The listener is added before the first edit, so renders[0] is the layout of the text handed in
 * and each later redraw adds one entry.
 */
function layOut(text: string, settings?: Partial<DocumentFixture>) {
  const document = new DocumentFixture(settings)
  const renderManager = new RenderManager(document.asDocument, tenPixels)
  const renders: ParagraphLayoutData[][] = []
  renderManager.on('RenderCompleted', (datas: List<ParagraphLayoutData>) => renders.push(datas.toArray()))
  document.edit(0, 0, text)
  return { document, renderManager, renders }
}

/**
 * Gives the line visuals themselves, so tests can tell by identity whether a line was kept or made
 * anew.
 */
const linesOf = (datas: ParagraphLayoutData[]) => datas.flatMap(({ Lines }) => Lines.toArray())
const listItem = (style: string) => ({ MarkerProperty: GetMarkerProperty({ FontFamily: 'Arial' }, style) })

describe('what a change lays out again', () => {
  test('typing leaves the lines of other paragraphs alone', () => {
    const { document, renders } = layOut('one\ntwo\nthree')
    document.edit(3, 0, '!')
    const [before, after] = renders.map(linesOf)
    // Line visuals are compared by identity: only the paragraph that got the "!" has a new one.
    expect(after.map((line) => before.includes(line))).toEqual([false, true, true])
  })

  test('a change made while redrawing is off is caught up with the next redraw', () => {
    const { document, renderManager, renders } = layOut('one\ntwo')
    const heard: string[] = []
    for (const name of ['RenderCompleted', 'UpdateMarkerOpacity', 'TextRenderCompleted']) {
      renderManager.on(name, () => heard.push(name))
    }
    renderManager.IsRedrawEnabled = false
    document.edit(0, 3, 'longer')
    expect(heard).toEqual([])
    renderManager.IsRedrawEnabled = true
    // Offset 8 lies in "two", behind the six chars of "longer" and the break. That the first line
    // still has its 6 new chars afterwards shows that the whole text was laid out.
    renderManager.Redraw(new SimpleSegment(8, 0))
    expect(heard).toEqual(['RenderCompleted', 'UpdateMarkerOpacity', 'TextRenderCompleted'])
    expect(linesOf(renders.at(-1)!)[0].LineRenderData.CharVisualsCount).toBe(6)
  })

  test('a marker that grows moves the lines beside it', () => {
    // Eight items "a", an empty ninth and a tenth of 28 chars, 280 px long. The empty item takes
    // no number, so the tenth shows "9." at first.
    const { document, renderManager } = layOut(`${'a\n'.repeat(8)}\n${'b'.repeat(28)}`)
    for (let index = 0; index < 10; index++) document.formatParagraph(index, listItem('Decimal'))
    const lengths = () =>
      renderManager.Paragraphs.last()
        .ParagraphLineInfoRenderedData.toArray()
        .map((it) => it.Length)
    expect(lengths()).toEqual([28])
    // Offset 24 is the empty ninth item, behind eight times three offsets. With text it takes the
    // number 9, the tenth becomes "10.", and its wider marker leaves room for 27 chars. The tenth
    // paragraph itself was not edited.
    document.edit(24, 0, 'a')
    expect(lengths()).toEqual([27, 1])
  })
})

describe('places', () => {
  // One line of about 46 px in a box of 200 leaves 154 px: centred text starts at 77, bottom
  // aligned text at 154. In a box of 20 px the text is higher than the box and starts at 0, not
  // above it.
  for (const [alignment, height, top] of [
    ['Top', 200, 0],
    ['Stretch', 200, 0],
    ['Center', 200, (200 - lineHeight) / 2],
    ['Bottom', 200, 200 - lineHeight],
    ['Bottom', 20, 0],
  ] as const) {
    test(`${alignment} aligned in a box of ${height} px`, () => {
      const { renders } = layOut('a', { TextVerticalAlignment: alignment, EditorHeight: height })
      expect(renders[0][0].VisualTop).toBeCloseTo(top)
    })
  }

  test('a box that fits its text is as wide as the longest paragraph', () => {
    const { document, renderManager } = layOut('one\nlonger', { SizeToContent: 'WidthAndHeight' })
    // As long as all text is left aligned, lines get the greatest length and nothing is measured
    // for it.
    expect(renderManager.GetRenderWidth()).toBe(32000)
    document.formatParagraph(0, { TextAlignment: 'Right' })
    expect(renderManager.GetRenderWidth()).toBe(60.001)
    // "one" is 30 px long in a line of 60, so right alignment starts it at 30.
    expect(renderManager.Paragraphs.get(0)!.Lines.get(0)!.CharVisuals.get(0)!.Bounds.X).toBeCloseTo(30)
    expect([renderManager.DocumentWidth, renderManager.DocumentHeight]).toEqual([60, 92])
  })

  // The points lie before the first paragraph, in the space, in the second paragraph and far
  // behind the last.
  for (const [arrangingType, points] of [
    [
      'Horizontal',
      [
        [1, -5],
        [1, lineHeight],
        [1, lineHeight + 25],
        [1, 999],
      ],
    ],
    [
      'Vertical',
      [
        [305, 1],
        [300 - lineHeight - 10, 1],
        [300 - lineHeight - 25, 1],
        [-99, 1],
      ],
    ],
    [
      'Mongolian',
      [
        [-5, 1],
        [lineHeight + 10, 1],
        [lineHeight + 25, 1],
        [999, 1],
      ],
    ],
  ] as const) {
    test(`a point finds its paragraph in ${arrangingType} text, also in the space between two`, () => {
      const { document, renderManager } = layOut('a\nb\nc', { ArrangingType: arrangingType })
      document.formatParagraph(1, { ParagraphBefore: 20 })
      const numberAt = ([x, y]: readonly [number, number]) =>
        renderManager.GetParagraphByPosition(new Point(x, y)).ParagraphNode.ParagraphNumber
      // The 20 px before the second paragraph count as its own in horizontal text, and as the
      // first one's in columns.
      const inTheSpace = arrangingType === 'Horizontal' ? 2 : 1
      expect(points.map(numberAt)).toEqual([1, inTheSpace, 2, 3])
    })
  }

  test('the first column stands at the right edge', () => {
    const { renderManager } = layOut('a\nb', { ArrangingType: 'Vertical' })
    expect(renderManager.GetRunBoundsByCaretOffset(CaretOffset.Default).X).toBeCloseTo(300 - lineHeight)
    // One pixel left of the first column is the second paragraph. At y 9 the point is in the later
    // half of "b", so the caret stands behind that char, which has offset 3.
    expect(renderManager.GetCaretOffsetByPosition(new Point(300 - lineHeight - 1, 9)).Offset).toBe(3)
  })

  test('a selection marks the paragraph ends in it', () => {
    const { renderManager } = layOut('ab\n\ncd')
    // Offsets 1 to 6 cover "b", the first break, the empty paragraph with its break, and "c".
    // Expected are the box of "b", the mark behind it, the mark of the empty paragraph and the box
    // of "c".
    const bounds = renderManager.GetBoundsBySegment(new SimpleSegment(1, 6)).toArray()
    expect(bounds.map(({ X, Y, Width }) => [X, Math.round(Y), Width])).toEqual([
      [10, 0, 10],
      [20, 0, 10],
      [0, 46, 10],
      [0, 92, 10],
    ])
  })
})

describe('embedded elements', () => {
  const element = (width: number) => Object.assign(new ExtensionChar(), { Size: new Size(width, 60) })

  test('a line that starts with one has its caret at the top', () => {
    const { document, renderManager } = layOut('a')
    document.edit(0, 0, [element(30)])
    expect(renderManager.GetRunBoundsByCaretOffset(CaretOffset.Default)).toMatchObject({ X: 0, Y: 0 })
    expect(renderManager.DocumentHeight).toBe(60)
  })

  test('one that would fill the line to the last pixel begins the next', () => {
    const { document, renderManager } = layOut('a')
    // 10 px of "a" and 290.001 px make exactly the 300 px of the line plus the 0.001 px of
    // tolerance, which no longer fits.
    document.edit(1, 0, [element(290.001)])
    expect(renderManager.Paragraphs.first().Lines.Count).toBe(2)
  })
})

describe('list markers', () => {
  test('numbers follow the lists of their level', () => {
    const { document, renders } = layOut('a\n\nb\nc\nd\ne\nf\ng')
    const levels = [0, 0, 0, 1, 1, 0, 1, 0]
    const styles = ['Decimal', 'Decimal', 'Decimal', 'Decimal', 'Decimal', 'Circle', 'Decimal', 'Decimal']
    styles.forEach((style, index) =>
      document.formatParagraph(index, { ...listItem(style), IndentLevel: levels[index] }),
    )
    const shown = renders.at(-1)!.map(({ MarkerVisual }) => MarkerVisual?.Text)
    // The empty second item shows "2." without taking it, so the third shows it too. The bullet at
    // level 0 ends the list of level 1, which begins again at "1.", but leaves the count of level
    // 0, which goes on to "3.".
    expect(shown).toEqual(['1.', '2.', '2.', '1.', '2.', 'l', '1.', '3.'])
    const { CharsManager, PropertyManager } = document
    // Index 5 is the bullet and has no number. For the others, GetCurrentAutoNumber must find the
    // same number for a single paragraph as the pass over the whole text.
    const walked = [0, 1, 2, 3, 4, 6, 7].map((index) => GetCurrentAutoNumber(CharsManager, PropertyManager, index))
    expect(shown.filter((text) => text !== 'l')).toEqual(walked.map((char) => char.TextCharObject))
  })

  test('an empty item shows its marker faintly while the caret is in it', () => {
    const { document, renderManager } = layOut('a\n')
    const heard: number[][] = []
    renderManager.on('UpdateMarkerOpacity', (map: Dictionary<number, number>) => heard.push(map.getValues().toArray()))
    document.formatParagraph(0, listItem('Circle'))
    document.formatParagraph(1, listItem('Circle'))
    expect(heard.at(-1)).toEqual([1, 0.5])
    // Moving the caret is enough to raise the event; no edit or redraw is needed.
    document.CaretInfo.CurrentCaretOffset = CaretOffset.Default
    expect(heard.at(-1)).toEqual([1, 0])
  })
})
