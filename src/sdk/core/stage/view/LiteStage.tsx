import { debounce } from 'lodash-es'
import { useEffect, useState } from 'react'
import { containerHOC as ElementContainer } from '../../../kernel/container/containerHOC'
import { useService } from '../../../kernel/di/useService'
import { IScreenshotService } from '../../../kernel/ids/IScreenshotService'
import { ISketchpadService } from '../../../kernel/ids/ISketchpadService'
import { IStageService } from '../../../kernel/ids/IStageService'
import type { UtilSlot } from '../../../kernel/ids/slots'
import { SlideSlots } from './SlideSlots'
import { PageErrorBoundary } from './StageErrorBoundaries'

const SLIDES_AT_ONCE = 5
const RESOURCES_QUIET_MS = 2000

/** A run of slides below each other, of which pictures are taken. */
export function LiteStage({ slides, slots }: { slides: readonly string[]; slots: readonly UtilSlot[] }) {
  const firstIndex = useFirstCapturedSlide()
  useResourceReports()
  return (
    <div id="lite-mode-stage">
      <SlideSlots slots={slots}>
        {slides.slice(firstIndex, firstIndex + SLIDES_AT_ONCE).map((id) => (
          <LiteSlide key={id} id={id} />
        ))}
      </SlideSlots>
    </div>
  )
}

function LiteSlide({ id }: { id: string }) {
  const sketchpadService = useService(ISketchpadService)
  useEffect(() => sketchpadService.addSketchpad(id), [sketchpadService, id])
  return (
    <div>
      <PageErrorBoundary>
        <ElementContainer id={id} type="Slide" />
      </PageErrorBoundary>
    </div>
  )
}

function useFirstCapturedSlide() {
  const [firstIndex, setFirstIndex] = useState(0)
  const screenshotService = useService(IScreenshotService)
  const stageService = useService(IStageService)
  useEffect(() => {
    const capturing = screenshotService.onCoursewareCaptureIndexChange(setFirstIndex)
    const resetting = stageService.onReset(() => setFirstIndex(0))
    return () => {
      capturing.dispose()
      resetting.dispose()
    }
  }, [screenshotService, stageService])
  return firstIndex
}

/** Tells the stage once no further pictures or fonts arrive. */
function useResourceReports() {
  const stageService = useService(IStageService)
  useEffect(() => {
    const report = debounce((entries: PerformanceEntryList) => {
      entries.forEach(() => stageService.handlePageResourceLoaded())
    }, RESOURCES_QUIET_MS)
    const observer = new PerformanceObserver((list) => report(list.getEntries()))
    observer.observe({ entryTypes: ['resource'] })
    return () => {
      observer.disconnect()
      report.cancel()
    }
  }, [stageService])
}
