import { useEffect, useRef, useState } from 'react'
import { webAddress } from '@shared/judgeAddress'
import type { PackageRequest } from '@shared/playerMessages'
import { renderFailureScreen } from '@sdk/play/opening/FailureScreen'
import { initOrvuPlay, type RunningPlay } from '@sdk/startup/initOrvuPlay'
import { onHostMessage, postToHost } from './hostMessages'
import { packageOf, PackageSession } from './PackageSession'
import { PlayerStage } from './PlayerStage'

/** Shows the courseware that the preview around this page names, and tells it what the teacher does. */
export function CoursewarePlayerPage() {
  const stage = useRef<HTMLDivElement>(null)
  const [isLoading, setLoading] = useState(false)
  useEffect(() => connectPlayer(stage.current!, setLoading), [])
  return <PlayerStage ref={stage} isLoading={isLoading} />
}

function connectPlayer(container: HTMLElement, setLoading: (isLoading: boolean) => void) {
  let player: RunningPlay | undefined

  const reportScale = () => {
    if (player)
      postToHost({
        type: 'onSlideScaleChange',
        data: { scale: player.slide.getScaleRatio(), ...player.slide.getScaleSize() },
      })
  }
  /** Its slides can still be turned while another one opens. */
  let shown: PackageRequest | undefined
  const reportSlide = ({ stage, slide, courseware }: RunningPlay) => {
    const target = session.target!
    if (!shown || courseware.getCoursewareId() === target.vxFileUid) shown = target
    const { vxpakId, version = null } = packageOf(shown)
    const current = { curSlideId: stage.getCurrSlideId(), slideIndex: stage.getCurrSlideIndex() }
    postToHost({
      type: 'onSlideChange',
      data: { slide: current, activity: slide.getSlideActivityInfo(), vxpak: { vxpakId, version } },
    })
  }

  const start = async (target: PackageRequest) => {
    setLoading(true)
    try {
      player = await startPlayer(container, target, () => setLoading(false))
    } catch (error) {
      setLoading(false)
      renderFailureScreen(container)
      throw error
    }
    const started = player
    started.stageTool.setStageToolSlotsVisibility({ operateToolSlot: false })
    reportSlide(started)
    started.stage.onSlideSwitch(() => {
      reportSlide(started)
      // Slides may differ in shape.
      reportScale()
    })
    started.slide.onSlideZoomChange(reportScale)
    reportScale()
    return started
  }
  // The window around this page names its courseware again to each new page.
  const session = new PackageSession(start, () => location.reload())

  const stopHearing = onHostMessage('extraState', (request) => void session.show(request))
  const reportRelease = () => postToHost({ type: 'onPointerup' })
  window.addEventListener('pointerup', reportRelease)
  window.addEventListener('resize', reportScale)
  return () => {
    stopHearing()
    window.removeEventListener('pointerup', reportRelease)
    window.removeEventListener('resize', reportScale)
  }
}

/** The app names in this page's address where the pages lie that coursewares embed. Without it they lie beside this one. */
function embeddedPages() {
  const named = new URLSearchParams(location.search)
  const find = (name: string) => new URL(webAddress(named.get(name)) ?? location.href)
  return { tools: find('tools').origin, activity: find('activity').origin }
}

function startPlayer(container: HTMLElement, target: PackageRequest, onShown: () => void) {
  const { tools, activity } = embeddedPages()
  return initOrvuPlay({
    container,
    dataProvider: { type: 'fetch', options: { accessType: 'normal', ...packageOf(target) } },
    options: {
      opensAtFirstSlide: true,
      // Only a signed-in teacher gets to see this page, and its requests carry the teacher's login.
      isAuth: true,
      lifeCycle: { afterStageMount: onShown, errorCaptured: onShown },
      userInterface: {
        kernel: {
          stage: { backgroundColor: 'rgb(39, 39, 39)', stageTool: { custom: {} } },
          element: { thirdResourceUrl: tools },
        },
      },
      activityPageHost: activity,
      toolServers: { production: tools },
      // Without an address nothing is reported.
      analyticsReport: {},
    },
  })
}
