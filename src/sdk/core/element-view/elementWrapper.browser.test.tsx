/*
 * Draws elements through the real container and wrapper in a browser and checks where they land
 * and which copies and styles result. `draw` builds a kernel with a plain `Dot` element, renders
 * it and returns ways to measure it. Changes made by the controller's moving and turning events
 * are measured at once, because they are written straight to the styles; those that need a new
 * render are polled.
 */
import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { afterEach, expect, test } from 'vitest'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { containerHOC as ElementContainer } from '../../kernel/container/containerHOC'
import { createEffectData } from '../../model/elementEffects'
import { testKernel } from '../../testing/testKernel'
import { Default } from '../registry/DefaultElement'
import { reflectionStyle } from './ElementEffects'
import { ElementWrapper } from './ElementWrapper'
import { useIsShadowCopy } from './ShadowCopy'

let root: Root
afterEach(() => root.unmount())

/**
 * Counts the calls of `Dot`, shadow copies included; `draw` sets it back to zero.
 */
let drawings: number

function Dot() {
  drawings++
  return <b data-copy={useIsShadowCopy()} style={{ display: 'block', width: 100, height: 50, background: 'red' }} />
}

function draw(fields: SaveRecord) {
  drawings = 0
  const kernel = testKernel({ components: [{ ...Default, type: 'Dot', renderer: Dot }] })
  const element = kernel.addElement({ _type: 'Dot', x: 100, y: 100, width: 100, height: 50, ...fields })
  const slide = document.body.appendChild(document.createElement('div'))
  slide.style.cssText = 'position: absolute; left: 0; top: 0'
  root = createRoot(slide)
  // Rendering synchronously puts the element into the DOM before `draw` returns, so tests can
  // measure it right away.
  flushSync(() => root.render(<ElementContainer id={element.id} innerHOC={ElementWrapper} />))
  const place = () => {
    // The first `b` is the element itself, as its shadow copies come later in the document. The
    // rectangle is the upright one around the turned box, rounded to whole pixels.
    const { x, y, width, height } = slide.querySelector('b')!.getBoundingClientRect()
    return [x, y, width, height].map(Math.round)
  }
  return { element, slide, place }
}

test('a drag moves the element without drawing it again, and both ends of a drag put it right', async () => {
  const { element, place } = draw({ rotation: 90 })
  // The box of 100 by 50 at (100, 100) has its centre at (150, 125). Turned by 90 degrees it
  // measures 50 by 100 around the same centre, hence the corner (125, 75).
  expect(place()).toEqual([125, 75, 50, 100])
  element.ctrlElement.movingElement({ x: 30, y: -10 })
  expect(place()).toEqual([155, 65, 50, 100])
  // Checked before the drag ends, while the shift has gone into the transform alone.
  expect(drawings).toBe(1)

  element.ctrlElement.endMove()
  await expect.poll(place).toEqual([155, 65, 50, 100])
  element.ctrlElement.movingElement({ x: 200, y: 0 })
  // With `true` the move is dropped: the element returns to where the first drag left it, not 200
  // further right.
  element.ctrlElement.endMove(true)
  await expect.poll(place).toEqual([155, 65, 50, 100])
})

test('a turn in progress is shown, and forgotten when nothing comes of it', async () => {
  const { element, place } = draw({})
  element.ctrlElement.rotatingElement({ id: element.id, x: 50, y: 100, rotation: 90 })
  // The turn also moves the box to (50, 100), so the centre is (100, 125) and the upright corner
  // (75, 75).
  expect(place()).toEqual([75, 75, 50, 100])
  // The turn was never stored in the model, so a new render writes the old place and rotation
  // back.
  element.ctrlElement.forceUpdate()
  await expect.poll(place).toEqual([100, 100, 100, 50])
})

test('shadows are second drawings behind the element, and a masked-out element has none', async () => {
  const shadow = { _type: 'DropShadow', offset: 4, opacity: 0.5, blurRadius: 8, angle: 135 }
  const effects = [{ ...shadow, shadowBrush: { _type: 'ColorBrush', color: '#00ff00' } }]
  const { element, slide } = draw({ effects })
  const copies = () => [...slide.querySelectorAll('b')].map(({ dataset }) => dataset.copy)
  expect(copies()).toEqual(['false', 'true'])
  const { style } = slide.querySelector<HTMLElement>('.orvu-shadow')!
  // An offset of 4 along a diagonal is about 2.83 on each axis, which gives 3px. The blur radius
  // of 8 becomes a blur of 2px.
  expect([style.left, style.top, style.opacity]).toEqual(['3px', '3px', '0.5'])
  expect(style.filter).toMatch(/^url\(.+\) blur\(2px\)$/)

  element.ctrlElement.addMask()
  await expect.poll(copies).toEqual(['false'])
})

test('a new reflection fades with the distance from the element', () => {
  // The mask is clear down to 80% of the height and strongest at the bottom edge, which lies
  // nearest to the element once mirrored.
  expect(reflectionStyle(createEffectData('Reflection'))).toBe(
    'below 0px linear-gradient(180deg, rgba(0, 0, 0, 0) 80%, rgba(0, 0, 0, 0.3) 100%)',
  )
})

test('a reflection shows the element below itself, fading along its mask', () => {
  const gradientStops = [
    { color: 'rgba(0,0,0,0.5)', offset: 0 },
    { color: 'black', offset: 1 },
  ]
  const opacityMask = { startPoint: { x: 0, y: 0 }, endPoint: { x: 1, y: 0 }, gradientStops }
  const { slide } = draw({ effects: [{ _type: 'Reflection', offsetY: 3, opacity: 0.5, opacityMask }] })
  const { style } = slide.querySelector<HTMLElement>('.orvu-reflection')!
  // The effect's opacity multiplies that of each stop: 0.5 × 0.5 gives 0.25, and opaque black
  // gives 0.5. A gradient from (0, 0) to (1, 0) runs to the right, which is 90deg in CSS.
  expect(style.getPropertyValue('-webkit-box-reflect')).toContain(
    'below 3px linear-gradient(90deg, rgba(0, 0, 0, 0.25) 0%, rgba(0, 0, 0, 0.5) 100%)',
  )
})
