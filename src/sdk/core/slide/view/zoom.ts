import { os } from '../../../kernel/utils/os'

const LARGEST_ZOOM = 4
const SMALLEST_ZOOM = 0.25

/** The zoom after one gesture: finer steps below 1 than above, and a rest at every full tenth. */
export function nextZoom(zoom: number, direction: 'in' | 'out', step = os.isMobile ? 0.06 : 0.03): number {
  const change = Math.ceil(zoom % (LARGEST_ZOOM + 1)) * step
  let next = direction === 'in' ? zoom + change : zoom - change
  // Rounded half up to two decimals.
  const beyondTenth = Math.round((next % 0.1) * 100) / 100
  if (beyondTenth < 0.03) next = 0.1 * Math.round(next / 0.1)
  return Math.min(Math.max(next, SMALLEST_ZOOM), LARGEST_ZOOM)
}
