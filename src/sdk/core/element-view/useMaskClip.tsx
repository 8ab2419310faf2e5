import { useMemo, type CSSProperties } from 'react'
import type { Size } from '../../kernel/base/PositionInfo'
import { os } from '../../kernel/utils/os'
import { uuid } from '../../kernel/utils/uuid'
import type { ElementModel } from '../../model/ElementModel'
import { pathOutsideRegions, type Scale } from './maskPaths'

interface MaskState {
  isMasked: boolean
  hasRegions: boolean
  /** The size that the stored paths were made for, while it isn't the element's own. */
  start?: Size
  scale: Scale
}

/** Marks the place of a hidden element. */
const frame = `url("data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="100%" height="100%">' +
    '<rect width="100%" height="100%" fill="none" stroke="#CCCCCC" stroke-width="4" stroke-dasharray="6,14" stroke-dashoffset="0" stroke-linecap="square"/>' +
    '</svg>',
)}")`

/** Has the content show only what isn't hidden, or what the eraser has revealed. Nothing without a mask. */
export function useMaskClip({ data }: ElementModel, { isMasked, hasRegions, start, scale }: MaskState) {
  const size: Size = data.getSome(['width', 'height'])
  const { width, height } = start ?? size
  const revealed = data.getIn('maskClipPath')?.trim() ?? ''
  const regions: readonly string[] = hasRegions ? (data.getIn('originMaskClipPath') ?? []) : []
  const regionKey = regions.join()
  const outside = useMemo(
    () => (hasRegions ? pathOutsideRegions({ width, height }, regions) : ''),
    // oxlint-disable-next-line react/exhaustive-deps
    [hasRegions, width, height, regionKey],
  )
  const path = isMasked ? revealed || outside : ''
  const { x, y } = scale
  const clip = useMemo(() => (path ? clipOf(path, { x, y }) : undefined), [path, x, y])
  if (!isMasked) return undefined
  return {
    className: path ? 'element-mask' : 'element-mask is-hidden',
    style: { ...size, ...(clip?.style ?? { backgroundImage: frame }) },
    definition: clip?.definition,
  }
}

function clipOf(path: string, { x, y }: Scale) {
  if (os.isSafari) return { style: styleOf(`path('${path}')`) }
  // Browsers go on drawing the old clip under an id that they know.
  const id = `mask-clip-${uuid()}`
  const definition = (
    <svg className="orvu-mask-clip" width="0" height="0">
      <clipPath id={id}>
        <path d={path} clipRule="nonzero" transform={`scale(${x} ${y})`} />
      </clipPath>
    </svg>
  )
  return { style: styleOf(`url(#${id})`), definition }
}

const styleOf = (clipPath: string): CSSProperties => ({ clipPath, WebkitClipPath: clipPath })
