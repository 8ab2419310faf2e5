/*
 * Shows an element only inside its clip path, by way of a MaskBox that also gets the scale from
 * useMaskResize. While there is no path, the element is hidden and a dashed frame marks its place.
 */
import type { ReactNode } from 'react'
import type { ElementModel } from '../../model/ElementModel'
import { MaskBox } from './MaskBox'
import { useMaskResize } from './useMaskResize'

/** Marks the place of a hidden element. */
const frame = `url("data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="100%" height="100%">' +
    '<rect width="100%" height="100%" fill="none" stroke="#CCCCCC" stroke-width="4" stroke-dasharray="6,14" stroke-dashoffset="0" stroke-linecap="square"/>' +
    '</svg>',
)}")`

/** Hides the whole element but for what the eraser has revealed. */
export function ClipMask({ model, children }: { model: ElementModel; children?: ReactNode }) {
  const { width, height, maskClipPath } = model.data.getSome(['width', 'height', 'maskClipPath'])
  const { scale } = useMaskResize(model)
  // A path of nothing but spaces counts as none. The children are then hidden by visibility, so
  // they stay mounted and keep their layout.
  const path = maskClipPath?.trim()
  return (
    <MaskBox {...{ width, height, path, scale }} style={path ? undefined : { backgroundImage: frame }}>
      <div style={{ visibility: path ? 'visible' : 'hidden' }}>{children}</div>
    </MaskBox>
  )
}
