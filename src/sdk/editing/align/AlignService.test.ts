import { expect, test } from 'vitest'
import type { SlideModel } from '../../core/slide/SlideModel'
import type { Rect } from '../../kernel/base/PositionInfo'
import { IAlignService, type AlignOperationType, type AlignParameter } from '../../kernel/ids/IAlignService'
import { IModelService } from '../../kernel/ids/IModelService'
import { testKernel } from '../../testing/testKernel'
import type { AuxiliaryLine } from './auxiliaryLines'

/** Begins to snap on an empty slide of 1280 x 720. */
function start(type: AlignOperationType, rects: Rect[], current: Partial<Rect> & { rotation?: number }) {
  const { get } = testKernel()
  const align = get(IAlignService)
  const moving = { x: 0, y: 0, width: 100, height: 100, rotation: 0, ...current }
  align.alignStart(
    type,
    rects.map((rect) => ({ ...rect, rotation: 0 })),
    moving,
  )
  const slide = get(IModelService).getModelSync<SlideModel>('slide-1', 'Slide')!.ctrlSlide
  const shownLines = (): AuxiliaryLine[] =>
    slide.getAllSlots().flatMap(({ slotId }) => get(IModelService).getModelSync(slotId!)!.data.get('lineList'))
  return { align, shownLines }
}

const box = (x: number, y: number, width = 100, height = 100): Rect => ({ x, y, width, height })
const row = [box(100, 0), box(400, 0)]

for (const [what, type, rects, current, parameter, snapped] of [
  ['the range is measured after rounding to a tenth', 'move', [], {}, { x: 5.04, y: 300 }, { x: 0, y: 300 }],
  ['and leaves what is beyond it as it came', 'move', [], {}, { x: 5.06, y: 300 }, { x: 5.06, y: 300 }],
  ['the middle wins over the edge', 'move', [box(300, 0)], { width: 90 }, { x: 303, y: 200 }, { x: 305, y: 200 }],
  ['the first line wins over a nearer one', 'move', [box(61, 0, 200)], {}, { x: 61, y: 200 }, { x: 60, y: 200 }],
  ['a place between two', 'move', row, {}, { x: 252, y: 0 }, { x: 250, y: 0 }],
  ['a place after two with their spacing', 'move', row, {}, { x: 703, y: 0 }, { x: 700, y: 0 }],
  ['a place before two with their spacing', 'move', row, {}, { x: -202, y: 0 }, { x: -200, y: 0 }],
  ['spacing in a column', 'move', [box(0, 100), box(0, 400)], {}, { x: 0, y: 252 }, { x: 0, y: 250 }],
  ['the width of another', 'scale', [box(800, 500, 300)], { x: 100, y: 100 }, box(100, 100, 297), box(100, 100, 300)],
  ['but not of a turned one', 'scale', [box(800, 500, 300)], { rotation: 30 }, box(100, 100, 297), box(100, 100, 297)],
  ['the dragged left edge', 'scale', [], { x: 100, y: 100 }, box(57, 100, 143), box(60, 100, 140)],
  ['a full turn is none', 'rotate', [], {}, { rotation: 357 }, { rotation: 0 }],
  ['half a right angle', 'rotate', [], {}, { rotation: 40 }, { rotation: 45 }],
  ['an angle just out of range', 'rotate', [], {}, { rotation: 39.94 }, { rotation: 39.94 }],
] as [string, AlignOperationType, Rect[], object, AlignParameter, AlignParameter][])
  test(`snapping (${type}): ${what}`, () => {
    expect(start(type, rects, current).align.updateParameter(parameter)).toEqual(snapped)
  })

test('a dragged end of a line snaps to its bearing and keeps its length', () => {
  const { align } = start('lineScale', [], {})
  const line: AlignParameter = { linePoints: [0, 0, 100, 3], movingLinePoint: 'end', realRotation: 0 }
  const [x1, y1, x2, y2] = align.updateParameter(line).linePoints!
  expect([x1, y1]).toEqual([0, 0])
  expect(x2).toBeCloseTo(Math.hypot(100, 3))
  expect(y2).toBeCloseTo(0)
})

test('lines and markers show what was snapped to, until the gesture ends', () => {
  const { align, shownLines } = start('move', row, {})
  align.updateParameter({ x: 252, y: 0 })
  const [topEdge, ...others] = shownLines().filter(({ linePoint: [, y1, , y2] }) => y1 === 0 && y2 === 0)
  expect([topEdge.linePoint, others]).toEqual([[-10, 0, 1290, 0], []])
  // The same spacing on the other side of the element is marked once.
  const markers = shownLines().filter(({ type }) => type === 'BOUNDARY')
  expect(markers.map(({ linePoint }) => linePoint)).toEqual([[200, 50, 250, 50]])

  align.updateParameter({ x: 902, y: 301 })
  expect(shownLines()).toEqual([])
  align.alignEnd()
  expect(align.updateParameter({ x: 2, y: 2 })).toEqual({ x: 2, y: 2 })
})

test('nothing snaps while playing', () => {
  const { get } = testKernel({ config: { editMode: 'play' } })
  get(IAlignService).alignStart('move', [], { ...box(0, 0), rotation: 0 })
  const parameter = { x: 2, y: 2 }
  expect(get(IAlignService).updateParameter(parameter)).toBe(parameter)
})
