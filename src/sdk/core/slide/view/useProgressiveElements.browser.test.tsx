import { createRoot, type Root } from 'react-dom/client'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { IElementService } from '../../../kernel/ids/IElementService'
import { IGroupService } from '../../../kernel/ids/IGroupService'
import { testKernel } from '../../../testing/testKernel'
import { useProgressiveElements } from './useProgressiveElements'

let root: Root
/** Counted by the test itself: on a busy machine the browser gives two frames the same time. */
let frame: number
let frameRequest: number
function countFrames() {
  frame++
  frameRequest = requestAnimationFrame(countFrames)
}

beforeEach(() => {
  frame = 0
  countFrames()
})
afterEach(() => {
  cancelAnimationFrame(frameRequest)
  root.unmount()
})

const names = (count: number, prefix = 'shape') => Array.from({ length: count }, (_, index) => `${prefix}-${index}`)

/** Draws a list of ids such as "table-1" and notes what shows on which frame. */
function draw(first: string[]) {
  testKernel({
    doubles: [
      [IElementService, { getElementTypesByIds: ([id]: string[]) => [typeOf(id)] }],
      [IGroupService, { getGroupedElementIds: (id: string) => names(Number(id.split('-')[1])) }],
    ],
  })
  const shown: string[][] = []
  const frames: number[] = []
  function List({ ids }: { ids: string[] }) {
    shown.push([...useProgressiveElements(ids)])
    frames.push(frame)
    return null
  }
  root = createRoot(document.createElement('div'))
  const update = (ids: string[]) => root.render(<List ids={ids} />)
  update(first)
  return { shown, frames, update, counts: () => shown.map(({ length }) => length) }
}

function typeOf(id: string) {
  if (id.startsWith('gone')) throw new Error(`model ${id} not found`)
  return id.startsWith('table') ? 'Table' : id.startsWith('group') ? 'Group' : 'Shape'
}

test('a full slide is drawn in doubling batches, one on every frame, and the slow elements last', async () => {
  const ids = ['table-1', ...names(100), 'table-2']
  const { shown, frames, counts } = draw(ids)
  await expect.poll(() => shown.at(-1)).toEqual(ids)
  expect(counts().slice(0, 6)).toEqual([5, 10, 20, 40, 80, 100])
  // The first one is drawn as soon as the list is there.
  const [second, ...others] = frames.slice(1, 6)
  expect(others).toEqual([1, 2, 3, 4].map((later) => second + later))
  expect(shown[6].slice(-1)).toEqual(['table-1'])
})

for (const [name, ids, first] of [
  ['three elements show at once', names(3), names(3)],
  ['large groups wait, smaller ones do not', ['group-21', 'group-20'], ['group-20']],
  ['an element without a model holds nothing up', ['gone-1', 'shape-1'], ['gone-1', 'shape-1']],
] as const)
  test(name, async () => {
    const { shown } = draw([...ids])
    await expect.poll(() => shown.at(-1)).toEqual(ids)
    expect(shown[0]).toEqual(first)
  })

test('a removed element leaves at once, and a new order shows at once', async () => {
  const { shown, update } = draw(names(3))
  await expect.poll(() => shown.length).toBeGreaterThan(0)
  update(['shape-2', 'shape-0'])
  await expect.poll(() => shown.at(-1)).toEqual(['shape-2', 'shape-0'])
  expect(shown).toHaveLength(2)
})
