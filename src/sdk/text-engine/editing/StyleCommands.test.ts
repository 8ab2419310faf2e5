/*
 * Checks the formatting commands on whole documents: a test builds one from a string, gives it
 * commands and reads the formatting back by character offset or paragraph index. Between them the
 * tests cover what a command works on (a range, the selection, the next typed character or all of
 * the text), what it announces, and how list markers, effects, links and underlines replace or
 * remove what was there.
 */
import { describe, expect, test } from 'vitest'
import { documentOf } from '../testing/documentOf'
import { CaretOffset } from '../text/offsets'
import { SimpleSegment } from '../text/segments'
import { ColorBrush } from '../values/brushes'
import type { StyleChangeEventArgs } from '../values/events'
import {
  EffectArgsCollection,
  FillEffectArgs,
  PerspectiveEffectArgs,
  ShadowEffectArgs,
  type EffectArgs,
} from '../values/textEffects'
import { DocumentManager } from './DocumentManager'

const runAt = (document: DocumentManager, offset: number) => document.PropertyManager.GetRunProperty(offset)
const paragraphAt = (document: DocumentManager, index: number) => document.PropertyManager.GetParagraphProperty(index)

function effectsOf(...effects: EffectArgs[]) {
  const collection = new EffectArgsCollection()
  for (const effect of effects) collection.Add(effect)
  return collection
}

// The new character lands at offset 2 with size 20, while the one at offset 1 keeps the 40 it had.
test('without a selection a command formats what is typed next', () => {
  const document = documentOf('ab')
  document.SetFontSize(20)
  document.EditChar('c')
  expect([1, 2].map((offset) => runAt(document, offset).FontSize)).toEqual([40, 20])
})

test('text that is not being edited is formatted as a whole', () => {
  const document = documentOf('a\nb')
  // Nothing is selected here, so this flag alone makes both commands reach both paragraphs.
  document.IsEditable = false
  document.SetFontWeight('Bold')
  document.AlignCenter()
  expect([0, 3].map((offset) => runAt(document, offset).FontWeight)).toEqual(['Bold', 'Bold'])
  expect([0, 1].map((index) => paragraphAt(document, index).TextAlignment)).toEqual(['Center', 'Center'])
})

test('each command is announced once, before and after', () => {
  const document = documentOf('a\nb')
  const heard: unknown[] = []
  for (const event of ['StyleChanging', 'StyleChanged']) {
    document.on(event, (args: StyleChangeEventArgs) => heard.push([event, args.ChangedProperty]))
  }
  // Selected after the listeners are attached, so the test also shows that selecting announces no
  // change of style.
  document.SelectAll()
  document.SetFontStyle('Italic')
  // One pair for two paragraphs. `SetFontStyle` passes on `PropertyType.FontWeight`, not a type of
  // its own, and the number goes with that.
  expect(heard).toEqual([
    ['StyleChanging', 5],
    ['StyleChanged', 5],
  ])
})

// Each limit is met twice, by a step that just reaches it and by one that would pass it. The
// latter leaves the size as it was.
for (const [size, step, expected] of [
  [666, 1, 667],
  [667, 1, 667],
  [2, -1, 1],
  [1, -1, 1],
]) {
  test(`${size} px ${step > 0 ? 'larger' : 'smaller'} is ${expected} px`, () => {
    const document = documentOf('a')
    const range = { startOffset: 0, length: 1 }
    // Sets the starting size without any check of the limits, which only the step makes.
    document.SetFontSize(size, range)
    document.SetFontSizeByStep(step, range)
    expect(runAt(document, 0).FontSize).toBe(expected)
  })
}

describe('list markers', () => {
  test('a bullet hangs before its paragraph', () => {
    const document = documentOf('a')
    document.SetMarker('Circle')
    // The first line starts at 48 - 48 = 0, where the bullet stands, and the text lines up at 48.
    expect(paragraphAt(document, 0)).toMatchObject({ MarginLeft: 48, Indent: -48, HasMarker: true })
  })

  test('at its start, the paragraph of the caret is meant', () => {
    const document = documentOf('a\nb')
    const start = new CaretOffset()
    start.Offset = 2
    // Together with offset 2 this puts the caret at the start of the second paragraph, so index 0
    // must keep having no marker and a line spacing of 1.
    start.IsAtParagraphStart = true
    document.MoveCaret(start)
    document.SetMarker('Decimal')
    document.SetLineSpace(4)
    expect([0, 1].map((index) => paragraphAt(document, index).HasMarker)).toEqual([false, true])
    expect([0, 1].map((index) => paragraphAt(document, index).LineSpacing)).toEqual([1, 4])
  })
})

describe('text effects', () => {
  // Makes a new object at each call, so the toggle below can only recognise a shadow by its
  // values.
  const shadow = (distance = 5) => Object.assign(new ShadowEffectArgs(), { ShadowDistance: distance })
  const perspective = () => new PerspectiveEffectArgs()
  const typesOf = (document: DocumentManager) =>
    runAt(document, 0)
      .EffectsArgs.AsEnumerable()
      .select(({ Type }) => Type)
      .toArray()

  test('go on for all of a text that has them in part, then off', () => {
    const document = documentOf('ab')
    document.SelectAll()
    document.ModifyShadow(shadow(), new SimpleSegment(0, 1))
    // Only the first of the two characters has the shadow so far, so not every run matches and the
    // effect goes on for both. The next toggle finds it on both and takes it off.
    document.ToggleTextEffects(effectsOf(shadow()))
    expect(runAt(document, 1).EffectsArgs.Any()).toBe(true)
    document.ToggleTextEffects(effectsOf(shadow()))
    expect(runAt(document, 1).EffectsArgs.Any()).toBe(false)
  })

  // `ModifyShadow` takes the shadow as the old effect and the perspective only if there is no
  // shadow. In the third row the shadow goes as the old effect and the old perspective for being
  // of the new one's type; in the last, only the shadow goes.
  for (const [what, before, change, expected] of [
    ['a new shadow replaces the old one', [shadow()], shadow(9), ['Shadow']],
    ['or the perspective', [perspective()], shadow(), ['Shadow']],
    ['a perspective replaces both', [shadow(), perspective()], perspective(), ['Perspective']],
    ['nothing removes the shadow first', [shadow(), perspective()], null, ['Perspective']],
  ] as [string, EffectArgs[], ShadowEffectArgs | null, string[]][]) {
    test(what, () => {
      const document = documentOf('a')
      document.SelectAll()
      // Sets the effects directly, since `ModifyShadow` would not put a shadow and a perspective
      // side by side.
      document.ModifyEffectParameters(() => effectsOf(...before))
      document.ModifyShadow(change)
      expect(typesOf(document)).toEqual(expected)
    })
  }

  test('filled text changes the colour of its fill', () => {
    const document = documentOf('a')
    document.SelectAll()
    const fill = new FillEffectArgs()
    fill.FillBrush = new ColorBrush('#00ff00')
    document.ModifyEffectParameters(() => effectsOf(fill))
    document.SetForeground('#ff0000')
    const { EffectsArgs, Foreground } = runAt(document, 0)
    expect([EffectsArgs.AsEnumerable().first(), Foreground]).toMatchObject([
      { FillBrush: { Color: '#ff0000' } },
      { Color: 'Black' },
    ])
    // The object that was handed in keeps its colour, so the new one must be put on a copy.
    expect(fill.FillBrush).toMatchObject({ Color: '#00ff00' })
  })

  test('a reset takes them off, and the opacity', () => {
    const document = documentOf('a')
    document.SelectAll()
    document.SetOpacity(0.5)
    document.ModifyShadow(shadow())
    // Without an argument the source is the document's default formatting, whose effects are
    // emptied and whose opacity is set to 1 before it is copied to the runs.
    document.Reset()
    expect(runAt(document, 0)).toMatchObject({ Opacity: 1 })
    expect(typesOf(document)).toEqual([])
  })
})

test('a link needs a selection', () => {
  const document = documentOf('a')
  document.ChangeHyperlink('https://a.test')
  // Without the check for a selection, the link would go to what is typed next, as the font size
  // does in the first test.
  expect(document.PropertyManager.CurrentRunProperty.Hyperlink).toBeFalsy()
  document.SelectAll()
  document.ChangeHyperlink('https://a.test')
  expect(runAt(document, 0).Hyperlink).toBe('https://a.test')
})

test('an underline without a brush goes, with its dashes', () => {
  const document = documentOf('a')
  const range = { startOffset: 0, length: 1 }
  document.SetUnderlineStyle({ brush: '#ff0000', dashStyle: { offset: 0, dashes: [4, 2] } }, range)
  // Names no dashes, which keeps the old ones as long as there is a brush. Without one, as in the
  // last call, they go too.
  document.SetUnderlineStyle({ brush: '#00ff00' }, range)
  expect(runAt(document, 0)).toMatchObject({ UnderlineBrush: '#00ff00', UnderlineDashStyle: { dashes: [4, 2] } })
  document.SetUnderlineStyle({}, range)
  expect(runAt(document, 0)).toMatchObject({ Underline: 'None', UnderlineDashStyle: undefined })
})
