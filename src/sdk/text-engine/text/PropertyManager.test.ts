/*
 * Checks how run and paragraph formatting follow the text through typing, splitting, pasting and
 * emptying. Each test works on a CharsManager and a PropertyManager that is built on it. The
 * helpers `type` and `paste` change the chars first and then report the same segment to the
 * properties, so that the formatting is fitted to the paragraphs as they are after the edit.
 * Expectations are read back through the property getters.
 */
import { beforeEach, expect, test } from 'vitest'
import { LinearGradientBrush } from '../values/brushes'
import { List } from '../values/collections'
import { AutoNumberProperty } from '../values/MarkerProperty'
import { ParagraphProperty } from '../values/ParagraphProperty'
import { RichTextProperty } from '../values/RichTextProperty'
import { RunProperty } from '../values/RunProperty'
import { ShadowEffectArgs } from '../values/textEffects'
import { CharsManager } from './CharsManager'
import { PropertyManager } from './PropertyManager'
import { SimpleSegment } from './segments'
import { TextUtil } from './TextUtil'

let chars: CharsManager
let properties: PropertyManager

beforeEach(() => {
  // New managers for each test, so that formatting indexes and current properties do not carry
  // over.
  chars = new CharsManager()
  properties = new PropertyManager(new ParagraphProperty(), chars)
})

function type(start: number, text: string, keepsMarker?: boolean) {
  const segment = new SimpleSegment(start, 0)
  const typed = TextUtil.GetCharsFromText(text)
  chars.Replace(segment, typed)
  // Counts chars, not the length of the string: a "\n" in the text becomes the two chars "\r\n".
  properties.ReplaceWithCurrentProperty(segment, typed.Count, keepsMarker)
}

function formatParagraph(index: number, change: (property: ParagraphProperty) => void) {
  // Works on a clone, since paragraphs refer to their formatting by index and may share an entry.
  // The changed clone gets an index of its own.
  const property = properties.GetParagraphProperty(index).Clone()
  change(property)
  properties.ParagraphProperties.set(index, properties.GetParagraphPropertyIndex(property))
}

const alignments = () =>
  [...chars.ParagraphTree].map((_, index) => properties.GetParagraphProperty(index).TextAlignment)

function run(change: Partial<RunProperty>) {
  return Object.assign(new RunProperty(), change)
}

function richText(lines: { text: string; run: RunProperty; alignment: ParagraphProperty['TextAlignment'] }[]) {
  const rich = new RichTextProperty()
  lines.forEach((line, index) => {
    const lineChars = TextUtil.GetCharsFromText(line.text + (index < lines.length - 1 ? '\n' : ''))
    rich.CharObjects.pushRange(lineChars)
    // One run property for each char, the two of a newline included, so both lists stay equally
    // long.
    rich.RunProperties.pushRange(lineChars.toArray().map(() => line.run))
    rich.ParagraphProperties.push(Object.assign(new ParagraphProperty(), { TextAlignment: line.alignment }))
  })
  return rich
}

function paste(start: number, length: number, rich: RichTextProperty) {
  const segment = new SimpleSegment(start, length)
  chars.Replace(segment, rich.CharObjects)
  properties.ReplaceWithRichTextProperty(segment, rich)
}

test('chars with equal formatting share one entry', () => {
  type(0, 'ab')
  properties.SetCurrentRunProperty(run({ FontWeight: 'Bold' }))
  type(1, 'x')
  properties.SetCurrentRunProperty(new RunProperty())
  type(3, 'c')
  // "x" goes between "a" and "b" with a second entry. "c" is typed with a new but equal object and
  // still gets index 0.
  expect(properties.RunProperties.toArray()).toEqual([0, 1, 0, 0])
  expect(properties.RunPropDic.count()).toBe(2)
})

test('a split paragraph keeps its formatting on both halves', () => {
  type(0, 'ab')
  formatParagraph(0, (property) => (property.TextAlignment = 'Center'))
  properties.SetCurrentRunProperty(run({ FontStyle: 'Italic' }))
  type(1, '\n')
  expect(alignments()).toEqual(['Center', 'Center'])
  // The new paragraph takes its default run formatting from what was current when the newline was
  // typed, not from the chars around it.
  expect(properties.GetParagraphProperty(1).DefaultRunProperty.FontStyle).toBe('Italic')
})

test('a backspace at the start of a list paragraph removes its marker, and no other empty edit does', () => {
  // Stored as "ab\r\ncd", so the list paragraph begins at offset 4.
  type(0, 'ab\ncd')
  formatParagraph(1, (property) => {
    property.MarkerProperty!.AutoNumber = new AutoNumberProperty()
    property.IndentLevel = 2
    property.Indent = -48
  })

  // Offset 5 lies inside the paragraph, and the next call stands at its start but asks to keep the
  // marker. Neither may remove it.
  type(5, '')
  type(4, '', true)
  expect(properties.GetParagraphProperty(1).HasMarker).toBe(true)

  type(4, '')
  const { HasMarker, Indent, MarginLeft } = properties.GetParagraphProperty(1)
  // The negative Indent goes back to 0, while IndentLevel 2 lives on as the left margin: 2 * 24 *
  // 1.4 = 67.2.
  expect({ HasMarker, Indent, MarginLeft }).toEqual({ HasMarker: false, Indent: 0, MarginLeft: 2 * 24 * 1.4 })
  expect(properties.CurrentParagraphProperty.HasMarker).toBe(false)
})

test('rich text pasted into a paragraph leaves its first part as it was and formats the rest', () => {
  type(0, 'abcd\nnext')
  const bold = run({ FontWeight: 'Bold' })
  paste(
    2,
    0,
    richText([
      { text: '1', run: new RunProperty(), alignment: 'Right' },
      { text: '2', run: new RunProperty(), alignment: 'Center' },
      { text: '3', run: bold, alignment: 'Justify' },
    ]),
  )
  expect(chars.GetText(0, chars.CharCount)).toBe('ab1\r\n2\r\n3cd\r\nnext')
  // "ab1" keeps Left although its pasted line was Right. The old tail "cd" ends up behind "3" and
  // takes Justify with it.
  expect(alignments()).toEqual(['Left', 'Center', 'Justify', 'Left'])
  // Each newline counts as two chars, so offset 8 is the pasted "3".
  expect(properties.GetRunProperty(8).FontWeight).toBe('Bold')
  expect(properties.CurrentRunProperty.FontWeight).toBe('Bold')
})

test('a whole text takes its own formatting, also when its last newline was cut in half', () => {
  type(0, 'old\ntext')
  const rich = richText([
    { text: 'a', run: new RunProperty(), alignment: 'Right' },
    { text: 'b', run: new RunProperty(), alignment: 'Center' },
  ])
  // Of "a\r\nb" only "a\r" is left. The single "\r" still opens a second, empty paragraph, which
  // has to get Center although its text is gone.
  rich.CharObjects.RemoveRange(2, 2)
  rich.RunProperties.RemoveRange(2, 2)
  paste(0, chars.CharCount, rich)
  expect(alignments()).toEqual(['Right', 'Center'])
  expect(properties.ParagraphProperties.Count).toBe(2)
})

test('links and gradients are prepared for drawing, and the stored formatting stays', () => {
  const shadowed = run({
    Foreground: new LinearGradientBrush({ GradientStops: [{ Color: '#F00', Offset: 0 }] }),
    Opacity: 0.5,
  })
  shadowed.EffectsArgs.Add(new ShadowEffectArgs())
  const link = run({ Hyperlink: 'https://a.test', IsHyperlinkHit: true, Opacity: 0.2 })
  paste(
    0,
    0,
    richText([
      { text: 'a', run: shadowed, alignment: 'Left' },
      { text: 'b', run: link, alignment: 'Left' },
    ]),
  )

  // The run's opacity of 0.5 shows up on the shadow and on a fill effect that exists only in the
  // property for drawing; the stored one still has a single effect.
  const effects = properties.GetRenderRunProperty(0).EffectsArgs.AsEnumerable().toArray()
  expect(effects.map(({ Type, Opacity }) => [Type, Opacity])).toEqual([
    ['Shadow', 0.5],
    ['Fill', 0.5],
  ])
  expect(properties.GetRunProperty(0).EffectsArgs.Data.Count).toBe(1)

  // The link stands at 3, behind "a\r\n". Its own opacity of 0.2 gives way to 1.
  const { Underline, Foreground, Opacity } = properties.GetRenderRunProperty(3)
  expect({ Underline, Foreground, Opacity }).toMatchObject({
    Underline: 'Underline',
    Foreground: { Color: '#a047cc' },
    Opacity: 1,
  })
})

test('offsets without a char take the formatting of the first paragraph', () => {
  // Compared by identity: without text the current run property itself comes back, not an equal
  // copy.
  expect(properties.GetRunProperty(5)).toBe(properties.CurrentRunProperty)
  type(0, 'a')
  const { DefaultRunProperty } = properties.GetParagraphProperty(0)
  // Offset -1, before the first char, and 7, behind the last, are both allowed; -2 is the first
  // that throws.
  expect([-1, 7].map((offset) => properties.GetRunProperty(offset) === DefaultRunProperty)).toEqual([true, true])
  expect(() => properties.GetRunProperty(-2)).toThrow('文档的偏移量最小值不能小于 -1 默认值')
  expect(new List(properties.ParagraphProperties).Count).toBe(1)
})
