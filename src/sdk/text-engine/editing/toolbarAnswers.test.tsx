/*
 * Checks what a toolbar learns from a document and does to it: the formatting to show, the format
 * painter, the links and the indents. Each edit builds one document with chars of a fixed width
 * and hands out helpers that all work on it, so a test selects something and then asks or acts.
 * The feedback cases share a text prepared by open, in which just a few chars and one paragraph
 * differ from the rest.
 */
import { pick } from 'lodash-es'
import { describe, expect, test } from 'vitest'
import { RenderManager } from '../layout/RenderManager'
import { tenPixels } from '../testing/documentFixture'
import { CharsManager } from '../text/CharsManager'
import { CaretOffset, Selection } from '../text/offsets'
import { PropertyManager } from '../text/PropertyManager'
import { ParagraphProperty } from '../values/ParagraphProperty'
import { ShadowEffectArgs } from '../values/textEffects'
import { DocumentManager } from './DocumentManager'
import { FeedbackOperator } from './FeedbackOperator'
import { FormatPainterOperator } from './FormatPainterOperator'
import { hyperlinkHelper } from './hyperlinkHelper'
import { IndentOperator } from './IndentOperator'

function edit(text: string) {
  const chars = new CharsManager()
  const document = new DocumentManager(chars, new PropertyManager(new ParagraphProperty(), chars))
  const renderManager = new RenderManager(document, tenPixels)
  document.EditorWidth = 300
  document.IsEditable = true
  document.EditChar(text)
  return {
    document,
    // Start is the place of a char and a caret offset is one less, so select(0, 2) runs from -1 to
    // 1. A length of 0 gives two equal offsets, which makes a caret.
    select: (start: number, length: number) =>
      document.Select(new Selection(caretAt(start - 1), caretAt(start + length - 1))),
    feedback: () => new FeedbackOperator(renderManager, document).GetFeedbackProperty(),
    painter: new FormatPainterOperator(renderManager, document),
    indents: new IndentOperator(document, renderManager),
    links: () => hyperlinkHelper.GetSelectionHyperlinkIndexes({ DocumentManager: document }),
  }
}

const caretAt = (offset: number) => Object.assign(new CaretOffset(), { Offset: offset })

describe('a toolbar shows', () => {
  // The text is stored as a, b, c, d, "\r", "\n", e. The first two chars get the font settings and
  // the shadow, and e at offset 6 stands in the centred second paragraph.
  const open = () => {
    const opened = edit('abcd\ne')
    const shadow = Object.assign(new ShadowEffectArgs(), { ShadowDirection: 45 })
    const start = { startOffset: 0, length: 2 }
    opened.document.SetFontWeight('Bold', start)
    opened.document.SetFontSize(20, start)
    opened.document.SetForeground('red', start)
    opened.select(0, 2)
    opened.document.ModifyShadow(shadow)
    opened.select(6, 1)
    opened.document.AlignCenter()
    return opened
  }

  // A value of null stands for chars or paragraphs that differ, and undefined for a shadow that
  // isn't there. A mixed weight is the exception and reads Normal. The last case ends behind the
  // newline, which brings in the centred paragraph, so the alignment is mixed while the line
  // spacing agrees.
  for (const [what, start, length, expected] of [
    ['what will be typed', 2, 0, { FontWeight: 'Bold', FontSize: 20, Foreground: 'red', ShadowAngle: undefined }],
    ['what the selection has', 0, 2, { FontWeight: 'Bold', FontSize: 20, Foreground: 'red', ShadowAngle: 45 }],
    ['where it differs', 1, 2, { FontWeight: 'Normal', FontSize: null, Foreground: null, ShadowAngle: null }],
    ['what no char has', 2, 2, { FontWeight: 'Normal', FontSize: 40, ShadowAngle: undefined }],
    ['the paragraph behind a selected newline too', 0, 6, { TextHorizontalAlignment: null, LineSpacing: 1 }],
  ] as const) {
    test(what, () => {
      const { select, feedback } = open()
      select(start, length)
      // Picking the expected keys leaves the other answers out of the comparison.
      expect(pick(feedback(), Object.keys(expected))).toEqual(expected)
    })
  }

  test('all of a text that is not being edited', () => {
    const { document, select, feedback } = open()
    // These two chars share the size 20, so a size of null below proves that the selection was not
    // what was asked.
    select(0, 2)
    document.IsEditable = false
    expect(feedback()).toMatchObject({ FontSize: null, ArrangingType: 'Horizontal', TextVerticalAlignment: 'Top' })
  })
})

describe('the format painter', () => {
  test('carries a part of a text without the settings of its document', () => {
    const source = edit('ab')
    source.select(0, 2)
    source.document.SetFontWeight('Bold')
    source.document.AlignCenter()
    source.document.SetArrangingType('Vertical')
    const whole = source.painter.GetFormatPainterProperty()
    // One char of two is a part, while the selection before it covered the whole text. The
    // arranging type travels with the whole alone.
    source.select(0, 1)
    const part = source.painter.GetFormatPainterProperty()

    const settings = [part, whole].map((property) => {
      const target = edit('xyz')
      // A spacing that the source doesn't have shows that the painter brings the source's spacing
      // of 1 along.
      target.document.SetLineSpace(4)
      target.select(0, 2)
      target.painter.ApplyFormatPainter(property)
      const { PropertyManager, ArrangingType } = target.document
      const weights = [0, 1, 2].map((offset) => PropertyManager.GetRunProperty(offset).FontWeight)
      expect(weights).toEqual(['Bold', 'Bold', 'Normal'])
      expect(PropertyManager.GetParagraphProperty(0)).toMatchObject({ TextAlignment: 'Center', LineSpacing: 1 })
      return ArrangingType
    })
    expect(settings).toEqual(['Horizontal', 'Vertical'])
  })

  // The painter was filled from a caret, so it changes no char that is there: the weight appears
  // on the "!" typed next, at offset 3, and the centring stays behind.
  test('takes from a caret what is typed there, and leaves paragraphs alone', () => {
    const source = edit('ab')
    source.document.AlignCenter()
    source.document.SetFontWeight('Bold')
    const target = edit('xyz')
    target.painter.ApplyFormatPainter(source.painter.GetFormatPainterProperty())
    target.document.EditChar('!')
    expect(target.document.PropertyManager.GetRunProperty(3).FontWeight).toBe('Bold')
    expect(target.document.PropertyManager.GetParagraphProperty(0).TextAlignment).toBe('Left')
  })
})

test('links are told apart, and only plain text can become one', () => {
  const { document, select, links } = edit('abcdef')
  // The two links touch, at offsets 1 to 2 and 3, so nothing but their addresses separates them.
  for (const [start, length, link] of [
    [1, 2, 'https://a.test'],
    [3, 1, 'https://b.test'],
  ] as const) {
    select(start, length)
    document.ChangeHyperlink(link)
  }
  const ask = (start: number, length: number) => {
    select(start, length)
    const editor = { DocumentManager: document }
    return [links(), hyperlinkHelper.GetHyperlink(editor), hyperlinkHelper.CanAddHyperlink(editor)]
  }
  // Two links give no single address. The caret behind the second char finds the first link whole,
  // and the last two chars have no link, so one can be added.
  expect(ask(0, 6)).toEqual([[[1, 2], [3]], '', false])
  expect(ask(2, 0)).toEqual([[[1, 2]], 'https://a.test', false])
  expect(ask(4, 2)).toEqual([[], '', true])
})

test('paragraphs are indented together or not at all', () => {
  const { document, select, indents } = edit('a\nb')
  const levels = () => [0, 1].map((index) => document.PropertyManager.GetParagraphProperty(index).IndentLevel)
  // The text is stored as a, "\r", "\n", b, so this selects the second paragraph alone and raises
  // it to level 1.
  select(3, 1)
  indents.IncreaseIndentation()
  select(0, 4)
  indents.DecreaseIndentation()
  // The first paragraph is at 0 already, so the second one isn't lowered either.
  expect(levels()).toEqual([0, 1])
  // Seven steps take the levels from 0 and 1 to 7 and 8. The other two change nothing, because the
  // second paragraph can go no further.
  for (let step = 0; step < 9; step++) indents.IncreaseIndentation()
  expect(levels()).toEqual([7, 8])
  document.EditorWidth = 300
  // The first paragraph, at 7, still has a level to go, so it is the narrow box that refuses the
  // step here.
  select(0, 1)
  document.EditorWidth = 10
  indents.IncreaseIndentation()
  expect(levels()).toEqual([7, 8])
})
