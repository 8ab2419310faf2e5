/*
 * Checks what becomes of shapes when they are resized, mirrored, restyled or saved. Helpers put a
 * shape into a test kernel; the tests then change it through the element service, the shape
 * behavior or its controller, and read the result from the controller or the store. Outlines are
 * compared by their bounds or by the points they cover, since the same form can be written as
 * different path data.
 */
import { expect, test } from 'vitest'
import paper from '../../../kernel/base/paper'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { LineEnds } from '../../../editing/widgets/LineElement'
import { IElementService } from '../../../kernel/ids/IElementService'
import { flipPathHorizontal } from '../../../kernel/utils/paths'
import { testKernel } from '../../../testing/testKernel'
import { ShapeElementBehavior } from '../editing/ShapeElementBehavior'
import { shapePresetTable } from '../presets/shapePresets'
import { ShapeComponent } from '../ShapeComponent'
import type { LineShapeController } from './LineShapeController'
import type { ShapeModel } from './ShapeModel'

const boundsOf = (path: string) => {
  const { x, y, width, height } = new paper.CompoundPath(path).bounds
  // Adding 0 turns a rounded -0 into 0, which toEqual would otherwise tell apart.
  return [x, y, width, height].map((value) => Math.round(value) + 0)
}

function shapeOf(fields: SaveRecord) {
  const { addElement, get } = testKernel({ components: [ShapeComponent] })
  // Fields come after the thickness, so a test can set its own. Without a stroke, frames equal the
  // bare outline.
  return { get, shape: addElement({ thickness: 0, ...fields }) as unknown as ShapeModel }
}

function presetShape(name: string, fields: SaveRecord = {}) {
  const size = { width: 200, height: 100 }
  const preset = shapePresetTable[name]
  // Lines have no path function and get an undefined path. The given fields come last and win, so
  // a test can also take the stored path away.
  return shapeOf({ ...size, path: preset.path?.(size.width, size.height), ...preset.model(size), ...fields })
}

/**
 * Holds the outline twice, on the element and in its geometry, as saved shapes do.
 */
const freehand = (path: string) => ({ path, geometry: { _type: 'CustomGeometry', geometryType: 'FreeShape', path } })

test('a resized outline fills its new box, also after the courseware was opened again', () => {
  const { shape, get } = shapeOf(freehand('M0 0L100 0L50 100Z'))
  get(IElementService).updateSize(shape.id, { width: 300, height: 50 })
  const { path, geometry } = shape.data.toSaveInfo()
  expect(boundsOf(path)).toEqual([0, 0, 300, 50])
  // Files say it twice, and readers go by this one.
  expect(geometry.path).toBe(path)
})

// The radius is a share of the smaller side, which is 100 before and after, so the corners must
// not change. Merely stretching the old outline to double width would make them oval.
test('corners stay round in a resized rectangle, and its text follows', () => {
  const { shape, get } = presetShape('RoundRectangle')
  get(IElementService).updateSize(shape.id, { width: 400, height: 100 })
  expect(shape.ctrlElement.getPath()).toBe(shapePresetTable.RoundRectangle.path!(400, 100))
  expect(shape.data.get('textWidth')).toBe(380)
})

// The tail's tip is at 1.2 of the height, so a box 100 high needs a frame of 120. With no stored
// path, the outline has to come from the geometry.
test('the frame of a speech bubble holds its tail, also when its outline is not stored', () => {
  const { shape } = presetShape('RectangleBubble', { path: undefined })
  expect(shape.ctrlElement.getBoundingRect().height).toBeCloseTo(120)
})

/** Which points of a grid in and around a box of 400 x 200 the outline covers. */
function covered(path: string) {
  const outline = new paper.CompoundPath(path)
  // Twenty columns, 27 apart, run from -50 to 463, and fifteen rows, 17 apart, from -5 to 233, so
  // points on all four sides lie outside the box.
  const places = Array.from({ length: 300 }, (_, index) => [(index % 20) * 27 - 50, Math.floor(index / 20) * 17 - 5])
  return places.map(([x, y]) => (outline.contains(new paper.Point(x, y)) ? '#' : '.')).join('')
}

for (const name of [
  'Triangle',
  'RightTriangle',
  'Rhomboid',
  'RoundRectangle',
  'RectangleBubble',
  'Fan',
  'ArrowEnd',
  'Moon',
])
  test(`a mirrored ${name} stays mirrored when it is resized`, async () => {
    const { shape, get } = presetShape(name)
    // The expected outline is made afresh for the new size, so an adjust that is lost or mirrored
    // wrongly shows up as other covered points.
    const outline = shapePresetTable[name].path!(400, 200)
    await new ShapeElementBehavior().horizontalMirror(shape)
    get(IElementService).updateSize(shape.id, { width: 400, height: 200 })
    expect(covered(shape.ctrlElement.getPath())).toBe(covered(flipPathHorizontal(outline, { x: 200, y: 100 })))
    // Mirroring again at the new size must lead back to the plain outline.
    await new ShapeElementBehavior().horizontalMirror(shape)
    expect(covered(shape.ctrlElement.getPath())).toBe(covered(outline))
  })

test('the text of a mirrored banner keeps its width', async () => {
  const { shape } = presetShape('Banner')
  // Read before mirroring, which changes the same store.
  const width = shape.data.get('textWidth')!
  await new ShapeElementBehavior().horizontalMirror(shape)
  expect(shape.data.get('textWidth')).toBeCloseTo(width)
})

test('the box around a shape takes in its stroke, its turn and what sticks out', () => {
  const rect = (fields: SaveRecord) => {
    const { x, y, width, height } = shapeOf({
      x: 10,
      y: 10,
      width: 100,
      height: 60,
      ...fields,
    }).shape.ctrlElement.getBoundingRect()
    return [x, y, width, height].map(Math.round)
  }
  const rectangle = { path: 'M0 0L100 0L100 60L0 60Z', thickness: 4 }
  // Half of the stroke of 4 lies outside on each side: 10 - 2 = 8 and 100 + 4 = 104.
  expect(rect(rectangle)).toEqual([8, 8, 104, 64])
  // The turn keeps the middle at (60, 40) and swaps the sides, so the frame starts at 60 - 32 = 28
  // and 40 - 52 = -12.
  expect(rect({ ...rectangle, rotation: 90 })).toEqual([28, -12, 64, 104])
  // This outline starts 5 off its own origin, yet the frame is the element's box: a free shape's
  // offset doesn't count.
  expect(rect({ ...freehand('M5 5L105 5L105 65Z') })).toEqual([10, 10, 100, 60])
  // Here the corner at (-50, 90) sticks out, so the frame begins at 10 - 50 = -40 and is 150 by
  // 90.
  expect(rect({ path: 'M0 0L100 0L100 60L-50 90Z' })).toEqual([-40, 10, 150, 90])
})

test('a line type from a panel gives the line its dashes and its ends', () => {
  const { shape } = presetShape('Line', { thickness: 3 })
  const { ctrlElement } = shape
  expect(ctrlElement.getArrows()).toHaveLength(0)
  ctrlElement.setEditableProperty({ lineType: 8, fill: undefined, stroke: '#ff0000' })
  expect(ctrlElement.getEditableProperty()).toMatchObject({ lineType: 'StartDotArrow', stroke: '#ff0000' })
  expect(ctrlElement.getDash()).toEqual([6, 6])
  expect(ctrlElement.getArrows()).toHaveLength(1)
  // From the bottom left corner, where the head's tip lies.
  expect(ctrlElement.getArrows()[0].split(' ')[1]).toBe('0,100')
  // Only the line type is given this time; the head from the type before has to go with it.
  ctrlElement.setEditableProperty({ lineType: 4 })
  expect(ctrlElement.getDash()).toEqual([30, 6, 6, 6])
  expect(ctrlElement.getArrows()).toHaveLength(0)
})

// The first part has a size of its own, 100 by 50, so it grows by 2 and 4 to fill the shape: 50 by
// 50 becomes 100 by 200, and the flip moves it to x = 100. The second has none and keeps its 20 by
// 20 until the shape is resized.
test('an imported shape is drawn in parts that follow its size and its flip', () => {
  const part = { _type: 'ShapePath', isFilled: true, isStroke: false }
  const { shape, get } = shapeOf({
    width: 200,
    height: 200,
    geometry: { _type: 'CustomGeometry', geometryType: 'Custom_PPTX_Gear' },
    pptElement: { _type: 'PptElement', mirrorType: 'HorizontalMirror' },
    shapePaths: [
      { ...part, path: 'F1 M0 0L50 0L50 50Z', width: 100, height: 50 },
      { ...part, path: 'F1 M0 0L20 0L20 20Z' },
      { ...part, path: 'M0 0L200 0L200 200Z', isFilled: false },
    ],
  })
  const drawn = () =>
    (shape.ctrlElement as unknown as { getShapePaths(): { path: string }[] })
      .getShapePaths()
      .map(({ path }) => boundsOf(path))
  expect(drawn().slice(0, 2)).toEqual([
    [100, 0, 100, 200],
    [180, 0, 20, 20],
  ])
  // The unfilled third part spans the whole 200 by 200 and is left out of this path.
  expect(boundsOf(shape.ctrlElement.getPath())).toEqual([100, 0, 100, 200])
  get(IElementService).updateSize(shape.id, { width: 100, height: 100 })
  expect(drawn().slice(0, 2)).toEqual([
    [50, 0, 50, 100],
    [90, 0, 10, 10],
  ])
  // Other programs fill overlaps by the rule that the paths begin with.
  const stored = shape.data.toSaveInfo().shapePaths.map(({ path }: { path: string }) => path.slice(0, 4))
  // The third part came without a fill rule and must not gain one.
  expect(stored).toEqual(['F1 M', 'F1 M', 'M0,0'])
})

test('an imported outline that is turned over stays so when it is resized, and when its points are moved', () => {
  const { shape, get } = shapeOf({
    ...freehand('F1 M0 0L100 0L0 100Z'),
    geometry: { _type: 'CustomGeometry', geometryType: 'Custom_PPTX_Triangle' },
    pptElement: { _type: 'PptElement', mirrorType: 'HorizontalMirror' },
    width: 100,
    height: 100,
  })
  // Turned over, the triangle leaves its lower left corner empty. At a width of 150 the unturned
  // one would cover this point, as 10/150 + 90/100 is below 1.
  const isLeftCovered = () => new paper.CompoundPath(shape.ctrlElement.getPath()).contains(new paper.Point(10, 90))
  expect(isLeftCovered()).toBe(false)
  // Several sizes in a row, because flipping the outline anew at each resize would show it the
  // wrong way round every other time.
  for (const width of [150, 200, 100]) {
    get(IElementService).updateSize(shape.id, { width, height: 100 })
    expect(isLeftCovered()).toBe(false)
  }
  // getPath gives the outline as already flipped, so storing it must not lead to a second flip.
  shape.ctrlElement.setPath(shape.ctrlElement.getPath())
  expect(isLeftCovered()).toBe(false)
})

const mirrored = { pptElement: { _type: 'PptElement', mirrorType: 'HorizontalMirror' } }
for (const [kind, fields] of [
  ['an imported connector', {}],
  ['a mirrored one', mirrored],
  ['a mirrored one of parts', { ...mirrored, shapePaths: [{ _type: 'ShapePath', path: 'M0 0L100 100' }] }],
] as const)
  test(`the dragged end of ${kind} stays where it is in the file`, () => {
    const path = 'M0 0L100 100'
    const geometry = { _type: 'CustomGeometry', geometryType: 'Custom_PPTX_Line', path }
    const { shape } = shapeOf({ path, geometry, width: 100, height: 100, ...fields })
    const line = shape.ctrlElement as unknown as LineShapeController
    // A mirrored line runs from right to left, hence the absolute value.
    const spanOf = ([start, end]: LineEnds) => Math.abs(start.x - end.x)
    line.resize(300, 100)
    expect(spanOf(line.getEnds())).toBe(300)
    const ends: LineEnds = [
      { x: 0, y: 0 },
      { x: 200, y: 50 },
    ]
    line.setEnds(ends)
    // A second shape is built from the saved fields alone, so the ends must survive in what is
    // stored, whichever way the line ran at first.
    const again = shapeOf(shape.data.toSaveInfo()).shape.ctrlElement as unknown as LineShapeController
    expect(again.getEnds()).toEqual(ends)
  })

test('a preset of a newer version is hit by its box', () => {
  const { shape } = shapeOf({
    width: 100,
    height: 50,
    geometry: { _type: 'PresetGeometry', geometryType: 'New', adjusts: [] },
  })
  // No outline is known for this type, so the path has the bounds of the frame passed in, offset
  // included.
  expect(boundsOf(shape.ctrlElement.getSelfPath({ x: 10, y: 10, width: 100, height: 50 }))).toEqual([10, 10, 100, 50])
})
