import { useMemo, type CSSProperties, type ReactNode } from 'react'
import type { Size } from '../../kernel/base/PositionInfo'
import { os } from '../../kernel/utils/os'
import { uuid } from '../../kernel/utils/uuid'
import type { Scale } from './maskPaths'

interface MaskBoxProps extends Size {
  /** What shows of the content, in the element's units. Without one all of it does. */
  path?: string
  scale: Scale
  style?: CSSProperties
  children?: ReactNode
}

/** Shows its content inside the path only. */
export function MaskBox({ width, height, path, scale, style, children }: MaskBoxProps) {
  const clip = useClip(path, scale)
  return (
    <>
      <div className="element-mask" style={{ width, height, ...clip?.style, ...style }}>
        {children}
      </div>
      {clip?.definition}
    </>
  )
}

function useClip(path: string | undefined, { x, y }: Scale) {
  return useMemo(() => {
    if (!path) return undefined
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
  }, [path, x, y])
}

const styleOf = (clipPath: string): CSSProperties => ({ clipPath, WebkitClipPath: clipPath })
