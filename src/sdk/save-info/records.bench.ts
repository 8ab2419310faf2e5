/*
 * Measures how long a slide of 100 elements takes to read and to write. Both figures are reported
 * beside the time that `JSON.stringify` needs for the same slide, and writing must stay below a
 * multiple of it.
 */
import { expect, test } from 'vitest'
import { fadeIn, shapeElement, textElement } from '../../../standins/courseware/slideElements'
import { medianMs, report } from '../../../tools/benchmark'
import { testParsers } from '../testing/testParsers'
import { SlideSaveInfoParser } from './document/SlideSaveInfoParser'

const box = { x: 1, y: 2, width: 3, height: 4 }

const elements = Array.from({ length: 100 }, (_, index) => {
  const place = { id: `e${index}`, ...box }
  // Odd places get two-paragraph texts and even ones animated shapes, 50 of each, so both kinds
  // weigh the same.
  if (index % 2) return textElement('第一段\n第二段', place)
  return shapeElement('Rectangle', 'M0 0L1 1', { ...place, animations: [fadeIn(`a${index}`, index)] })
})
const slide = { Slide: { Id: 's1', Width: 1280, Height: 720, Elements: elements } }

test('a slide between its stored form and its records', async (context) => {
  const { options } = testParsers()
  const floor = await medianMs(100, () => JSON.stringify(slide))
  const reading = await medianMs(100, () => SlideSaveInfoParser.parse(slide, options))
  report(context, { name: 'read a slide of 100 elements', figure: reading, floor, unit: 'ms' })

  const record = SlideSaveInfoParser.parse(slide, options)
  const writing = await medianMs(100, () => SlideSaveInfoParser.deparse(record, options))
  report(context, { name: 'write a slide of 100 elements', figure: writing, floor, unit: 'ms' })
  // The limit is relative, so that a slow machine raises both sides. If the floor is 0.2 ms,
  // writing must take less than 6 ms.
  expect(writing).toBeLessThan(30 * floor)
})
