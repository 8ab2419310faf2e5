import type { Rect } from './types'

/** The native window around a page's content, with the frame that the page draws in between. */
export interface WindowBox {
  left: number
  top: number
  width: number
  height: number
  /** Distance from each side of the native window to the content. */
  paddingTop?: number
  paddingRight?: number
  paddingBottom?: number
  paddingLeft?: number
  background?: string
  boxShadow?: string
  border?: string
}

/** Linux windows can't be transparent, so they get a thin border where others have a soft shadow. */
export function getBoxStyle(rect: Rect, shadow: boolean, isLinux: boolean): WindowBox {
  if (!shadow) return { width: rect.width, height: rect.height, left: rect.x, top: rect.y }
  return isLinux
    ? {
        ...grow(rect, 1),
        ...padding(0),
        background: '#fff',
        boxShadow: '0 0 2px 0px #C9CDD4',
        border: '1px solid #C9CDD4',
      }
    : {
        ...grow(rect, 20),
        ...padding(20),
        background: 'transparent',
        boxShadow: '0 0 20px 0px rgba(25, 29, 38, 0.15)',
      }
}

const grow = (rect: Rect, by: number) => ({
  width: rect.width + 2 * by,
  height: rect.height + 2 * by,
  left: rect.x - by,
  top: rect.y - by,
})

const padding = (by: number) => ({ paddingTop: by, paddingRight: by, paddingBottom: by, paddingLeft: by })
