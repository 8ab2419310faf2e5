/*
 * Sends paragraphs, runs and formulas through their parsers and back. The first test expects
 * everything to survive, even a child that no parser knows; the second covers what is reduced or
 * dropped on the way; the third starts from a newly created formula instead of a stored one.
 */
import { expect, test } from 'vitest'
import { testParsers } from '../../testing/testParsers'
import type { StoredNode } from '../unknownFields'
import { ElementRootCharSaveInfoCreator } from './formulaCharacters'
import { TextLineSaveInfoParser } from './TextLineSaveInfoParser'

/**
 * The two link children have different texts, so mixing them up would show. Newer has no field and
 * tests that unread children are kept.
 */
const run = {
  Text: 'a',
  FontSize: 30,
  FontFamily: { Source: 'Arial' },
  Foreground: { ColorBrush: '#ff000000' },
  Opacity: 1,
  Hyerlink: 'one',
  Hyperlink: 'two',
  DashStyle: { Dashes: [], Offset: 0 },
  TextEffects: [{ TextFrame: { FrameBrush: { ColorBrush: '#ff000000' }, FrameOpacity: 1, FrameThinkness: 2 } }],
  Newer: 'kept',
}
/**
 * The keys stand in the order in which the parser writes them, with the unread one last.
 */
const line = {
  Indent: 1,
  IndentLevel: 0,
  IndentType: 'Hanging',
  LineSpacing: 1.5,
  Lines: [{ LineProperty: { StartOffset: 0, Length: 1 } }],
  DefaultRunProperty: { TextRun: run },
  Direction: 'LeftToRight',
  MarginLeft: 0,
  SpaceAfter: 0,
  SpaceBefore: 0,
  TextAlignment: 'Left',
  TextMarker: 'None',
  TextRuns: [{ TextRun: run }],
  TextMarkerStyle: { FontSize: 30, Char: 'l', AutoNumber: { AutoNumberType: 'Nil', StartAt: 1 } },
  Newer: 'kept',
}

test('a paragraph that is read and written again has the same content', () => {
  const { options } = testParsers()
  const record = TextLineSaveInfoParser.parse(line, options)!
  expect(record.textRuns[0]).toMatchObject({ hyerlink: 'one', textEffects: [{ frameThinkness: 2 }] })
  const written = TextLineSaveInfoParser.deparse(record, options)
  expect(written).toEqual(line)
  // toEqual ignores the order of keys, so the order is compared on its own.
  expect(Object.keys(written)).toEqual(Object.keys(line))
})

test('of fonts the first counts, and unknown markers and effects are dropped', () => {
  const { options } = testParsers()
  const withFont = (source: string) => ({ TextRun: { FontFamily: { Source: source } } })
  const effects = { TextRun: { TextEffects: [{ Sparkle: { Size: '1' } }] } }
  const runs = [withFont('Arial, Times'), withFont('pack://application:,,,/a#b'), effects]
  const record = TextLineSaveInfoParser.parse({ TextMarker: 'Star', TextRuns: runs }, options)!
  const { TextMarker, TextRuns } = TextLineSaveInfoParser.deparse(record, options)
  // "Star" is no MarkerStyle, so reading already replaced it.
  expect(TextMarker).toBe('None')
  const stored = (TextRuns as { TextRun: StoredNode }[]).map(({ TextRun }) => TextRun)
  expect(stored[0].FontFamily).toEqual({ Source: 'Arial' })
  expect(stored[1].FontFamily).toEqual({ Source: 'pack://application:,,,/a#b' })
  // Sparkle was the run's one effect. It is set aside while reading, and an effect list that ends
  // up empty isn't written.
  expect(stored[2]).not.toHaveProperty('TextEffects')
})

test('a formula stands in the text as one character', () => {
  const { saveInfo, options } = testParsers()
  const TextRun = saveInfo.get('TextRun')!
  const formula = ElementRootCharSaveInfoCreator({ type: 'MathFormula', mathML: '<math/>', width: 100 })
  const written = TextRun.deparse!({ _type: 'TextRun', text: ' ', extensions: [formula] }, options)
  // The formula becomes a child under its own type, beside the text and not in a list of
  // extensions.
  expect(Object.keys(written)).toEqual(['Text', 'ElementRootCharSaveInfo'])
  expect(written.ElementRootCharSaveInfo.Content.MathFormula).toMatchObject({ MathML: '<math/>', Width: 100 })

  const read = TextRun.parse!(written, options)
  // Includes the id made by the creator, so reading must not draw a new one.
  expect(read.extensions).toEqual([formula])
  expect(TextRun.deparse!(read, options).ElementRootCharSaveInfo).toEqual(written.ElementRootCharSaveInfo)
})
