/*
 * Draws progress as an SVG ring: a full circle for the track, and over it a second one of the same
 * geometry whose dash shows the share done.
 */
import styles from './Progress.module.css'

export interface CircleProgressProps {
  /** 0 to 100. */
  percent?: number
  size?: number
  strokeWidth?: number
  /** The percentage stands in the ring. */
  showInfo?: boolean
  /** Colour of the track. */
  circleOneStroke?: string
  /** Colour of the bar. */
  circleTwoStroke?: string
}

export function CircleProgress(props: CircleProgressProps) {
  const { percent = 0, size = 16, strokeWidth = 2, showInfo } = props
  const { circleOneStroke = '#F3F4F7', circleTwoStroke = '#35A0FF' } = props
  // A stroke lies half inside and half outside its radius. Size 16 with width 2 gives 7, so the
  // outer edge at 8 just touches the picture's border.
  const radius = (size - strokeWidth) / 2
  // The bar is one dash of this length, shifted back by the share not done. Radius 7 gives about
  // 44, and 25 percent shifts by 33 and leaves 11 visible.
  const circumference = 2 * Math.PI * radius
  const circle = { cx: size / 2, cy: size / 2, r: radius, strokeWidth, fill: 'none' }
  return (
    <svg className={styles.ring} width={size} height={size} viewBox={`0 0 ${size} ${size}`}>
      <circle {...circle} stroke={circleOneStroke} />
      {percent > 0 && (
        <circle
          {...circle}
          className={styles.ringBar}
          stroke={circleTwoStroke}
          strokeLinecap="round"
          strokeDasharray={circumference}
          strokeDashoffset={circumference * (1 - percent / 100)}
        />
      )}
      {showInfo && (
        <text className={styles.ringInfo} x="50%" y="50%" fontSize={size * 0.28}>
          {percent}%
        </text>
      )}
    </svg>
  )
}
