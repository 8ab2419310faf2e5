/*
 * Runs the presets with an outline through their handles. The first tests draw each one at 200 by
 * 120, check its bounds and drag its handles; the table after them pushes single handles far out
 * and checks where their adjusts end up.
 */
import { expect, test } from 'vitest'
import paper from '../../../kernel/base/paper'
import { adjustOf } from '../records/ShapeRecord'
import { adjustGeneratorRegistry } from './adjustGeneratorRegistry'
import { shapePresetOrder, shapePresetTable } from './shapePresets'

const boundsOf = (path: string) => {
  const { x, y, width, height } = new paper.CompoundPath(path).bounds
  // Zero may come out negative.
  return [x, y, width, height].map((value) => Math.round(value) + 0)
}

/**
 * Parts of these may lie outside the box, so only a least width is asked of them.
 */
const pointingOut = ['RectangleMark', 'CircleBubble', 'RectangleBubble', 'Bubble', 'RotationArrow']

// The first four are the lines, which have no path function.
for (const name of shapePresetOrder.slice(4))
  test(`the outline of ${name} fills its box, also when its handles are used`, () => {
    const [w, h] = [200, 120]
    const { path, model } = shapePresetTable[name]
    const outline = path!(w, h)
    if (pointingOut.includes(name)) expect(boundsOf(outline)[2]).toBeGreaterThanOrEqual(w)
    else expect(boundsOf(outline)).toEqual([0, 0, w, h])

    const { geometryType, adjusts } = model({ width: w, height: h }).geometry
    const preset = adjustGeneratorRegistry[geometryType]
    if (!preset) return
    const handles = preset.generatePoints({ w, h, adjusts })
    expect(handles.length).toBeGreaterThan(0)
    for (const { id } of handles) {
      // One handle of RotationArrow has the id 0 while its only adjust has the id 1, so the first
      // adjust stands in.
      const pressed = adjusts.find((adjust) => adjust.id === id) ?? adjusts[0]
      // A drag of no distance still passes through the limits, so this also shows that the default
      // adjusts lie within them.
      const unmoved = preset.generateAdjust({ w, h, adjusts, id, pressed, dx: 0, dy: 0 })
      expect(boundsOf(preset.generatePath({ w, h, adjusts: unmoved }))).toEqual(boundsOf(outline))
      // Moves on both axes, as some handles follow only one.
      const moved = preset.generateAdjust({ w, h, adjusts, id, pressed, dx: 9, dy: 7 })
      expect(preset.generatePath({ w, h, adjusts: moved })).not.toBe(outline)
    }
  })

/**
 * Far beyond any limit here. For ArrowEnd the head may take the whole width, 300 / 100 = 3;
 * ArrowSwallow keeps 0.15 for the tail, 0.85 * 200 / 100 = 1.7. CircleBubble has no limit and
 * simply follows the pointer.
 */
const far = 1000
for (const [geometryType, id, [w, h], start, [dx, dy], expected] of [
  ['RoundRectangle', '0', [200, 100], [0.1, 0], [far, 0], { scaleX: 0.5 }],
  ['ArrowEnd', '2', [300, 100], [0.5, 0], [-far, 0], { scaleX: 3 }],
  ['ArrowSwallow', '2', [200, 100], [0, 0.25], [0, -far], { scaleY: 0.1 }],
  ['ArrowSwallow', '4', [200, 100], [0.5, 0], [-far, 0], { scaleX: 1.7 }],
  ['Flag', '3', [200, 120], [0, 0.5], [0, far], { scaleY: 5 / 6 }],
  ['CircleBubble', '0', [100, 100], [0.2, 1.2], [-50, 30], { scaleX: -0.3, scaleY: 1.5 }],
  ['Brace', '0', [40, 100], [0, 0.2], [0, far], { scaleY: 0.625 }],
  ['RotationArrow', '0', [100, 100], [0.35, 0.2], [far, 0], { scaleX: 0 }],
  ['Star', '0', [200, 200], [0.35835920252562264, 0.3478019210052445], [0, far], { scaleY: 0.4975 }],
] as const)
  test(`a handle of ${geometryType} stops where the shape would break`, () => {
    const adjusts = [adjustOf(id, start[0], start[1])]
    const moved = adjustGeneratorRegistry[geometryType]!.generateAdjust({
      w,
      h,
      adjusts,
      id,
      pressed: adjusts[0],
      dx,
      dy,
    })
    for (const [scale, value] of Object.entries(expected)) expect(moved[0]).toHaveProperty(scale, expect.closeTo(value))
  })
