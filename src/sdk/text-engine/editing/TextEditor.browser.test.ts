import { afterEach, describe, expect, test } from 'vitest'
import { ParagraphSaveInfo, RichTextSaveInfo, RunSaveInfo } from '../saving/saveRecords'
import symbolDot from '../../play/fonts/ORVUSymbol.woff2'
import symbolFont from '../../play/fonts/ORVUWingdings.woff2'
import type { MarkerStyle, SizeToContent } from '../values/enums'
import type { ValueChangeEventArgs } from '../values/events'
import { Point } from '../values/geometry'
import { ShadowEffectSaveInfo } from '../values/textEffects'
import { TextEditor } from './TextEditor'

const editors: TextEditor[] = []

afterEach(() => {
  for (const editor of editors.splice(0)) editor.removeEvent()
  document.body.replaceChildren()
})

function createEditor(record?: RichTextSaveInfo) {
  const host = document.createElement('div')
  document.body.append(host)
  const editor = new TextEditor(host, false)
  editors.push(editor)
  if (record) editor.SetRichText(record)
  return { editor, host, all: (selector: string) => [...host.querySelectorAll<HTMLElement>(selector)] }
}

/** Arial 40 px; the box follows the text. */
function recordOf(paragraphs: string[], run: Partial<RunSaveInfo> = {}, settings: Partial<RichTextSaveInfo> = {}) {
  const record = new RichTextSaveInfo()
  record.sizeToContent = 'WidthAndHeight'
  record.textLines = paragraphs.map((text, index) => {
    const textRun = Object.assign(new RunSaveInfo(), { fontFamily: 'Arial', fontSize: 40, ...run })
    textRun.text = index < paragraphs.length - 1 ? `${text}\n` : text
    const defaultRunProperty = Object.assign(new RunSaveInfo(), { fontFamily: 'Arial', fontSize: 40 })
    return Object.assign(new ParagraphSaveInfo(), { defaultRunProperty, textRuns: textRun.text ? [textRun] : [] })
  })
  record.text = paragraphs.join('\r\n')
  return Object.assign(record, settings)
}

function hear(editor: TextEditor, ...events: string[]) {
  const heard: string[] = []
  for (const event of events) editor.on(event, () => heard.push(event))
  return heard
}

describe('a stored text', () => {
  test('is drawn, fills its box and comes back', () => {
    const { editor, all } = createEditor(recordOf(['Hello', 'World']))
    expect(all('.text-layer .line-container').map((line) => line.textContent)).toEqual(['Hello', 'World'])
    expect(editor.Height).toBe(92)
    expect(all('.text-editor')[0].getBoundingClientRect().height).toBe(92)
    const saved = editor.GetRichText()
    expect(saved.text).toBe('Hello\r\nWorld')
    expect(saved.textLines.map(({ textRuns, lines }) => [textRuns.map((run) => run.text), lines])).toEqual([
      [['Hello\r\n'], [{ length: 5, startOffset: 0 }]],
      [['World'], [{ length: 5, startOffset: 0 }]],
    ])
  })

  test('stays as its owner has it', () => {
    const record = recordOf(['a', 'b'])
    const copy = structuredClone(record)
    createEditor(record)
    expect(structuredClone(record)).toEqual(copy)
  })

  test('leaves caret and selection alone when only its formatting is new', () => {
    const { editor } = createEditor(recordOf(['abc']))
    editor.IsEditable = true
    editor.DocumentManager.SelectAll()
    editor.SetRichText(recordOf(['abc'], { fontSize: 20 }))
    expect(editor.Selection.Length).toBe(3)
    editor.SetRichText(recordOf(['abcd']), false)
    expect(editor.Selection.IsEmpty).toBe(true)
    expect(editor.CaretInfo.CurrentCaretOffset.Offset).toBe(3)
  })

  test('tells the formatting at a caret that stays behind its last paragraph', () => {
    const record = recordOf(['title', 'words'])
    record.textLines[0].textAlignment = 'Center'
    const { editor } = createEditor(record)
    editor.IsEditable = true
    editor.SetCaretOffsetToDocumentEnd()
    editor.SetRichText(record)
    expect(editor.GetFeedbackProperty().TextHorizontalAlignment).toBe('Left')
  })
})

for (const fontStyle of ['Normal', 'Italic'] as const)
  for (const fontFamily of ['Arial', 'Times New Roman', 'DejaVu Serif'])
    test(`glyphs stand where the layout put them: ${fontFamily}, ${fontStyle}`, () => {
      const { editor, all } = createEditor(recordOf(['AVATAR\toffice 你好，“To” 1.5'], { fontFamily, fontStyle }))
      // So that neither the page's letter spacing nor its kerning reaches the text.
      all('.text-editor')[0].style.cssText += 'letter-spacing: 3px; font-kerning: normal'
      const origin = all('.line-container')[0].getBoundingClientRect()
      const glyphs = document.createTreeWalker(all('.text-container')[0], NodeFilter.SHOW_TEXT)
      const lefts: number[] = []
      for (let node = glyphs.nextNode(); node; node = glyphs.nextNode())
        for (let index = 0; index < node.textContent!.length; index++) {
          const range = document.createRange()
          range.setStart(node, index)
          range.setEnd(node, index + 1)
          lefts.push(range.getBoundingClientRect().left - origin.left)
        }
      const places = editor.GetRunBoundsBySegment(0, editor.CharCount).toArray()
      // A tab has room, but no glyph.
      const expected = places.filter((_, index) => index !== 6).map(({ X }) => expect.closeTo(X, 0.5))
      expect(lefts).toEqual(expected)
    })

for (const [what, text, combined] of [
  ['letters that join', 'مرحبا', []],
  ['a letter and its mark', 'e\u0301o', [1]],
  ['the parts of an emoji', '👨‍👩‍👧a', [1, 2, 3, 4]],
] as const)
  test(`${what} are drawn together, and measured so`, () => {
    const { editor, all } = createEditor(recordOf([text]))
    const range = document.createRange()
    range.selectNodeContents(all('.text-container')[0])
    const { left, right } = range.getBoundingClientRect()
    const places = editor.GetRunBoundsBySegment(0, editor.CharCount).toArray()
    expect(range.toString()).toBe(text)
    expect(Math.max(...places.map((place) => place.Right))).toBeCloseTo(right - left, 0)
    expect(places.flatMap(({ Width }, index) => (Width ? [] : index))).toEqual(combined)
  })

test('the caret goes to the left of letters that are read from right to left', () => {
  const { editor } = createEditor(recordOf(['مرحبا']))
  editor.IsEditable = true
  const caretAt = (x: number) => {
    editor.DocumentManager.MoveCaret(editor.RenderManager.GetCaretOffsetByPosition(new Point(x, 5)))
    return editor.CaretInfo
  }
  expect(caretAt(0)).toMatchObject({ CurrentCaretOffset: { Offset: 4 }, Bounds: { X: expect.closeTo(0) } })
  expect(caretAt(900)).toMatchObject({ CurrentCaretOffset: { Offset: -1 } })
  expect(editor.CaretInfo.Bounds.X).toBeCloseTo(editor.GetRunBoundsBySegment(0, 1).first().Right)
})

test('a font that arrives after its text is measured again, and the lines stay as they were stored', async () => {
  const face = new FontFace('Late Font', `url(${symbolFont})`)
  document.fonts.add(face)
  const record = recordOf(['llllll'], { fontFamily: 'Late Font' })
  record.textLines[0].lines = [
    { length: 2, startOffset: 0 },
    { length: 4, startOffset: 2 },
  ]
  const { editor } = createEditor(record)
  const heard = hear(editor, 'TextChanged')
  const fallbackWidth = editor.Width
  await expect.poll(() => editor.Width).not.toBe(fallbackWidth)
  document.fonts.delete(face)
  expect(editor.GetRichText().textLines[0].lines).toEqual(record.textLines[0].lines)
  expect(heard).toEqual([])
})

test('a font name that is no plain word still applies', () => {
  const { all } = createEditor(recordOf(['a'], { fontFamily: 'Bauhaus 93' }))
  expect(getComputedStyle(all('.text-container > div')[0]).fontFamily).toContain('Bauhaus 93')
})

test('text with a shadow is drawn by its effects alone', () => {
  const shadow = new ShadowEffectSaveInfo({ direction: 315, distance: 5, blur: 8, opacity: 0.4, brush: '#000000' })
  const { all } = createEditor(recordOf(['ab'], { textEffects: [shadow], underline: 'Underline' }))
  expect(all('.text-container > *')).toEqual([])
  expect(all('.effect-container > *').map((element) => [element.className, element.textContent])).toEqual([
    ['shadow', 'ab'],
    ['fill', 'ab'],
  ])
  expect(all('.shadow')[0].style.textShadow).toBe('rgba(0, 0, 0, 0.4) 3.54px 3.54px 4.8px')
  expect(all('.underline-container > svg')).toHaveLength(2)
})

describe('lists', () => {
  const markers = (all: (selector: string) => HTMLElement[]) => all('.marker-layer > *').map((it) => it.textContent)

  test('a bullet is saved as its style and its glyph', () => {
    const { editor } = createEditor(recordOf(['a']))
    editor.DocumentManager.SetMarker('Circle')
    expect(editor.CurrentParagraphProperty).toMatchObject({ MarginLeft: 48, Indent: -48 })
    expect(editor.GetRichText().textLines[0]).toMatchObject({
      textMarker: 'Circle',
      textMarkerStyle: { fontFamily: 'Wingdings', char: 'l', autoNumber: null, fontSize: 40 },
      indentType: 'Hanging',
      indent: 48,
    })
  })

  test('the usual bullets of word processors are signs, not letters', async () => {
    const context = document.createElement('canvas').getContext('2d')!
    const widthOf = async (font: string, sign: string) => {
      const face = await new FontFace('Bullets', `url(${font})`).load()
      document.fonts.add(face)
      context.font = '100px Bullets'
      const { width } = context.measureText(sign)
      document.fonts.delete(face)
      return width
    }
    // Signs are as wide as they are high.
    expect(await widthOf(symbolFont, 'lnu§Øüvq')).toBe(800)
    expect(await widthOf(symbolDot, '·')).toBe(100)
  })

  test('numbers follow the paragraphs', () => {
    const { editor, all } = createEditor(recordOf(['a', 'b', 'c']))
    editor.DocumentManager.SetMarker('Decimal')
    expect(markers(all)).toEqual(['1.', '2.', '3.'])
    editor.EditText({ startOffset: 3, length: 3 }, '')
    expect(markers(all)).toEqual(['1.', '2.'])
  })

  for (const [style, shown] of [
    ['Decimal1', '⑴'],
    ['UpperLatin', 'A.'],
    ['None', undefined],
  ] as [MarkerStyle, string][]) {
    test(`${style} shows ${shown ?? 'nothing'}`, () => {
      const { editor, all } = createEditor(recordOf(['a']))
      editor.DocumentManager.SetMarker('Circle')
      editor.DocumentManager.SetMarker(style)
      expect(markers(all)[0]).toBe(shown)
    })
  }
})

describe('the box', () => {
  // The width of the text differs from machine to machine.
  const text = -1
  for (const [sizeToContent, horizontal, vertical] of [
    ['Manual', [300, 200], [200, 300]],
    ['Width', [text, 200], [200, text]],
    ['Height', [300, 46], [46, 300]],
    ['WidthAndHeight', [text, 46], [46, text]],
  ] as [SizeToContent, number[], number[]][]) {
    test(`follows the text by "${sizeToContent}", and turns with it`, () => {
      const { editor } = createEditor()
      editor.Width = 300
      editor.Height = 200
      editor.SetRichText(recordOf(['a'], {}, { sizeToContent }))
      const width = Math.round(editor.CalcDocumentWidthWithoutWrapping())
      const sizes = (expected: number[]) => expected.map((side) => (side === text ? width : side))
      expect([editor.Width, editor.Height]).toEqual(sizes(horizontal))
      editor.DocumentManager.SetArrangingType('Vertical')
      expect([editor.Width, editor.Height]).toEqual(sizes(vertical))
    })
  }

  test('an unknown way to follow the text fails, and the next size lays out again', () => {
    const { editor } = createEditor(recordOf(['a']))
    editor.SizeToContent = 'Neither' as SizeToContent
    expect(() => editor.ForceRedraw()).toThrow('ArgumentOutOfRange')
    editor.SizeToContent = 'Manual'
    const heard = hear(editor, 'RenderCompletedEvent')
    editor.Width = 500
    expect(heard).toHaveLength(1)
  })

  test('a width tells how high the text would be', () => {
    const { editor } = createEditor(recordOf(['aaaa aaaa']))
    expect(editor.CalcDocumentHeightWithExactWidth(editor.Width * 0.6)).toBeCloseTo(2 * 45.99609375)
    expect(editor.Height).toBe(46)
  })
})

describe('events', () => {
  const all = [
    'DocumentChanging',
    'TextCharsChanged',
    'DocumentSizeChangedEvent',
    'RenderCompletedEvent',
    'TextChanged',
  ]

  test('an edit is told from its announcement to its picture', () => {
    const { editor } = createEditor(recordOf(['a']))
    editor.IsEditable = true
    const heard = hear(editor, ...all)
    editor.DocumentManager.EditChar('b')
    expect(heard).toEqual(all)
  })

  test('a composition is not announced', () => {
    const { editor } = createEditor(recordOf(['a']))
    editor.TextArea.IsInputMethodMode = true
    const heard = hear(editor, ...all)
    editor.DocumentManager.EditChar('b')
    expect(heard).toEqual(all.slice(1))
  })

  test('the old size comes with the new one', () => {
    const { editor } = createEditor(recordOf(['a']))
    let change: ValueChangeEventArgs | undefined
    editor.on('DocumentSizeChangedEvent', (args) => (change = args))
    editor.Text = 'a\nb'
    expect(change).toMatchObject({ OldValue: { Height: 46 }, Value: { Height: 92 } })
  })
})

describe('text that can only be read', () => {
  const readOnly = (run: Partial<RunSaveInfo>) => {
    const created = createEditor(recordOf(['ab'], run))
    created.editor.CurrentFeature.Exclude('EditText')
    const raised: unknown[] = []
    for (const event of ['HyperlinkRaised', 'UnderlineAreaClick']) {
      created.editor.on(event, (args) => raised.push([event, args]))
    }
    const click = (x: number) => {
      const { left, top } = created.host.getBoundingClientRect()
      const place = { clientX: left + x, clientY: top + 20, bubbles: true }
      created.all('.text-area')[0].dispatchEvent(new MouseEvent('click', place))
    }
    return { ...created, raised, click }
  }

  test('follows a clicked link, once, and marks it as visited', () => {
    const { raised, click, all } = readOnly({ hyperlink: 'https://a.test' })
    click(5)
    expect(raised).toEqual([['HyperlinkRaised', 'https://a.test']])
    expect(all('.text-container > div')[0].style.color).toBe('rgb(160, 71, 204)')
  })

  test('tells which underlined char was clicked', () => {
    const { raised, click } = readOnly({ underline: 'Underline' })
    click(30)
    expect(raised).toEqual([['UnderlineAreaClick', { startOffset: 1, length: 1 }]])
  })
})

test('an editor that is gone leaves no caret blinking', async () => {
  const { editor, all } = createEditor(recordOf(['a']))
  editor.IsEditable = true
  editor.removeEvent()
  const caret = all('.caret-layer')[0]
  const looks = new Set<string>()
  const observer = new MutationObserver(() => looks.add(caret.style.cssText))
  observer.observe(caret, { attributes: true })
  // The caret of an editor that came later has blinked by then.
  const next = createEditor(recordOf(['b']))
  next.editor.IsEditable = true
  const nextCaret = next.all('.caret-layer')[0]
  for (const look of ['visible', 'collapse']) await expect.poll(() => nextCaret.style.visibility).toBe(look)
  observer.disconnect()
  expect([...looks]).toEqual([])
})
