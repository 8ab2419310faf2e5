import { forwardRef, memo, type ReactNode, type SVGProps } from 'react'

export type IconProps = Omit<SVGProps<SVGSVGElement>, 'ref'>

/** In a line of text the picture hangs a little below the baseline, like the letters' own descenders. */
const inText = { verticalAlign: '-0.125em' }

/** An icon of the height and colour of the text around it. What the caller passes wins over these defaults. */
export function createIcon(name: string, viewBox: string, drawing: ReactNode) {
  const Icon = forwardRef<SVGSVGElement, IconProps>((props, ref) => (
    <svg
      className="pa-icon"
      viewBox={viewBox}
      width="1em"
      height="1em"
      fill="currentColor"
      style={inText}
      {...props}
      ref={ref}
    >
      {drawing}
    </svg>
  ))
  Icon.displayName = name
  return memo(Icon)
}
