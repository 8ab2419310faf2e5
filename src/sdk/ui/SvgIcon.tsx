import type { ComponentType, HTMLAttributes, SVGProps } from 'react'
import './SvgIcon.css'

export interface SvgIconProps extends Omit<HTMLAttributes<HTMLSpanElement>, 'children'> {
  /** The address of a picture, a symbol that is on the page, or an icon view. */
  svg: string | { id: string } | ComponentType<SVGProps<SVGSVGElement>>
  fill?: string
  /** Pixels. */
  width?: number
  height?: number
  svgProps?: SVGProps<SVGSVGElement>
}

function Drawing({ svg, svgProps }: Pick<SvgIconProps, 'svg' | 'svgProps'>) {
  if (typeof svg === 'string') return <img className="svg-item" src={svg} alt="image-icon" />
  if (typeof svg === 'object' && 'id' in svg)
    return (
      <svg className="svg-item">
        <use href={`#${svg.id}`} />
      </svg>
    )
  const Icon = svg
  return <Icon className="svg-item" {...svgProps} />
}

export function SvgIcon({
  svg,
  svgProps,
  fill,
  width,
  height,
  className = 'svg-wrapper',
  style,
  ...box
}: SvgIconProps) {
  const size = { ...(fill && { fill }), ...(width && { width }), ...(height && { height }) }
  return (
    <span {...box} className={className} style={{ ...size, ...style }}>
      <Drawing svg={svg} svgProps={svgProps} />
    </span>
  )
}
