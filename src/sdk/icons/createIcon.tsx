import type { SVGProps } from 'react'

export interface IconProps extends SVGProps<SVGSVGElement> {
  /** Class names from a style sheet of the caller's. Only icons that scale take theirs. */
  styles?: { icon?: string }
}

interface IconLook {
  /** Pixels. */
  width: number
  height?: number
  /** Painted with the fill that the icon is given or inherits. */
  isUncolored?: boolean
}

/**
 * An icon that is laid out in pixels: another width or height enlarges or crops its ground, the drawing keeps its size.
 * `drawing` is SVG markup of ours.
 */
export function createIcon(drawing: string, { width, height = width, isUncolored }: IconLook) {
  const look = { width: String(width), height: String(height), ...(!isUncolored && { fill: 'none' }) }
  return function Icon({ styles: _styles, ...props }: IconProps) {
    return <svg xmlns="http://www.w3.org/2000/svg" {...look} {...props} dangerouslySetInnerHTML={{ __html: drawing }} />
  }
}

/** An icon that grows with its width and height, drawn in a square of 1024. */
export function createScalingIcon(drawing: string) {
  return function ScalingIcon({ styles, ...props }: IconProps) {
    return (
      <svg
        xmlns="http://www.w3.org/2000/svg"
        width="200"
        height="200"
        viewBox="0 0 1024 1024"
        className={styles?.icon ?? 'icon'}
        {...props}
        dangerouslySetInnerHTML={{ __html: drawing }}
      />
    )
  }
}
