import type { HTMLAttributes } from 'react'
import { CssDragArea } from './CssDragArea'
import { MoveDragArea } from './MoveDragArea'
import { NativeDragArea } from './NativeDragArea'
import { useCurrentWindow } from './useCurrentWindow'

export interface DragAreaProps extends HTMLAttributes<HTMLDivElement> {
  /** "css" marks a region, "native" also lets clicks through, anything else moves the window from the page. */
  dragWay?: 'css' | 'native' | 'move'
  disabled?: boolean
}

/** A region that moves the window when it is dragged. */
export function DragArea({ dragWay = 'css', disabled, ...props }: DragAreaProps) {
  const { currentWindow } = useCurrentWindow()
  if (!currentWindow) throw new Error('请用 withWindowProvider 包裹当前window！')
  if (dragWay === 'css') return <CssDragArea disabled={disabled} {...props} />
  if (dragWay === 'native') return <NativeDragArea currentWindow={currentWindow} {...props} />
  return <MoveDragArea currentWindow={currentWindow} {...props} />
}
