import type { WindowPlan } from '../types.ts'

/** What the feature string of `window.open` says about the native window. Keys that aren't ours are left to the caller. */
export function planFromFeatures(features: string): Partial<WindowPlan> {
  const given = new Map(
    features.split(',').map((pair) => pair.split('=').map((part) => part.trim()) as [string, string]),
  )
  const number = (...keys: string[]) => {
    const text = keys.map((key) => given.get(key)).find(Boolean)
    return text === undefined || Number.isNaN(Number(text)) ? undefined : Number(text)
  }
  const flag = (key: string) => {
    if (!given.has(key)) return undefined
    return !['false', 'no', '0'].includes(given.get(key)!)
  }
  return withoutGaps({
    width: number('width', 'innerWidth'),
    height: number('height', 'innerHeight'),
    left: number('left', 'screenX', 'x'),
    top: number('top', 'screenY', 'y'),
    minWidth: number('minWidth'),
    minHeight: number('minHeight'),
    frame: flag('frame'),
    resizable: flag('resizable'),
    fullscreen: flag('fullscreen'),
    alwaysOnTop: flag('alwaysOnTop'),
    alwaysOnTopLevel: given.get('alwaysTopLevel'),
    skipTaskbar: flag('skipTaskbar'),
    show: flag('show'),
  })
}

/** The features that the browser itself understands. `popup` keeps the toolbar away. */
export function nativeFeatures({ width, height, left, top }: WindowPlan, ...more: string[]): string {
  // A window without a size is never to be seen, but the browser shows it for a moment, and takes 0 for its usual size.
  const atLeastOne = (length?: number) => (length === 0 ? 1 : length)
  const sizes = Object.entries(withoutGaps({ width: atLeastOne(width), height: atLeastOne(height), left, top }))
  return ['popup', ...more, ...sizes.map(([key, value]) => `${key}=${Math.round(Number(value))}`)].join(',')
}

const withoutGaps = <T extends object>(record: T) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)) as T
