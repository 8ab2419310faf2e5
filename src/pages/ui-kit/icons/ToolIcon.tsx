import { forwardRef } from 'react'
import type { IconProps } from './createIcon'
import { phosphorPaths } from './phosphorPaths'

export type ToolIconName = keyof typeof phosphorPaths

export interface ToolIconProps extends IconProps {
  name: ToolIconName
  /** The tool is running or its page is open: its filled drawing, where it has one. */
  active?: boolean
}

/** The icons of tools, menus and navigation, as high as the text around them. */
export const ToolIcon = forwardRef<SVGSVGElement, ToolIconProps>(function ToolIcon({ name, active, ...props }, ref) {
  const drawings: { regular?: string; fill?: string; bold?: string } = phosphorPaths[name]
  return (
    <svg
      className="pa-icon"
      viewBox="0 0 256 256"
      width="1em"
      height="1em"
      fill="currentColor"
      style={{ verticalAlign: '-0.125em' }}
      {...props}
      ref={ref}
    >
      <path d={(active && drawings.fill) || drawings.regular || drawings.bold} />
    </svg>
  )
})
