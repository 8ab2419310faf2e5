import { getBoxStyle } from '@shared/window-geometry'
import type { ChildWindowObject } from '../types'

interface FrameStyles {
  /** Of the document element. */
  page: { width: string; height: string; margin: string }
  body: {
    border: string
    background: string
    boxShadow: string
    borderRadius: string
    overflow: string
  }
}

/** What a page draws between its content and the edge of the native window. */
export function windowFrameStyles(currentWindow: ChildWindowObject, isLinux: boolean): FrameStyles {
  if (currentWindow.isMaximize() || currentWindow.isFullScreen())
    return {
      page: { width: 'calc(100vw)', height: 'calc(100vh)', margin: '0' },
      body: { border: '', background: '', boxShadow: '', borderRadius: '0px', overflow: '' },
    }

  const { shadow, borderRadius = 0 } = currentWindow.getOptions()
  const box = getBoxStyle(currentWindow.getRect(), Boolean(shadow), isLinux)
  const { paddingLeft = 0, paddingRight = 0, paddingTop = 0, paddingBottom = 0 } = box
  return {
    page: {
      width: `calc(100vw - ${paddingLeft + paddingRight}px)`,
      height: `calc(100vh - ${paddingTop + paddingBottom}px)`,
      margin: `${paddingTop}px ${paddingRight}px ${paddingBottom}px ${paddingLeft}px`,
    },
    body: {
      border: box.border ?? '',
      background: box.border ? box.background! : '',
      boxShadow: box.border ? '' : (box.boxShadow ?? ''),
      borderRadius: isLinux ? '' : `${borderRadius}px`,
      overflow: !isLinux && borderRadius > 0 ? 'hidden' : '',
    },
  }
}
