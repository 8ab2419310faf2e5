// Durations are stored in ticks of 100 nanoseconds.

export function ticksToSeconds(ticks: unknown): number {
  const seconds = Number(ticks) / 10_000_000
  return Number.isNaN(seconds) ? 0 : seconds
}

export function ticksToMilliseconds(ticks: number): number {
  return ticks / 10_000
}
