import type { Point, Size } from '../../../kernel/base/PositionInfo'
import { flipPathBoth, flipPathHorizontal, flipPathVertical } from '../../../kernel/utils/paths'
import { EMirrorType } from '../../../save-info/elements/elementPartParsers'
import type { ShapePath } from '../records/ShapeRecord'
import { scalePathToSize } from './outlinePaths'

const flips = {
  [EMirrorType.HorizontalMirror]: flipPathHorizontal,
  [EMirrorType.VerticalMirror]: flipPathVertical,
  [EMirrorType.HorizontalAndVerticalMirror]: flipPathBoth,
}

/** The element's own mirror takes the place of the flip that it was imported with. */
export function flipPathByMirror(path: string, isMirror: boolean, center: Point, mirrorType?: EMirrorType): string {
  if (isMirror) return flipPathHorizontal(path, center)
  return mirrorType ? flips[mirrorType](path, center) : path
}

/** Parts without a size are in the element's own units. */
export function scaleShapePathList(parts: readonly ShapePath[], { width, height }: Size): ShapePath[] {
  return parts.map((part) => {
    const from = { width: part.width || width, height: part.height || height }
    const isSameSize = from.width === width && from.height === height
    return isSameSize ? part : { ...part, path: scalePathToSize({ ...from, path: part.path }, { width, height }) }
  })
}
