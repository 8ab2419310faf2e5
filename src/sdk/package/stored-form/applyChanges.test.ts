import { expect, test } from 'vitest'
import { unwrittenNode, type StoredNode } from '../../save-info/unknownFields'
import { toJsonx } from '../xml/toJsonx'
import { toXml } from '../xml/toXml'
import { applyChanges } from './applyChanges'

const element = (Id: string, fields: StoredNode = {}) => ({ Shape: { Id, ...fields } })
const branch = (NodeId: string, fields: StoredNode = {}) => ({ Node: { NodeId, ...fields } })
const hologram = { Hologram: { Depth: '3' } }
const red = { ColorBrush: '#ffff0000' }
const unknownFill = { PatternBrush: { Source: 'id://r1' } }

/** What is stored below the slide, what our writer makes of that, what it makes of it now, and what the file gets. */
const cases: [what: string, stored: StoredNode, before: StoredNode, after: StoredNode, file: StoredNode][] = [
  [
    'a spelling that nobody touched stays',
    { Width: '007', Name: 'a' },
    { Width: 7, Name: 'a', Rotation: 0 },
    { Width: 7, Name: 'b', Rotation: 0 },
    { Width: '007', Name: 'b' },
  ],
  [
    'an unknown fill stays',
    { X: '1', Background: unknownFill },
    { X: 1, Background: { ColorBrush: '#00ffffff' } },
    { X: 2, Background: { ColorBrush: '#00ffffff' } },
    { X: '2', Background: unknownFill },
  ],
  [
    'a new fill takes the place of an unknown one',
    { X: '1', Background: unknownFill },
    { X: 1, Background: { ColorBrush: '#00ffffff' } },
    { X: 1, Background: red },
    { X: '1', Background: red },
  ],
  [
    'what nobody could read keeps its place among the others',
    { Elements: [element('a'), hologram, element('b'), element('c')] },
    { Elements: [element('a'), element('b'), element('c'), hologram] },
    { Elements: [element('a'), element('c'), element('new'), hologram] },
    { Elements: [element('a'), hologram, element('c'), element('new')] },
  ],
  [
    'an element that was brought to the front stays the stored one',
    { Elements: [element('a', { New: '1' }), hologram, element('b'), element('c')] },
    { Elements: [element('a'), element('b'), element('c')] },
    { Elements: [element('b'), element('c'), element('a')] },
    { Elements: [hologram, element('b'), element('c'), element('a', { New: '1' })] },
  ],
  [
    'elements that went into a group stay the stored ones',
    { Elements: [element('a', { New: '1' }), element('b')] },
    { Elements: [element('a'), element('b')] },
    { Elements: [{ Group: { Id: 'g', Elements: [element('a', { X: 1 }), element('b')] } }] },
    { Elements: [{ Group: { Id: 'g', Elements: [element('a', { New: '1', X: '1' }), element('b')] } }] },
  ],
  [
    'branches that our models sort in another way stay themselves',
    { Children: [branch('a', { New: '1' }), branch('b')] },
    { Children: [branch('b', { Width: 1 }), branch('a', { Width: 1 })] },
    { Children: [branch('b', { Width: 2 }), branch('a', { Width: 1 })] },
    { Children: [branch('a', { New: '1' }), branch('b', { Width: '2' })] },
  ],
  [
    'items without ids are told apart by their order',
    { TextRuns: [{ TextRun: { Text: 'a', New: '1' } }, { TextRun: { Text: 'b', New: '2' } }] },
    { TextRuns: [{ TextRun: { Text: 'a' } }, { TextRun: { Text: 'b' } }] },
    { TextRuns: [{ TextRun: { Text: 'x' } }, { TextRun: { Text: 'a' } }, { TextRun: { Text: 'c' } }] },
    {
      TextRuns: [
        { TextRun: { Text: 'x', New: '1' } },
        { TextRun: { Text: 'a', New: '2' } },
        { TextRun: { Text: 'c' } },
      ],
    },
  ],
  [
    'items that our models add to a list leave the others as they were',
    { Cells: [{ Cell: { Span: '1', New: '1' } }], X: '1' },
    { Cells: [{ Cell: { Span: 1, Text: { Id: 'made' } } }, { Cell: { Text: { Id: 'made too' } } }], X: 1 },
    { Cells: [{ Cell: { Span: 1, Text: { Id: 'again' } } }, { Cell: { Text: { Id: 'again too' } } }], X: 2 },
    { Cells: [{ Cell: { Span: '1', New: '1' } }], X: '2' },
  ],
  [
    'an element that can’t be written stays, and a new one is left out',
    { Elements: [element('a', { X: '1' })] },
    { Elements: [element('a', { X: 1 })] },
    { Elements: [{ Shape: unwrittenNode('a') }, { Shape: unwrittenNode('new') }] },
    { Elements: [element('a', { X: '1' })] },
  ],
  [
    'repeated fields stay as often as they were',
    { Pin: ['a', { X: '1' }], Y: '1' },
    { Pin: [{ Item: 'a' }], Y: 1 },
    { Pin: [{ Item: 'a' }], Y: 2 },
    { Pin: ['a', { X: '1' }], Y: '2' },
  ],
]

for (const [what, stored, before, after, file] of cases)
  test(what, () => {
    const changed = applyChanges({ stored: { Slide: stored }, before: { Slide: before }, after: { Slide: after } })
    expect(toJsonx(toXml(changed))).toEqual({ Slide: file })
  })
