/*
 * Draws a straight progress bar: a trail of measured size, in it a bar whose width is the
 * percentage, and optionally a success bar over that. Children follow the trail. Both percentages
 * pass through the same clamping, and nothing is kept between drawings.
 */
import type { CSSProperties, ReactNode } from 'react'
import { joinClasses } from '../joinClasses'
import styles from './Progress.module.css'

export interface ProgressProps {
  /** 0 to 100; what lies outside counts as the nearer end. */
  percent?: number
  strokeWidth?: number
  /** A number is width and height; of a pair, a width of -1 fills the line. */
  size?: 'default' | 'small' | number | [width: number | string, height?: number]
  /** A colour or a gradient. */
  strokeColor?: string
  trailColor?: string
  strokeLinecap?: 'round' | 'square' | 'butt'
  /** A second bar over the first. */
  success?: { percent?: number; strokeColor?: string }
  direction?: 'ltr' | 'rtl'
  className?: string
  style?: CSSProperties
  children?: ReactNode
}

/**
 * `|| 0` catches NaN, which `Math.max` passes on. So 130 becomes 100, while -5, NaN and an absent
 * value become 0.
 */
const clamp = (percent = 0) => Math.min(Math.max(percent, 0) || 0, 100)

function measure(size: ProgressProps['size'], strokeWidth?: number) {
  // A number or a pair settles the height by itself, and `strokeWidth` is then ignored. [-1] gives
  // the full width and a height of 8.
  if (typeof size === 'number') return { width: size, height: size }
  if (Array.isArray(size)) return { width: size[0] === -1 ? '100%' : size[0], height: size[1] ?? 8 }
  // `strokeWidth` goes before the named size: "small" is 6 high, but 4 with a `strokeWidth` of 4.
  return { width: '100%', height: strokeWidth ?? (size === 'small' ? 6 : 8) }
}

export function Progress(props: ProgressProps) {
  const { percent, strokeLinecap = 'round', strokeColor, trailColor, success, direction } = props
  const { width, height } = measure(props.size, props.strokeWidth)
  // A radius larger than half the height is scaled down by the browser, which leaves round ends.
  // "square" and "butt" both give plain corners.
  const borderRadius = strokeLinecap === 'round' ? 100 : 0
  return (
    <div className={joinClasses(styles.progress, props.className)} style={props.style} dir={direction}>
      <div
        className={styles.trail}
        style={{ width, height, borderRadius, background: trailColor }}
        role="progressbar"
        aria-valuenow={clamp(percent)}
      >
        <div className={styles.bar} style={{ width: `${clamp(percent)}%`, borderRadius, background: strokeColor }} />
        {success?.percent !== undefined && (
          <div
            className={styles.bar}
            style={{ width: `${clamp(success.percent)}%`, borderRadius, background: success.strokeColor }}
          />
        )}
      </div>
      {props.children}
    </div>
  )
}
