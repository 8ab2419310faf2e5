/*
 * Drives a `CharsManager` through its `Replace` method and checks what follows from each edit: the
 * paragraph tree, the events, the formatting tables of a `PropertyManager`, the caret and the
 * groups used for line breaking. The tests share one variable, which is assigned a new manager
 * before each of them, and the helpers read it when called. Edits within one test therefore build
 * on each other, and their order matters.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import { List } from '../values/collections'
import type { CharChangeEventArgs } from '../values/events'
import { ParagraphProperty } from '../values/ParagraphProperty'
import { CharsManager } from './CharsManager'
import { ExtensionChar, TextChar, type Char } from './chars'
import { CaretOffset } from './offsets'
import type { ParagraphNode } from './ParagraphNode'
import { PropertyManager } from './PropertyManager'
import { SimpleSegment } from './segments'
import { TextUtil } from './TextUtil'

let chars: CharsManager

/**
 * Start and length count entries of the char list, where a newline takes two: in 'ab\ncd' the
 * delimiter fills 2 and 3 and 'c' is at 4, so replacing (2, 2) with nothing joins the paragraphs.
 */
const replace = (start: number, length: number, text: string) =>
  chars.Replace(new SimpleSegment(start, length), TextUtil.GetCharsFromText(text))
/**
 * One bar stands for each delimiter char, so 'a||' is a paragraph closed by the "\r", "\n" pair.
 */
const paragraphs = () =>
  [...chars.ParagraphTree].map(
    (node) => chars.GetText(node.StartOffset, node.Length) + '|'.repeat(node.DelimiterLength),
  )

beforeEach(() => {
  chars = new CharsManager()
})

describe('changing the text', () => {
  function listen() {
    const heard: string[] = []
    // The detail is read while the event is raised. Removing the second and third paragraphs
    // therefore records the number 2 twice, as the later one has moved up by then.
    const hear = <Args>(name: string, detail: (args: Args) => unknown = () => '') =>
      chars.on(name, (args: Args) => heard.push(`${name} ${detail(args)}`.trim()))
    hear('CharsChanging')
    hear('ParagraphRemoving', (node: ParagraphNode) => node.ParagraphNumber)
    hear('ParagraphInserted', (node: ParagraphNode) => node.ParagraphNumber)
    hear('DocumentTreeBuilt', (nodes: List<ParagraphNode>) => nodes.Count)
    hear('CharsChanged')
    return heard
  }

  for (const [what, text, edit, expected, events] of [
    ['typing into an empty text', '', [0, 0, 'ab'], ['ab'], ['DocumentTreeBuilt 1']],
    ['splitting a paragraph', 'ab', [1, 0, 'x\ny'], ['ax||', 'yb'], ['ParagraphInserted 2']],
    ['joining two paragraphs', 'ab\ncd', [2, 2, ''], ['abcd'], ['ParagraphRemoving 2']],
    ['removing across paragraphs', 'a\nb\ncd', [1, 6, 'x'], ['axd'], ['ParagraphRemoving 2', 'ParagraphRemoving 2']],
    ['removing everything', 'a\nb', [0, 4, ''], [''], ['ParagraphRemoving 2', 'DocumentTreeBuilt 1']],
    ['ending with a newline', 'a', [1, 0, '\n'], ['a||', ''], ['ParagraphInserted 2']],
  ] as const) {
    test(what, () => {
      replace(0, 0, text)
      // Listening starts after the initial text is in, or its events would be recorded too.
      const heard = listen()
      replace(edit[0], edit[1], edit[2])
      expect(paragraphs()).toEqual(expected)
      expect(heard).toEqual(['CharsChanging', ...events, 'CharsChanged'])
    })
  }

  test('any series of edits keeps paragraphs, formatting and the tree in step with the text', () => {
    // Must exist before the first edit, since it follows the paragraphs through events it
    // subscribes to in its constructor.
    const properties = new PropertyManager(new ParagraphProperty(), chars)
    // A fixed seed repeats the same edits in each run, so a failing round can be reproduced. The
    // first draws, 1 and 0, insert a single '好'.
    let seed = 7
    const random = (below: number) => (seed = (seed * 48271) % 2147483647) % below
    const pieces = ['a', '好', '\n', 'one\ntwo', '\n\n\n', '']
    let text: string[] = []

    for (let round = 0; round < 200; round++) {
      const inserted = TextUtil.GetCharsFromText(pieces[random(pieces.length)].repeat(1 + random(3)))
      // Callers never cut a delimiter in half.
      const whole = (index: number) => (text[index] === '\n' && text[index - 1] === '\r' ? index - 1 : index)
      const start = whole(random(text.length + 1))
      const end = whole(Math.min(text.length, start + random(round % 3 ? 4 : 12)))
      const segment = new SimpleSegment(start, Math.max(end - start, 0))

      chars.Replace(segment, inserted)
      // The tree events of `Replace` have already updated the paragraph entries; the run entries
      // change only here, so the counts agree only after both calls.
      properties.ReplaceWithCurrentProperty(segment, inserted.Count)
      text = [
        ...text.slice(0, start),
        ...inserted.toArray().map((char) => char.ToText()),
        ...text.slice(start + segment.Length),
      ]

      const expected = text.join('').split('\r\n')
      expect(paragraphs()).toEqual(expected.map((line, index) => line + (index < expected.length - 1 ? '||' : '')))
      expect(properties.RunProperties.Count).toBe(text.length)
      expect(properties.ParagraphProperties.Count).toBe(expected.length)
      expect(blackHeight(chars.ParagraphTree.Root)).toBeGreaterThan(0)
    }
  })

  /** Fails when two paths pass different numbers of black nodes or a red node has a red child. */
  function blackHeight(node: ParagraphNode | null): number {
    if (!node) return 1
    const heights = [blackHeight(node.Left), blackHeight(node.Right)]
    // NaN differs even from itself, so it passes up to the root, where the comparison with 0
    // fails.
    if (heights[0] !== heights[1] || (node.Color && (node.Left?.Color || node.Right?.Color))) return Number.NaN
    return heights[0] + (node.Color ? 0 : 1)
  }
})

test('a paragraph is found by offset, caret and number', () => {
  replace(0, 0, 'ab\ncd')
  const tree = chars.ParagraphTree
  const caret = new CaretOffset()
  caret.Offset = 3
  const numbers = () => [
    ...[-1, 0, 3, 4, 6].map((offset) => tree.GetParagraphNodeByDocumentOffset(offset).ParagraphNumber),
    tree.GetParagraphNodeByCaretOffset(caret).ParagraphNumber,
  ]
  // Offset 3 is the "\n", which still belongs to paragraph 1, and 6, just past the last char,
  // still finds paragraph 2.
  expect(numbers()).toEqual([1, 1, 1, 2, 2, 1])
  // Offset 3 alone leaves the caret in paragraph 1; this flag puts it at the start of paragraph 2.
  caret.IsAtParagraphStart = true
  expect(numbers().at(-1)).toBe(2)
  expect(() => tree.GetParagraphNodeByDocumentOffset(7)).toThrow('文档树还没构建完成')
})

test('the caret follows an edit', () => {
  const caretAfter = (start: number, length: number, text: string) => {
    let caret = new CaretOffset()
    const follow = (args: CharChangeEventArgs) => (caret = chars.GetNewCaretOffset(args))
    chars.on('CharsChanged', follow)
    replace(start, length, text)
    chars.remove('CharsChanged', follow)
    return [caret.Offset, caret.IsAtParagraphStart]
  }
  // Each call edits the text left by the one before. The caret names the char before it, so
  // inserting two chars at 0 gives 1.
  expect(caretAfter(0, 0, 'ab')).toEqual([1, false])
  expect(caretAfter(2, 0, '\n')).toEqual([3, true])
  expect(caretAfter(4, 0, 'cd')).toEqual([5, false])
  expect(caretAfter(4, 2, '')).toEqual([3, true])
  expect(caretAfter(0, 1, '')).toEqual([-1, true])
})

describe('the groups that line breaking keeps together', () => {
  const groupAt = (index: number) => {
    const continuous = chars.TryGetContinuousPhraseGroup(index)
    const group = continuous ?? chars.TryGetIndependentPhraseGroup(index)
    return group && [continuous ? 'word' : 'free', group.Index, group.Length, group.Text]
  }

  test('words stay whole, ideographs and spaces stand free, delimiters belong to neither', () => {
    replace(0, 0, '中文abc 12，好\n')
    // A group runs from the index asked for, not from the start of its word: index 3 lies inside
    // 'abc' and yields 'bc'.
    expect([0, 3, 5, 8, 9, 10].map(groupAt)).toEqual([
      ['free', 0, 2, '中文'],
      ['word', 3, 2, 'bc'],
      ['free', 5, 1, ' '],
      ['word', 8, 1, '，'],
      ['free', 9, 1, '好'],
      null,
    ])
    expect(chars.InterPunctuationIndexes.toArray()).toEqual([8])
  })

  test('chars that would read as one when joined keep their own places', () => {
    // Built by hand because `GetCharsFromText` would merge the first four entries into two.
    const typed: Char[] = ['\u231A', '\uFE0F', '\uD83D', '\uDE00', '😀', ','].map((text) => new TextChar(text))
    chars.Replace(new SimpleSegment(0, 0), new List([...typed, new ExtensionChar(), new TextChar('.')]))
    // Places in the list, not code units: '😀' is one entry of two units, so the comma is at 5.
    expect(chars.InterPunctuationIndexes.toArray()).toEqual([5, 7])
    expect(groupAt(4)).toEqual(['free', 4, 1, '😀'])
    expect(groupAt(5)).toEqual(['word', 5, 1, ','])
  })
})
