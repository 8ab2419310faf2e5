import type { Size } from '@shared/geometry'

/** The size of a picture made to fit into part of a box. It is never made larger. */
export function fitInside({ width, height }: Size, box: Size, ratio = 2 / 3): Size {
  const scale = Math.min(1, (ratio * box.width) / width, (ratio * box.height) / height)
  return { width: width * scale, height: height * scale }
}
