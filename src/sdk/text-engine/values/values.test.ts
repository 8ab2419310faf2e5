import { describe, expect, test } from 'vitest'
import { TextChar } from '../text/chars'
import { CaretOffset, Selection } from '../text/offsets'
import { ColorBrush, ImageBrush, LinearGradientBrush } from './brushes'
import { Dictionary, List } from './collections'
import { ahexColorFormat, ahexFormat, isSameColour } from './colours'
import { BaseEventEmitter } from './events'
import { Point, Rect, Size } from './geometry'
import { AutoNumberProperty, MarkerProperty } from './MarkerProperty'
import { CalculateIndent, PreHandleNewLineByString } from './paragraphHelpers'
import { ParagraphProperty } from './ParagraphProperty'
import { RunProperty } from './RunProperty'
import { EffectArgsCollection, FillEffectArgs, FrameEffectArgs, SaveInfoManager, ShadowEffectArgs } from './textEffects'
import { UndoRedoProvider } from './UndoRedoProvider'

describe('collections', () => {
  const letters = () => new List([...'abcde'])

  for (const [what, change, left] of [
    ['a range past the end is cut', (list: List<string>) => list.RemoveRange(3, 10), 'abc'],
    ['a negative start counts back from the end', (list: List<string>) => list.RemoveRange(-2, 1), 'abce'],
    ['a range goes in at the end', (list: List<string>) => list.InsertRange(5, ['x', 'y']), 'abcdexy'],
    ['a list goes into itself', (list: List<string>) => list.pushRange(list), 'abcdeabcde'],
    ['every equal element is removed', (list: List<string>) => (list.push('a'), list.remove('a')), 'bcde'],
  ] as const) {
    test(what, () => {
      const list = letters()
      const array = list.asArray()
      change(list)
      expect(list.toArray().join('')).toBe(left)
      expect(list.asArray()).toBe(array)
    })
  }

  test('a place outside the list fails or gives null, and changes nothing', () => {
    const list = letters()
    expect([list.get(5), list.GetRange(5, 1).Count, list.firstOrDefault((letter) => letter === 'z')]).toEqual([
      null,
      0,
      null,
    ])
    expect(() => list.InsertRange(6, ['x'])).toThrow('Out of bounds')
    expect(() => list.removeAt(5)).toThrow('Out of bounds')
    expect(() => list.first((letter) => letter === 'z')).toThrow('Sequence contains no elements')
    expect(list.Count).toBe(5)
  })

  test('queries chain', () => {
    const words = new List(['pear', 'fig', 'plum', 'kiwi', 'fig'])
    const byLength = words
      .distinct()
      .orderBy((word) => word.length)
      .thenByDescending((word) => word)
    expect(byLength.toArray()).toEqual(['fig', 'plum', 'pear', 'kiwi'])
    expect(words.skip(1).take(2).toArray()).toEqual(['fig', 'plum'])
    expect(
      words
        .groupBy((word) => word[0])
        .select(({ key, value }) => `${key}${value.Count}`)
        .toArray(),
    ).toEqual(['p2', 'f2', 'k1'])
    expect(words.max((word) => word.length)).toBe(4)
  })

  test('a dictionary lists whole numbers first and finds values by their Equals', () => {
    const numbers = new Dictionary([10, 2, 7].map((key) => ({ key, value: new Point(key, 0) })))
    const texts = new Dictionary(['b', 'a', '10'].map((key) => ({ key, value: 0 })))
    expect(numbers.getKeys().toArray()).toEqual([2, 7, 10])
    expect(texts.getKeys().toArray()).toEqual(['10', 'b', 'a'])
    expect(numbers.containsValue(new Point(7, 0))).toBe(true)
    expect(() => numbers.set(7, new Point())).toThrow('Key already exists: 7')
    expect(() => numbers.get(3)).toThrow("Key doesn't exist: 3")
  })
})

test('an event reaches the handlers that it began with, and an error ends it', () => {
  const emitter = new BaseEventEmitter()
  const heard: string[] = []
  const once = () => {
    heard.push('once')
    emitter.remove('moved', once)
    emitter.on('moved', () => heard.push('late'))
  }
  emitter.on('moved', once)
  emitter.on('moved', () => heard.push('always'))
  emitter.emit('moved')
  expect(heard).toEqual(['once', 'always'])
  emitter.emit('moved')
  expect(heard).toEqual(['once', 'always', 'always', 'late'])

  emitter.on('broken', () => {
    throw new Error('no')
  })
  emitter.on('broken', () => heard.push('unheard'))
  expect(() => emitter.emit('broken')).toThrow('no')
  expect(heard).not.toContain('unheard')
})

test('an undo step that fails empties the history and passes its error on', () => {
  const history = new UndoRedoProvider()
  const done: string[] = []
  const step = (name: string) => ({ Undo: () => done.push(`-${name}`), Redo: () => done.push(`+${name}`) })
  history.Insert(step('a'))
  history.Insert({ ...step('b'), Undo: () => (history.Insert(step('nested')), done.push('-b')) })
  history.Undo(5)
  history.Redo()
  expect(done).toEqual(['-b', '-a', '+a'])
  expect([history.CanUndo, history.CanRedo]).toEqual([true, true])

  history.Insert({
    Redo() {},
    Undo() {
      throw new Error('broken')
    },
  })
  expect(() => history.Undo()).toThrow('broken')
  expect([history.CanUndo, history.CanRedo]).toEqual([false, false])
})

test('a union covers both rects', () => {
  const union = (first: Rect, second: Rect) => {
    first.Union(second)
    return [first.X, first.Y, first.Width, first.Height]
  }
  expect(union(Rect.of(0, 0, 10, 10), Rect.of(5, 20, 10, 10))).toEqual([0, 0, 15, 30])
  expect(union(Rect.of(3, 3, 0, 50), Rect.of(5, 20, 10, 10))).toEqual([5, 20, 10, 10])
  expect(union(Rect.of(5, 20, 10, 10), Rect.of(3, 3, 0, 50))).toEqual([5, 20, 10, 10])
  expect(union(Rect.of(5, 0, Infinity, 10), Rect.of(1, 0, 10, 10))).toEqual([1, 0, Infinity, 10])
  const size = new Size(5, 5)
  size.Width = -3
  expect(size.Width).toBe(0)
})

test('a selection covers the chars between its carets, whichever way it was drawn', () => {
  const caret = (offset: number) => Object.assign(new CaretOffset(), { Offset: offset })
  const backwards = new Selection(caret(7), caret(3)).ToSegment()
  const all = new Selection(CaretOffset.Default, caret(9)).ToSegment()
  expect([backwards.StartOffset, backwards.Length, all.StartOffset, all.Length]).toEqual([4, 4, 0, 10])
})

describe('colours', () => {
  for (const [colour, css] of [
    ['#FF000080', 'rgba(255, 0, 0, 0.50)'],
    ['#F00', 'rgb(255, 0, 0)'],
    ['#F008', 'rgba(255, 0, 0, 0.53)'],
    ['#00000000', 'rgba(0, 0, 0, 0)'],
    ['#000000FF', 'rgba(0, 0, 0, 1)'],
    ['red', 'red'],
  ]) {
    test(`${colour} in CSS`, () => expect(ahexFormat(colour)).toBe(css))
  }

  for (const [first, second, isSame] of [
    ['#000000', 'rgb(0, 0, 0)', true],
    ['#000000FF', '#000', true],
    ['rgba(255, 0, 0, 0.5)', '#FF000080', true],
    ['#FF000000', 'rgb(0, 0, 0)', false],
    ['Black', 'black', false],
    ['', undefined, true],
    ['', 'black', false],
  ] as const) {
    test(`${first} and ${second}`, () => expect(isSameColour(first, second)).toBe(isSame))
  }

  test('the alpha of a stored colour moves to the end', () => {
    expect([ahexColorFormat('#80FF0000'), ahexColorFormat('#FF0000')]).toEqual(['#FF000080', '#FF0000'])
  })
})

describe('formatting that counts as the same', () => {
  const run = (change: Partial<RunProperty> = {}) => Object.assign(new RunProperty(), change)
  const dashes = (...values: number[]) => ({ UnderlineDashStyle: { offset: 0, dashes: values } })
  const stops = (...colours: string[]) =>
    new LinearGradientBrush({ GradientStops: colours.map((Color, Offset) => ({ Color, Offset })) })

  for (const [what, first, second, isSame] of [
    ['no link and an empty link', run(), run({ Hyperlink: '' }), true],
    ['no underline colour and an empty one', run(), run({ UnderlineBrush: '' }), false],
    [
      'one colour in two forms',
      run({ Foreground: new ColorBrush('#FF0000') }),
      run({ Foreground: new ColorBrush('rgb(255,0,0)') }),
      true,
    ],
    ['a colour and a picture', run(), run({ Foreground: new ImageBrush('a.png') }), false],
    [
      'gradients of different length',
      run({ Foreground: stops('red', 'blue') }),
      run({ Foreground: stops('red') }),
      false,
    ],
    ['equal dashes', run(dashes(4, 2)), run(dashes(4, 2)), true],
    ['dashes and none', run(dashes(4, 2)), run(), false],
  ] as const) {
    test(what, () => expect([first.Equals(second), second.Equals(first)]).toEqual([isSame, isSame]))
  }

  test('effects compare in their order, at most one of each type', () => {
    const effects = (...all: (ShadowEffectArgs | FillEffectArgs)[]) => {
      const collection = new EffectArgsCollection()
      for (const effect of all) collection.Add(effect)
      return collection
    }
    const both = effects(new ShadowEffectArgs(), new FillEffectArgs())
    expect(both.Equals(both.Clone())).toBe(true)
    expect(both.Equals(effects(new FillEffectArgs(), new ShadowEffectArgs()))).toBe(false)
    expect(() => both.Add(new ShadowEffectArgs())).toThrow('same effect is exist')
  })

  test('a marker without a number does not ask for one', () => {
    const bullet = new MarkerProperty()
    bullet.MarkerChar = new TextChar('l')
    const numbered = bullet.Clone()
    numbered.AutoNumber = new AutoNumberProperty()
    expect([bullet.Equals(numbered), numbered.Equals(bullet)]).toEqual([true, false])
  })
})

test('values stay within their bounds', () => {
  const run = Object.assign(new RunProperty(), { FontSize: 0, Opacity: 1.5 })
  const paragraph = Object.assign(new ParagraphProperty(), { IndentLevel: 9 })
  expect([run.FontSize, run.Opacity, paragraph.IndentLevel]).toEqual([1, 1, 8])
  expect(() => (run.FontVariants = 'Small' as never)).toThrow()
})

test('a saved effect is recognised by its keys', () => {
  const frame = Object.assign(new FrameEffectArgs(), { FrameThinkness: 2, FrameBrush: '#F00' })
  const stored = JSON.parse(JSON.stringify(frame.ToSaveInfo()))
  const read = (record: object) => {
    const Effect = new SaveInfoManager().getValue(Object.keys(record).join())
    return new Effect(record as never).ToEffectArgs()
  }
  expect(read(stored)).toEqual(frame)
  expect(() => read({ type: 'Frame', ...stored })).toThrow('type,frameThinkness,frameOpacity,frameBrush is not exit')
})

test('the first line leaves room for its marker', () => {
  const indent = (change: Partial<ParagraphProperty>, hasMarker: boolean) => {
    const property = Object.assign(new ParagraphProperty(), change)
    if (hasMarker) property.MarkerProperty!.AutoNumber = new AutoNumberProperty()
    return Object.values(CalculateIndent(property, 30))
  }
  expect(indent({ Indent: -20, MarginLeft: 10 }, true)).toEqual([30, 0])
  expect(indent({ Indent: -20, MarginLeft: 10 }, false)).toEqual([0, 0])
  expect(indent({ Indent: 20, MarginLeft: 10 }, true)).toEqual([40, 10])
  expect(indent({ Indent: 20, MarginLeft: 10 }, false)).toEqual([30, 0])
})

test('every newline becomes a pair', () => {
  expect(PreHandleNewLineByString('x\n\ny\r\r\n')).toBe('x\r\n\r\ny\r\n\r\n')
})
