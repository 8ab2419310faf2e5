/*
 * Checks how the chars of one line are grouped into underlined segments: a table of runs, with
 * null for an embedded element, is turned into a line and a matching property list, and the
 * resulting start and length pairs are compared.
 */
import { expect, test } from 'vitest'
import { CharInfo } from '../fonts/CharInfo'
import { TextChar } from '../text/chars'
import { CharsManager } from '../text/CharsManager'
import { PropertyManager } from '../text/PropertyManager'
import { List } from '../values/collections'
import { Size } from '../values/geometry'
import { ParagraphProperty } from '../values/ParagraphProperty'
import { RunProperty } from '../values/RunProperty'
import { horizontalLines } from './lineDirections'
import { ExtensionCharVisual, LineInfo } from './lineRecords'
import { LineRun } from './LineRun'
import { UnderlineSegmentBuilder } from './UnderlineSegmentBuilder'

const letter = { Chars: [new TextChar('a')], CharInfos: [new CharInfo(new Size(10, 40))], Lengths: [10] }
const plain = new RunProperty()
const underlined = Object.assign(new RunProperty(), { Underline: 'Underline' })
/**
 * Cloned from the underlined property, so that only the size differs and a new segment can come
 * from nothing else.
 */
const large = Object.assign(underlined.Clone(), { FontSize: 60 })

for (const [what, runs, expected] of [
  [
    'an embedded element ends the stroke',
    [underlined, null, underlined, underlined],
    [
      [0, 1],
      [2, 2],
    ],
  ],
  [
    'another size begins a new one',
    [plain, underlined, large, large],
    [
      [1, 1],
      [2, 2],
    ],
  ],
  ['a line that starts with an element', [null, underlined], [[1, 1]]],
  ['an empty line', [], []],
] as [string, (RunProperty | null)[], number[][]][]) {
  test(what, () => {
    const properties = new PropertyManager(new ParagraphProperty(), new CharsManager())
    // An element takes an offset too, so it gets the plain property as filler; without it the
    // later runs would look up their neighbour's formatting.
    properties.RunProperties = new List(runs.map((run) => properties.GetRunPropertyIndex(run ?? plain)))
    const line = new LineInfo()
    // Every run holds one char, so the position in the table serves as its char index: in the
    // first case the last two runs join to [2, 2].
    line.Parts = runs.map((run, index) =>
      run ? new LineRun({ ...letter, Index: index, RunProperty: run }, horizontalLines, 0) : new ExtensionCharVisual(),
    )
    const segments = UnderlineSegmentBuilder.GetUnderLineAndArtSamePropertySegmentList(line, 0, properties)
    expect(segments.toArray().map(({ StartOffset, Length }) => [StartOffset, Length])).toEqual(expected)
  })
}
