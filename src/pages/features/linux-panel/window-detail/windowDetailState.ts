import type { DesktopPicture } from '@shared/channels/linuxPanel'
import type { Size, WindowPosition } from '@shared/window-geometry'
import { screenGap } from '../panelWindows'

export interface WindowPicture {
  id: string
  title: string
  iconPath: string
  image: DesktopPicture
}

/** What the window with an application's pictures is shown with. */
export interface WindowDetailState {
  /** The middle of the window. */
  position: { x: number }
  appId: string
  data: WindowPicture[]
  /** Resting on a picture shows its window on the whole screen. */
  supportPreview: boolean
}

const margin = 16
const titleHeight = 36

/** Wide enough for all pictures, as long as the screen is. */
export function placeDetail(
  { position, data }: WindowDetailState,
  screenWidth: number,
): Size & { position: WindowPosition } {
  const allWidth = data.reduce((sum, { image }) => sum + image.width + margin, 0)
  const width = Math.min(allWidth, screenWidth)
  const height = Math.max(...data.map(({ image }) => image.height)) + margin + titleHeight
  const left = Math.max(screenGap, Math.round(position.x - width / 2))
  return { width, height, position: { left, bottom: screenGap } }
}
