import { beforeEach, describe, expect, test } from 'vitest'
import { DocumentManager } from '../editing/DocumentManager'
import type { TextEditor } from '../editing/TextEditor'
import { GetMarkerProperty } from '../layout/markerStyles'
import { CharsManager } from '../text/CharsManager'
import { ExtensionChar } from '../text/chars'
import { PropertyManager } from '../text/PropertyManager'
import { LinearGradientBrush } from '../values/brushes'
import { List } from '../values/collections'
import { ParagraphProperty } from '../values/ParagraphProperty'
import { ShadowEffectSaveInfo } from '../values/textEffects'
import { ParagraphSaveInfo, RichTextSaveInfo, RunSaveInfo } from './saveRecords'
import { SaveInfoConverter } from './SaveInfoConverter'
import { StorageManager } from './StorageManager'

/**
 * Saving writes an empty link and a null underline brush for a run without them, so the expected
 * records need these instead of the class defaults. `change` comes last and wins.
 */
const run = (text: string, change: Partial<RunSaveInfo> = {}) =>
  Object.assign(new RunSaveInfo(), { text, hyperlink: '', underlineBrush: null }, change)

const paragraph = (textRuns: RunSaveInfo[], change: Partial<ParagraphSaveInfo> = {}) =>
  Object.assign(new ParagraphSaveInfo(), { textRuns, defaultRunProperty: run('') }, change)

const richText = (...textLines: ParagraphSaveInfo[]) =>
  Object.assign(new RichTextSaveInfo(), {
    textLines,
    text: textLines.flatMap((line) => line.textRuns.map(({ text }) => text)).join(''),
  })

/**
 * Leaves what storing as JSON leaves: no classes and no undefined keys.
 */
const plain = (value: unknown) => JSON.parse(JSON.stringify(value))

describe('an editor', () => {
  let editor: TextEditor
  let storage: StorageManager
  let redraws: number

  /** The model alone, without layout. */
  beforeEach(() => {
    const chars = new CharsManager()
    const documentManager = new DocumentManager(chars, new PropertyManager(new ParagraphProperty(), chars))
    redraws = 0
    const settings = ['ArrangingType', 'SizeToContent', 'TextVerticalAlignment'] as const
    // The three settings get setters that write through to the model, which is where saving reads
    // them. The empty paragraph list stands for an editor that was never laid out.
    editor = Object.defineProperties(
      {
        DocumentManager: documentManager,
        RenderManager: { Paragraphs: new List(), IsRedrawEnabled: true },
        ForceRedraw: () => redraws++,
      },
      Object.fromEntries(settings.map((name) => [name, { set: (value: never) => (documentManager[name] = value) }])),
    ) as unknown as TextEditor
    storage = new StorageManager(editor)
  })

  test('gives back the text that it was given', () => {
    // Neighbouring runs differ in format or are embedded, because saving would merge equal ones
    // and the comparison would fail. The hanging indent of 36 has to come back with its sign still
    // in `indentType`.
    const record = richText(
      paragraph([run('He', { fontWeight: 'Bold' }), run('llo 😀\r\n')], {
        textAlignment: 'Center',
        indentType: 'Hanging',
        indent: 36,
      }),
      paragraph([
        run('link', { hyperlink: 'https://a.test', underlineDashStyle: { offset: 0, dashes: [4, 2] } }),
        run('art', {
          foreground: new LinearGradientBrush({ GradientStops: [{ Color: '#F00', Offset: 0 }], EndPoint: { X: 1 } }),
          textEffects: [new ShadowEffectSaveInfo({ blur: 8, brush: '#000000', opacity: 0.4 })],
        }),
        run('x', { extensions: [{ rawData: { formula: 'x^2' } }] }),
      ]),
    )
    // Not the default, so a setting that got lost on the way would show.
    record.arrangingType = 'Vertical'
    storage.SetRichText(plain(record))
    expect(plain(storage.GetRichText())).toEqual(plain(record))
    expect(redraws).toBe(1)
  })

  test('writes a list marker as a preset, and leaves its number to the layout', () => {
    const { PropertyManager } = editor.DocumentManager
    const property = new ParagraphProperty()
    property.MarkerProperty = GetMarkerProperty(property.DefaultRunProperty, 'Decimal')
    property.Indent = -54
    // A paragraph holds the index of its property, not the property itself.
    PropertyManager.ParagraphProperties.set(0, PropertyManager.GetParagraphPropertyIndex(property))
    // The indent of -54 is split into "Hanging" and 54, and the char is empty because the marker
    // is numbered.
    expect(storage.GetRichText().textLines[0]).toMatchObject({
      textMarker: 'Decimal',
      textMarkerStyle: { char: '', autoNumber: { autoNumberType: 'ArabicPeriod', startAt: 1 }, fontSize: 40 },
      indentType: 'Hanging',
      indent: 54,
    })
  })

  test('keeps its text and settings when a record cannot be read', () => {
    storage.SetRichText(richText(paragraph([run('old')])))
    const settings = storage.GetRichText()
    // A line that would fit the new text, to show that it is not kept once loading fails.
    const lines = [{ length: 3, startOffset: 0 }]

    // The unknown effect makes the conversion throw, so "Vertical" never reaches the editor.
    const broken = richText(paragraph([run('new', { textEffects: [{ type: 'Glow' } as never] })], { lines }))
    broken.arrangingType = 'Vertical'
    expect(() => storage.SetRichText(broken)).toThrow('type is not exit')

    expect(storage.GetRichText()).toEqual(settings)
    expect(editor.DocumentManager.PropertyManager.ParagraphLineInfoRenderingData.count()).toBe(0)
    expect(editor.RenderManager.IsRedrawEnabled).toBe(true)
  })

  test('loads what nobody may type', () => {
    // The pattern takes only a to z and the limit is one char; the three other signs load all the
    // same.
    editor.DocumentManager.AcceptingTypeRegexString = /[a-z]/g
    editor.DocumentManager.MaxLength = 1
    storage.SetRichText(richText(paragraph([run('①→ˈ')])))
    expect(storage.GetRichText().text).toBe('①→ˈ')
  })

  test('does not save a text that the layout has not caught up with', () => {
    storage.SetRichText(richText(paragraph([run('a\r\n')]), paragraph([run('b')])))
    // One rendered paragraph for two in the text. With none, the check would be skipped and saving
    // would succeed.
    editor.RenderManager.Paragraphs.push({ ParagraphLineInfoRenderedData: new List() } as never)
    expect(() => storage.GetRichText()).toThrow('TextEditor.ForceRedraw')
  })
})

describe('reading a paragraph', () => {
  const read = (...runs: RunSaveInfo[]) => {
    const [runProperties, chars] = SaveInfoConverter.ParseRichText(paragraph(runs))
    // The two lists belong together by position: one format for each char.
    expect(runProperties.Count).toBe(chars.Count)
    return chars.toArray()
  }
  const texts = (...runs: RunSaveInfo[]) => read(...runs).map((char) => char.ToText())

  test('a newline in two runs is one, and an empty run leaves nothing', () => {
    expect(texts(run('ab'), run('\r'), run('\n'), run(''))).toEqual(['a', 'b', '\r', '\n'])
    // Here the `\r` ends a longer run and counts as a whole newline, so the `\n` after it makes a
    // second one.
    expect(texts(run('a\r'), run('\n'))).toEqual(['a', '\r', '\n', '\r', '\n'])
  })

  test('an embedded element keeps what its record leaves out, and is never an active page element', () => {
    // One run with two extensions gives two chars.
    const [bare, script] = read(
      run('x', {
        extensions: [{ rawData: 1 }, { type: 'script', size: { Width: 20, Height: Number.NaN }, className: 'formula' }],
      }),
    ) as ExtensionChar[]
    expect(bare).toMatchObject({ Type: 'div', Text: '\uFFFD', RawText: 'x', RawData: 1 })
    // "script" turns into "div", and a missing width or a height that is not a number turns into
    // 0, while the valid width of 20 stays.
    expect([bare.Size.Width, script.Type, script.Size.Width, script.Size.Height]).toEqual([0, 'div', 20, 0])
  })

  test('a preset without its record gives its marker', () => {
    const { MarkerProperty } = SaveInfoConverter.ToParagraphSaveInfoToProperty(paragraph([], { textMarker: 'Box' }))
    // The model writes the font name without a space, the saved record with one.
    expect([MarkerProperty?.MarkerChar?.ToText(), MarkerProperty?.FontFamily]).toEqual(['u', 'Wingdings3'])
    expect(
      SaveInfoConverter.ToMarkerSaveInfo(MarkerProperty, new ParagraphProperty().DefaultRunProperty)?.fontFamily,
    ).toBe('Wingdings 3')
    expect(SaveInfoConverter.ToMarkerStyle(MarkerProperty)).toBe('Box')
  })
})
