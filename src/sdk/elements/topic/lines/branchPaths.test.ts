import { expect, test } from 'vitest'
import { layoutOfType } from '../layout/buildTopicLayout'
import { BranchType, MindType, SkinType } from '../records/topicRecords'
import { nodeOf } from '../testing/nodeOf'

const { BrainMap, Organization, Fishbone } = MindType
const { Ellipse, Brace, PolyLineWithRadius, StraightLine, BiasWithRadius, None } = BranchType

/** A branch with one child above the middle of the root, and one node below it. */
function linesOf(type: MindType, lineType: BranchType, skinType = SkinType.BlueSkin) {
  const children = [nodeOf('a', { y: -1, children: [nodeOf('c')] }), nodeOf('b')]
  const root = nodeOf('root', { width: 100, height: 50, children })
  return new (layoutOfType(type))(root, [], lineType, skinType).getLines()
}

// The root's right edge is at 50, a and b begin at 110 with their middles at -32.5 and 32.5, c begins at 230.
for (const [type, lineType, paths] of [
  [BrainMap, Ellipse, ['M 50 0 Q 50 -32.5 110 -32.5', 'M 190 -32.5 L 210 -32.5 Q 210 -32.5 230 -32.5']],
  [BrainMap, StraightLine, ['M 50 0 L 110 -32.5', 'M 190 -32.5 L 210 -32.5 L 230 -32.5']],
  [BrainMap, BiasWithRadius, ['M 50 0 L 90 -32.5 L 110 -32.5', 'M 190 -32.5 L 210 -32.5 L 220 -32.5 L 230 -32.5']],
  [BrainMap, PolyLineWithRadius, ['M 43.5 0 L 43.5 -32.5 L 110 -32.5', 'M 190 -32.5 L 230 -32.5']],
  [BrainMap, None, ['', '']],
  [
    BrainMap,
    Brace,
    ['M 90 -32.5 Q 82 -32.5 82 -24.5 L 82 -8 L 74 0 L 82 8 L 82 24.5 Q 82 32.5 90 32.5', 'M 200 -32.5 L 220 -32.5'],
  ],
  // a and b begin at 85 below the root with their middles at -52.5 and 52.5, c begins at 165.
  [Organization, Ellipse, ['M 0 25 L 0 55 Q -52.5 55 -52.5 85', 'M -52.5 125 L -52.5 145 Q -52.5 145 -52.5 165']],
  [Organization, StraightLine, ['M 0 25 L 0 55 L -52.5 85', 'M -52.5 125 L -52.5 145 L -52.5 165']],
  [
    Organization,
    PolyLineWithRadius,
    ['M 0 25 L 0 55 L -44.5 55 Q -52.5 55 -52.5 63 L -52.5 85', 'M -52.5 125 L -52.5 165'],
  ],
  [
    Organization,
    Brace,
    ['M -52.5 65 Q -52.5 57 -44.5 57 L -8 57 L 0 49 L 8 57 L 44.5 57 Q 52.5 57 52.5 65', 'M -52.5 135 L -52.5 155'],
  ],
] as const)
  test(`the branches of a ${type} as ${lineType}`, () => {
    const [first, second] = linesOf(type, lineType)
    expect([first.path, second.path]).toEqual(paths)
    expect([first.strokeWidth, second.strokeWidth]).toEqual([3, 2])
  })

test('a fishbone has a spine, a bone for each label, and one on to its children', () => {
  // a is 80 × 40 with its corner at (155, -96), its child at (220, -148), b at (195, 56).
  const lines = linesOf(Fishbone, PolyLineWithRadius)
  expect(lines.map(({ path }) => path)).toEqual([
    'M 50 0 L 210 0',
    'M 115 0 L 115 -77 L 155 -77',
    'M 195 -96 L 228.33333333333334 -128',
    'M 155 0 L 155 77 L 195 77',
  ])
  expect(lines.every(({ strokeWidth }) => strokeWidth === 3)).toBe(true)
})

test('the underline skin underlines every node and joins the lines, whatever the branches are', () => {
  expect(linesOf(BrainMap, Brace, SkinType.UnderlineSkin).map(({ path }) => path)).toEqual([
    'M -50 25 L 50 25',
    'M 50 25 L 58 25 L 58 -4.5 Q 58 -12.5 66 -12.5 L 110 -12.5',
    'M 50 25 L 58 25 L 58 44.5 Q 58 52.5 66 52.5 L 110 52.5',
    'M 110 -12.5 L 190 -12.5',
    'M 190 -12.5 L 230 -12.5',
    'M 230 -12.5 L 310 -12.5',
    'M 110 52.5 L 190 52.5',
    // The left side has the root alone.
    'M -50 25 L 50 25',
  ])
})
