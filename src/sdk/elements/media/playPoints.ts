import type { TimeSpan } from '../../save-info/values/TimeSpanParser'

const MAX_PLAY_POINTS = 5
const TICKS_PER_SECOND = 10_000_000

const timeSpan = (ticks: number): TimeSpan => ({ _type: 'TimeSpan', ticks })

export const isFull = (points: readonly TimeSpan[]) => points.length >= MAX_PLAY_POINTS

/** Marks the whole second that is playing. The same list when it is marked already or no more points fit. */
export function addPlayPoint(points: TimeSpan[], seconds: number): TimeSpan[] {
  const ticks = Math.floor(seconds) * TICKS_PER_SECOND
  if (isFull(points) || points.some((point) => point.ticks === ticks)) return points
  return [...points, timeSpan(ticks)].toSorted((a, b) => a.ticks - b.ticks)
}

export function playPointSeconds({ ticks }: TimeSpan): number {
  return Math.round(ticks / TICKS_PER_SECOND)
}

/** Minutes and seconds. A lesson of hours is counted in minutes too. */
export function timeText(seconds: number): string {
  const whole = Math.floor(seconds)
  const two = (value: number) => String(value).padStart(2, '0')
  return `${two(Math.floor(whole / 60))}:${two(whole % 60)}`
}
