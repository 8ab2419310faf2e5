import { throttle } from 'lodash-es'
import { type ReactNode, useLayoutEffect } from 'react'
import { answerCloseRequests } from '../closeRequests'
import { MixWindowEvent } from '../messages/MixWindowEvent'
import { windowMessageChannel } from '../messages/windowMessageChannel'
import { isShadowAdapter } from '../pageRelations'
import type { ChildWindowObject } from '../types'
import { startDragRegions } from './dragRegions'
import { useCurrentWindow } from './useCurrentWindow'
import { windowFrameStyles } from './windowFrameStyles'
import './WindowFrame.css'

const layoutIntervalMs = 10

/** Fits a page into its window, draws the window's edge and reports that the page has rendered. */
export function WindowFrame({ children }: { children?: ReactNode }) {
  const { currentWindow } = useCurrentWindow()

  useLayoutEffect(() => {
    if (!currentWindow) return
    const stopFitting = keepFittingPage(currentWindow)
    const stopDragging = startDragRegions(currentWindow)
    currentWindow.setIgnoreMouseEvents(Boolean(currentWindow.getOptions().ignoreMouseEvents))
    answerCloseRequests()
    windowMessageChannel.send(MixWindowEvent.childWindowFinishRender)
    return () => {
      stopFitting()
      stopDragging()
    }
  }, [currentWindow])

  return (
    <div id={currentWindow?.getKey()} className="window-frame">
      {children}
    </div>
  )
}

function keepFittingPage(currentWindow: ChildWindowObject): () => void {
  const fit = throttle(() => {
    const { page, body } = windowFrameStyles(currentWindow, isShadowAdapter())
    Object.assign(document.documentElement.style, page)
    Object.assign(document.body.style, body)
  }, layoutIntervalMs)
  fit()
  const stopListening = [currentWindow.on('resize', () => fit()), currentWindow.on('fullscreen', () => fit())]
  return () => {
    for (const stop of stopListening) stop()
    fit.cancel()
  }
}
