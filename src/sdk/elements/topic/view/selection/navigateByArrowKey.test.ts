/*
 * Checks arrow key navigation on real layouts of one tree in the three map types. Every step is
 * written as start, key and goal, with `-` where the key leads nowhere, so the expected walk is
 * also the input.
 */
import { expect, test } from 'vitest'
import { layoutOfType } from '../../layout/buildTopicLayout'
import { MindType } from '../../records/topicRecords'
import { nodeOf } from '../../testing/nodeOf'
import { navigateByArrowKey, type TopicArrowKey } from './navigateByArrowKey'

const keys: Record<string, TopicArrowKey> = { '↑': 'ArrowUp', '↓': 'ArrowDown', '←': 'ArrowLeft', '→': 'ArrowRight' }

/** Branches a, b and c on the right and above, d and e on the left and below. */
const children = [
  nodeOf('a', { x: 1, y: -1, children: [nodeOf('a1'), nodeOf('a2', { children: [nodeOf('a21'), nodeOf('a22')] })] }),
  nodeOf('b', { x: 1, y: -1, children: [nodeOf('b1', { children: [nodeOf('b11')] }), nodeOf('b2')] }),
  nodeOf('c', { x: 1, y: -1, children: [nodeOf('c1', { isHidden: true })] }),
  nodeOf('d', { x: -1, y: 1, children: [nodeOf('d1', { children: [nodeOf('d11'), nodeOf('d12')] })] }),
  nodeOf('e', { x: -1, y: 1 }),
]

// The only child of c is hidden, which is why `c → -` holds although c has one.
for (const [type, ways] of [
  [
    MindType.BrainMap,
    `root → b, root ← d, a ↓ b, a ↑ -, b ← root, b → b1, c → -, d → root, d ← d1, e ↑ d,
    b1 ↑ a2, a22 ↓ b11`,
  ],
  [MindType.Organization, 'root ↓ b, root ↑ -, b ↑ root, b ← a, e → -, a22 → b11, a2 ↓ a21'],
  [
    MindType.Fishbone,
    `root ↑ a, root ↓ d, root → a, root ← -, a ← root, a ↑ a1, a → b, c → -, d ↓ d1, e ↑ b,
    a1 ↑ a2, a2 ↑ -, a2 ↓ a21, a1 ↓ a, a21 ↑ a2, a21 ↓ a22, d12 ↓ d11, d11 ↑ d12`,
  ],
] as const)
  test(`arrow keys lead through a ${type}`, () => {
    const nodes = new (layoutOfType(type))(nodeOf('root', { children }), []).getNodeList()
    // Writes the step again with the goal actually reached, so a failure shows the wrong step as
    // text.
    const walk = (step: string) => {
      const [from, key] = step.split(' ')
      return `${from} ${key} ${navigateByArrowKey(nodes, [from], keys[key], type) ?? '-'}`
    }
    // The pattern also takes the line breaks within the longer lists.
    const steps = ways.split(/,\s+/)
    expect(steps.map(walk)).toEqual(steps)
  })
