import { expect } from 'vitest'
import type { SaveRecord } from '../kernel/base/SaveRecord'
import type { ComponentDescriptor } from '../kernel/ids/ComponentDescriptor'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IStageService } from '../kernel/ids/IStageService'
import { testStage } from './testStage'

/**
 * Shows shapes of 100 x 100 on one slide, and lets the pointer at them. Each unit of the slide is a pixel of the page;
 * `at` tells where a point of the slide lies there. Close it when the test ends.
 */
export async function pointerStage(
  editMode: 'play' | 'edit',
  shapes: SaveRecord[],
  components?: readonly ComponentDescriptor[],
) {
  const stage = testStage({ slides: 1, editMode, components })
  const { get, addElement } = stage.kernel
  get(IStageService).resizeImmediately({ width: 1280, height: 720 })
  get(ISlideService).setSlideZoom(1280 / 900)
  const elements = shapes.map((fields) => addElement({ _type: 'Shape', ...fields }))
  stage.show()
  stage.takePointer()
  // Only elements are told of when they are drawn.
  await expect
    .poll(() => (shapes.length > 0 ? stage.rendered.mock.calls.length : document.querySelector('#slideContainer')))
    .toBeTruthy()
  const corner = get(ISlideService).getSlidePosition()
  return { ...stage, elements, get, at: (x: number, y: number) => ({ x: corner.x + x, y: corner.y + y }) }
}
