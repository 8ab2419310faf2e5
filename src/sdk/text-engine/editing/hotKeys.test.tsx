/*
 * Feeds key presses to HotKeyHandler over a real document and layout, with no browser needed, and
 * compares the text before and after. A case is written as text with marks: edit turns the "|"
 * into a caret, press sends a made-up key event and hands back the handler's result, and read puts
 * the caret or the selection back into the text as marks. The operating system flag is shared by
 * all editors, so it is reset after each test.
 */
import { afterEach, describe, expect, test } from 'vitest'
import { RenderManager } from '../layout/RenderManager'
import { tenPixels } from '../testing/documentFixture'
import { CharsManager } from '../text/CharsManager'
import { CaretOffset } from '../text/offsets'
import { PropertyManager } from '../text/PropertyManager'
import { engineOs } from '../values/engineOs'
import type { ArrangingType } from '../values/enums'
import { ParagraphProperty } from '../values/ParagraphProperty'
import { DocumentManager } from './DocumentManager'
import { HotKeyHandler } from './HotKeyHandler'
import { UpdateCaretOffsetIsAtParagraphStart } from './UpdateCaretOffsetIsAtParagraphStart'

afterEach(() => (engineOs.isMac = false))

/** Every char is 10 px wide, and "|" is the caret. Lines have room for 6 chars. */
function edit(text: string, arrangingType: ArrangingType = 'Horizontal') {
  const chars = new CharsManager()
  const document = new DocumentManager(chars, new PropertyManager(new ParagraphProperty(), chars))
  const renderManager = new RenderManager(document, tenPixels)
  // Both sides get the same length, so six chars of 10 px fit whether lines run across or down; a
  // seventh would need 70.
  document.EditorWidth = document.EditorHeight = 65
  document.ArrangingType = arrangingType
  document.IsEditable = true
  document.EditChar(text.replace('|', ''))
  const caret = new CaretOffset()
  // The document keeps a newline as two chars, so places are counted in text with "\r\n": in
  // "a\n|b" the mark is at 3 and the caret offset is 2. Spreading the string counts an emoji as
  // one char, which indexOf on the string itself would count as two.
  caret.Offset = [...text.replaceAll('\n', '\r\n')].indexOf('|') - 1
  document.MoveCaret(UpdateCaretOffsetIsAtParagraphStart(document, caret))

  const handler = new HotKeyHandler({
    DocumentManager: document,
    RenderManager: renderManager,
    IsInputMethodMode: false,
  })
  const press = (keys: string) => {
    const names = keys.split('+')
    // The last name is the key and those before it are held down, as in "Control+Shift+ArrowLeft".
    const key = names.pop()!
    const event = {
      key,
      code: key.length === 1 ? `Key${key.toUpperCase()}` : key,
      shiftKey: names.includes('Shift'),
      ctrlKey: names.includes('Control'),
      altKey: names.includes('Alt'),
      metaKey: names.includes('Meta'),
      preventDefault() {},
      stopPropagation() {},
    }
    // The result is what the handler would give the page: false for a key that it used up, true
    // for one that goes on.
    return handler.KeyDownCallBack(event as KeyboardEvent)
  }
  /** With the caret, or the selection in brackets. */
  const read = () => {
    const { Selection, CaretInfo } = document
    const all = chars.Chars.asArray().map((char) => char.TextCharObject)
    // A caret offset names the char before the caret, hence the + 1 wherever a mark is put in.
    const insert = (place: number, mark: string) => all.splice(place, 0, mark)
    if (Selection.IsEmpty) {
      insert(CaretInfo.CurrentCaretOffset.Offset + 1, '|')
    } else {
      // The closing bracket goes in first. The opening one would push all later places up by one:
      // with offsets -1 and 1 in "abcd", "]" goes to 2 and then "[" to 0, which gives "[ab]cd".
      insert(Selection.BehindOffset.Offset + 1, ']')
      insert(Selection.FrontOffset.Offset + 1, '[')
    }
    return all.join('').replaceAll('\r\n', '\n')
  }
  return { document, press, read }
}

type Case = [before: string, keys: string, after: string]

const check = (cases: Case[], arrangingType?: ArrangingType) => {
  for (const [before, keys, after] of cases) {
    // JSON.stringify keeps newlines readable in the name of the test.
    test(`${JSON.stringify(before)} ${keys} ${JSON.stringify(after)}`, () => {
      const { press, read } = edit(before, arrangingType)
      // Keys with spaces between them are pressed one after the other in the same document.
      for (const key of keys.split(' ')) press(key)
      expect(read()).toBe(after)
    })
  }
}

describe('the caret moves', () => {
  check([
    ['|ab', 'ArrowLeft', '|ab'],
    ['ab|', 'ArrowRight', 'ab|'],
    ['a\n|b', 'ArrowLeft', 'a|\nb'],
    ['a|\nb', 'ArrowRight', 'a\n|b'],
    ['a\n\n|b', 'ArrowLeft ArrowLeft', 'a|\n\nb'],
    ['a😀|b', 'ArrowLeft', 'a|😀b'],
    ['abc|\nd\nefg', 'ArrowDown ArrowDown', 'abc\nd\ne|fg'],
    ['ab|c', 'ArrowUp', 'ab|c'],
    ['hello world|', 'Control+ArrowLeft', 'hello |world'],
    ['hello world|', 'Control+ArrowLeft Control+ArrowLeft', 'hello| world'],
    ['|hello world', 'Control+ArrowRight Control+ArrowRight', 'hello |world'],
    ['😀 你好世界|，a', 'Alt+ArrowLeft', '😀 |你好世界，a'],
    ['ab\n|cd', 'Control+ArrowLeft', 'ab|\ncd'],
    ['hello wo|rld', 'Home', 'hello |world'],
    ['he|llo world', 'End', 'hello |world'],
    ['a\nb|c\nd', 'Control+Home', '|a\nbc\nd'],
    ['a\nb|c\nd', 'Control+End', 'a\nbc\nd|'],
  ])
})

// "hello " fills the first line, so offset 5 is both its end and the start of the second line, and
// IsAtLineStart tells the two apart. Arrows from either side arrive at the start of the second
// line; End from offset 4 stays on the first line.
test('a wrapped line ends where the next one starts', () => {
  const { document, press } = edit('hello| world')
  const places = ['ArrowRight', 'ArrowRight', 'ArrowLeft', 'ArrowLeft', 'End'].map((key) => {
    press(key)
    const { Offset, IsAtLineStart } = document.CaretInfo.CurrentCaretOffset
    return [Offset, IsAtLineStart]
  })
  expect(places).toEqual([
    [5, true],
    [6, false],
    [5, true],
    [4, false],
    [5, false],
  ])
})

describe('the selection grows', () => {
  check([
    ['ab|cd', 'Shift+ArrowLeft Shift+ArrowLeft', '[ab]cd'],
    ['a|bcd', 'Shift+ArrowRight Shift+ArrowRight ArrowLeft', 'a|bcd'],
    ['a|bcd', 'Shift+ArrowRight Shift+ArrowRight ArrowRight', 'abc|d'],
    ['a|b\ncd', 'Shift+ArrowUp', '[a]b\ncd'],
    ['a\nb|c', 'Shift+Home', 'a\n[b]c'],
    ['a|b\nc', 'Shift+End', 'a[b]\nc'],
    ['a\nb|c', 'Control+Shift+Home', '[a\nb]c'],
    ['a|b\ncd', 'Shift+ArrowDown', 'a[b\nc]d'],
    ['hello |world', 'Control+Shift+ArrowRight', 'hello [world]'],
    ['hello wor|ld', 'Control+Shift+ArrowLeft Control+Shift+ArrowRight', 'hello wor[ld]'],
    ['a|b', 'Control+a', '[ab]'],
    ['|', 'Control+a', '|'],
  ])
})

describe('delete keys take', () => {
  check([
    ['ab|c', 'Backspace', 'a|c'],
    ['ab|c', 'Shift+Backspace', 'a|c'],
    ['ab|c', 'Delete', 'ab|'],
    ['a|\nb', 'Delete', 'a|b'],
    ['a\n|b', 'Backspace', 'a|b'],
    ['foo bar|', 'Control+Backspace Control+Backspace', 'foo|'],
    ['|foo bar', 'Alt+Delete', '| bar'],
    ['hello wo|rld', 'Meta+Backspace', 'hello |rld'],
    ['ab|cd', 'Shift+ArrowRight Control+Backspace', 'ab|d'],
  ])

  // At the start of a list paragraph the first Backspace takes just the marker, and the next one
  // joins the paragraphs.
  test('the marker of a list paragraph before its newline', () => {
    const { document, press, read } = edit('a\n|b')
    document.SetMarker('Circle')
    press('Backspace')
    expect([read(), document.PropertyManager.GetParagraphProperty(1).HasMarker]).toEqual(['a\n|b', false])
    press('Backspace')
    expect(read()).toBe('a|b')
  })
})

// ArrowDown goes along a column. The next column is to the left in Vertical and to the right in
// Mongolian, so the arrow that changes the line differs.
describe('in columns, arrows follow the text', () => {
  for (const [arrangingType, next] of [
    ['Vertical', 'ArrowLeft'],
    ['Mongolian', 'ArrowRight'],
  ] as const) {
    check(
      [
        ['a|b\ncd', 'ArrowDown', 'ab|\ncd'],
        ['a|b\ncd', next, 'ab\nc|d'],
        ['a|b\ncd', `Shift+${next}`, 'a[b\nc]d'],
        ['a|b\ncd', 'Shift+ArrowDown', 'a[b]\ncd'],
        ['hello |a', 'Control+Home', 'hello |a'],
      ],
      arrangingType,
    )
  }
})

// Control+a is passed on here, Alt takes a word and Meta+a selects everything.
test('a Mac has keys of its own', () => {
  engineOs.isMac = true
  const { press, read } = edit('foo bar|')
  expect(press('Control+a')).toBe(true)
  press('Alt+Backspace')
  expect(read()).toBe('foo |')
  press('Meta+a')
  expect(read()).toBe('[foo ]')
})

test('keys that stand for nothing here, and an undo without steps, go on to the page', () => {
  const { document, press } = edit('a|')
  // Typing the text in edit may have left a step to undo; clearing makes sure that Control+z finds
  // none.
  document.UndoRedo.ClearAll()
  expect(['x', 'Enter', 'Control+c', 'Control+z', 'Control+Shift+b'].map(press)).toEqual(Array(5).fill(true))
  // Redo differs from undo: it is used up even when there is nothing to redo.
  expect(press('Control+y')).toBe(false)
})

// The key must still not reach the page, so false is expected although the caret stays.
test('without the caret feature an arrow is used up and moves nothing', () => {
  const { document, press, read } = edit('ab|')
  document.CurrentFeature.Exclude('Caret')
  expect(press('ArrowLeft')).toBe(false)
  expect(read()).toBe('ab|')
})
