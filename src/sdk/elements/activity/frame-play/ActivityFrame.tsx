import { useEffect, useLayoutEffect, useRef, useState, type RefObject } from 'react'
import { sdkAssets } from '../../../assets/sdkAssets'
import type { Size } from '../../../kernel/base/PositionInfo'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { useService } from '../../../kernel/di/useService'
import { ILogService } from '../../../kernel/ids/ILogService'
import { IStageToolService } from '../../../kernel/ids/IStageToolService'
import { focusStage } from '../../../ui/tool-window/focusStage'
import { WebFrame } from '../../../ui/WebFrame'
import type { ActivityModel } from '../ActivityModel'
import { getActivityTemplate } from '../kinds/activityTemplates'
import type { FrameTransform } from './frameData'
import './ActivityFrame.css'

interface ActivityFrameProps {
  model: ActivityModel
  transform: FrameTransform
}

const wideSize: Size = { width: 1280, height: 720 }

/** Whether the game runs after each message of the page. */
const runningAfter: Partial<Record<string, boolean>> = {
  gameStart: true,
  activityContinue: true,
  activityFinish: false,
  activityPause: false,
}

/** Plays an activity in its own page, which gets the activity's data each time it has loaded. */
export function ActivityFrame({ model, transform }: ActivityFrameProps) {
  const [template] = useState(() => getActivityTemplate(model.data.get('key'))!)
  const size = useWideSlide(model.ctrlElement.getSlideId())
  const frame = useRef<HTMLIFrameElement>(null)
  const [isLoaded, setLoaded] = useState(false)
  const url = template.url + (model.data.get('isPlayAudio') ? '' : '&mute=1')
  const { origin } = new URL(url, location.href)
  useToolsOutOfTheWay(frame, origin)

  const sendData = async () => {
    setLoaded(true)
    try {
      frame.current?.contentWindow?.postMessage({ transfer: await transform(model, template) }, origin)
    } catch (error) {
      orvuDepsContainer.get(ILogService).error(`The activity "${template.name}" got no data.`, error)
    }
  }
  return (
    <div className="iframeContainer" style={size}>
      <div className="loadingContainer">
        <img className="activity_frame-loading" src={sdkAssets.orvu_images_common_loading_white} alt="" />
      </div>
      <WebFrame
        ref={frame}
        id="activity_iframe"
        className="activityIframe"
        title={template.name}
        address={url}
        style={isLoaded ? { width: '100%', height: '100%' } : { width: 0, height: 0 }}
        allow="autoplay"
        onLoad={() => void sendData()}
      />
    </div>
  )
}

/** The pages are made for 16:9, so slides of 4:3 are widened. Answers the size of the slide. */
function useWideSlide(slideId: string): Size {
  const { slideService, stageService } = serviceAccessor
  const [size] = useState(() => slideService.getSize(slideId))
  const isNarrow = size.width / size.height === 4 / 3
  useLayoutEffect(() => {
    if (!isNarrow) return
    slideService.setSize(wideSize, slideId)
    slideService.updateSlideDisplayWidth(slideService.calDisplayWidth(stageService.getSize()), slideId)
  }, [isNarrow, slideId, slideService, stageService])
  return isNarrow ? wideSize : size
}

/** The stage's tools are away while the game runs. When it stops, keys turn the slides again. */
function useToolsOutOfTheWay(frame: RefObject<HTMLIFrameElement | null>, origin: string) {
  const stageTools = useService(IStageToolService)
  useEffect(() => {
    const showTools = (show: boolean) => stageTools.updateStageToolConfig({ show })
    const follow = (event: MessageEvent) => {
      if (event.source !== frame.current?.contentWindow || event.origin !== origin) return
      const isRunning = runningAfter[event.data?.type]
      if (isRunning === undefined) return
      showTools(!isRunning)
      if (!isRunning && document.activeElement === frame.current) focusStage()
    }
    window.addEventListener('message', follow)
    return () => {
      window.removeEventListener('message', follow)
      showTools(true)
    }
  }, [stageTools, frame, origin])
}
