/*
 * Draws an outline for each region that `HiddenRegions` finds for the element's original regions
 * and its current clip path, scaled like the mask.
 */
import { useState } from 'react'
import type { ElementModel } from '../../model/ElementModel'
import { HiddenRegions, type Scale } from './maskPaths'

/** Around each region that is still wholly hidden. */
export function MaskOutlines({ model: { data }, scale }: { model: ElementModel; scale: Scale }) {
  // The initializer runs once, so renders share one instance.
  const [hiddenRegions] = useState(() => new HiddenRegions())
  const regions = data.getIn('originMaskClipPath') ?? []
  return (
    <svg className="orvu-mask-outlines">
      {hiddenRegions.find(regions, data.getIn('maskClipPath')?.trim() ?? '').map((path) => (
        <path key={path} d={path} transform={`scale(${scale.x} ${scale.y})`} />
      ))}
    </svg>
  )
}
