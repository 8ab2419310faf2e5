/*
 * Checks what resizing a line does to its turning point, with a turned element in a test kernel.
 * The helper attaches the integration, resizes the element from 200 to 400 units and returns the
 * origin with its slide positions before and after.
 */
import { expect, test } from 'vitest'
import type { Point } from '../../../kernel/base/PositionInfo'
import { IElementService } from '../../../kernel/ids/IElementService'
import { testKernel } from '../../../testing/testKernel'
import { rotateOriginOnSlide } from '../MultiElementRotateController'
import { LineRotateOriginIntegration } from './LineRotateOriginIntegration'

/** Ends 20 units before either side. */
class LineIntegration extends LineRotateOriginIntegration {
  getEndPoints(): [Point, Point] {
    const { width } = this.elementModel!.ctrlElement.getPositionInfo()
    return [
      { x: 20, y: 50 },
      { x: width - 20, y: 50 },
    ]
  }
}

function resizedLine(rotateOrigin: Point) {
  const { get, addElement } = testKernel()
  const line = addElement({ x: 100, y: 100, width: 200, height: 100, rotation: 90, rotateOrigin })
  const elementService = get(IElementService)
  const integration = new LineIntegration()
  // Initialised before the resize, so that the integration is in place when the size changes.
  integration.onWidgetInitialize(line)
  const before = rotateOriginOnSlide(elementService.getPositionInfo(line.id))
  elementService.updateSize(line.id, { width: 400, height: 100 })
  const after = rotateOriginOnSlide(elementService.getPositionInfo(line.id))
  integration.onWidgetDispose()
  return { origin: line.ctrlElement.getRotateOrigin(), before, after }
}

// The line runs from 20 to 180, so 60 lies (60 - 20) / 160 = 0.25 along it. Resized, it runs from
// 20 to 380: 20 + 0.25 * 360 = 110.
test('an origin on a line keeps its share of the length', () => {
  // A quarter of the way: 60 of 200 units, then 110 of 400.
  expect(resizedLine({ x: 0.3, y: 0.5 }).origin).toMatchObject({ x: 0.275, y: 0.5 })
})

// With a height of 100, y 2 lies at 200, far off the line at 50.
test('an origin beside a line keeps its place on the slide', () => {
  const { before, after } = resizedLine({ x: 0.5, y: 2 })
  expect([after.x, after.y]).toEqual([expect.closeTo(before.x), expect.closeTo(before.y)])
})
