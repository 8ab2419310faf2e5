/*
 * Clips an element's content to its stored mask path and outlines the regions still hidden. Both
 * exported views end in `RegionMask` and differ in the size and scale they hand it: one takes the
 * paths as fitting the current size, the other stretches them from the size at which resizing
 * started.
 */
import { useMemo, useState, type ReactNode } from 'react'
import type { ElementModel } from '../../model/ElementModel'
import { MaskBox } from './MaskBox'
import { HiddenRegions, pathOutsideRegions, type Scale } from './maskPaths'
import { useMaskResize } from './useMaskResize'

interface RegionMaskProps {
  model: ElementModel
  children?: ReactNode
}

/** Hides parts of the element, such as words of a text. While editing, the element itself fits them to its size. */
export function RegionMaskView({ model, children }: RegionMaskProps) {
  return (
    <RegionMask model={model} size={sizeOf(model)} scale={{ x: 1, y: 1 }}>
      {children}
    </RegionMask>
  )
}

export function ResizableRegionMask({ model, children }: RegionMaskProps) {
  // Without a start size from the hook, the current size is used. The scale carries the stored
  // paths over to the present size: with `scale.x` at 2, a point at x 10 is drawn at x 20.
  const { start = sizeOf(model), scale } = useMaskResize(model)
  return (
    <RegionMask model={model} size={start} scale={scale}>
      {children}
    </RegionMask>
  )
}

const sizeOf = ({ data }: ElementModel) => data.getSome(['width', 'height'])

/** `size` is the one that the stored paths were made for. */
function RegionMask({
  model,
  size,
  scale,
  children,
}: RegionMaskProps & { size: { width: number; height: number }; scale: Scale }) {
  // Trimming turns a path of blanks into the empty string, so that `outside` takes its place
  // below.
  const clipPath = model.data.getIn('maskClipPath')?.trim() ?? ''
  const regions = model.data.getIn('originMaskClipPath') ?? []
  const { width, height } = size
  // The joined text stands for the regions' content, so a new array with equal paths doesn't have
  // the outside path computed again.
  const regionKey = regions.join()
  // oxlint-disable-next-line react/exhaustive-deps
  const outside = useMemo(() => pathOutsideRegions({ width, height }, regions), [width, height, regionKey])
  const [hiddenRegions] = useState(() => new HiddenRegions())
  return (
    <div className="element-mask-wrapper">
      <svg className="orvu-mask-outlines">
        {hiddenRegions.find(regions, clipPath).map((path) => (
          <path key={path} d={path} transform={`scale(${scale.x} ${scale.y})`} />
        ))}
      </svg>
      <MaskBox {...sizeOf(model)} path={clipPath || outside} scale={scale}>
        {children}
      </MaskBox>
    </div>
  )
}
