import { outlineOf } from '../../editing/element/elementOutline'
import type { Point, Rect, Size } from '../../kernel/base/PositionInfo'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { unionOfRects } from '../../kernel/utils/rectangles'
import type { Effect } from '../../model/elementEffects'
import type { ElementModel } from '../../model/ElementModel'

/** An element as its effects see it: lengths in slide units, points from the top left corner of its unturned box. */
export interface ElementMeasures {
  width: number
  height: number
  /** The upright box around the turned element. */
  bounding: Rect
  /** All that is drawn of the element, shadows and reflections included. */
  drawn: Rect
  slide: Size
  /** The upright box around the element as it is seen on the slide. */
  onSlide: Rect
  /** How far the groups around it are turned, and the effects with them. */
  groupRotation: number
  /** By which the content is shifted. */
  offset: Point
}

export function measureElement(element: ElementModel, slide: Size): ElementMeasures {
  const { data, ctrlElement } = element
  const { x, y, width, height, offsetX, offsetY } = data.getSome(['x', 'y', 'width', 'height', 'offsetX', 'offsetY'])
  const outline = ctrlElement.getBoundingRect(undefined, false)
  const bounding = { ...outline, x: outline.x - x, y: outline.y - y }
  const place = serviceAccessor.elementService.getPositionInfo(element.id)
  return {
    width,
    height,
    bounding,
    // Only some effects ask, and outlines take time to build.
    get drawn() {
      // The tail of a speech bubble lies outside of the element's box.
      const all = unionOfRects([outline, outlineOf(element).bounds])
      const reach = shadowReach(data.getIn('style')?.effects ?? data.getIn('effects') ?? [], bounding)
      return {
        x: all.x - x - reach,
        y: all.y - y - reach,
        width: all.width + 2 * reach,
        height: all.height + 2 * reach,
      }
    },
    slide,
    onSlide: ctrlElement.getBoundingRect(place, false),
    groupRotation: place.rotation - data.get('rotation'),
    offset: { x: offsetX ?? 0, y: offsetY ?? 0 },
  }
}

/** How far shadows and reflections reach out of the element at most. */
function shadowReach(effects: readonly Effect[], { height }: Size) {
  return Math.max(
    0,
    ...effects.map((effect) => {
      if (effect._type === 'DropShadow') return effect.offset + effect.blurRadius
      if (effect._type === 'Reflection' || effect._type === 'PerspectiveShadow') return height + effect.offsetY
      return 0
    }),
  )
}
