/*
 * Draws the tool that switches the whole page to full screen and back. A click merely asks the
 * browser; icon, title and the state in the stage tool service follow from the `fullscreenchange`
 * event. Leaving with the Escape key therefore updates them just as the button does.
 */
import { useEffect, useState } from 'react'
import { FontIcon } from '../../icons/FontIcon'
import { useService } from '../../kernel/di/useService'
import { II18ner } from '../../kernel/ids/II18ner'
import { IStageToolService } from '../../kernel/ids/IStageToolService'
import { StageToolButton } from './StageToolButton'

export function FullscreenButton() {
  const stageToolService = useService(IStageToolService)
  const texts = useService(II18ner)
  const [isFullscreen, setFullscreen] = useState(false)

  useEffect(() => {
    // Where the browser doesn't allow full screen there is nothing to follow, and a click does
    // nothing either.
    if (!document.fullscreenEnabled) return undefined
    const follow = () => {
      const isNow = document.fullscreenElement !== null
      setFullscreen(isNow)
      stageToolService.setFullScreen(isNow)
    }
    document.addEventListener('fullscreenchange', follow)
    return () => document.removeEventListener('fullscreenchange', follow)
  }, [stageToolService])

  const toggle = () => {
    if (!document.fullscreenEnabled) return
    // The document is asked, not the state, which lags behind until the event has come and React
    // has drawn again.
    const change = document.fullscreenElement
      ? document.exitFullscreen()
      : document.documentElement.requestFullscreen({ navigationUI: 'hide' })
    // The window may refuse; then the button goes on showing how it is.
    change.catch(() => {})
  }

  return (
    <StageToolButton
      id="fullscreen"
      icon={<FontIcon name={isFullscreen ? 'tool-exit-32' : 'tool-fullscreen-32'} />}
      title={texts.formatMessage(isFullscreen ? 'stageTool:exit_fullScreen' : 'stageTool:fullScreen')}
      onClick={toggle}
    />
  )
}
