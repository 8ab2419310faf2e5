import { useEffect, type ReactNode } from 'react'
import { useService } from '../../../kernel/di/useService'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { IEventService } from '../../../kernel/ids/IEventService'
import { ILogService } from '../../../kernel/ids/ILogService'
import { ISketchpadService } from '../../../kernel/ids/ISketchpadService'
import { IStageService } from '../../../kernel/ids/IStageService'
import { IStageToolService, StagePlayMode } from '../../../kernel/ids/IStageToolService'
import type { Rect } from '../../../kernel/base/PositionInfo'
import { FontIcon } from '../../../icons/FontIcon'
import { StageToolButton } from '../../../play/stage-tool/StageToolButton'
import { keepInk } from '../../../editing/command/keepInk'
import { layOutPictures } from './pictureGrid'
import { fitSlide, turnSlide, zoomSlide } from './slideZoom'

interface DisplayToolProps {
  id: string
  icon: ReactNode
  title: string
  onClick(): void
}

/** While the teacher writes, a hand on the tools does nothing. */
function DisplayTool({ onClick, ...look }: DisplayToolProps) {
  const sketchpadService = useService(ISketchpadService)
  return <StageToolButton {...look} beforeClick={() => !sketchpadService.getIsDrawing()} onClick={onClick} />
}

/** From one picture back to all of them, and from there out of the display, which is the host's to close. */
export function PictureReturnTool() {
  const stageService = useService(IStageService)
  const stageToolService = useService(IStageToolService)
  const eventService = useService(IEventService)
  useEffect(() => {
    const leaving = stageService.beforeSlideSwitch(() => void keepInkIfPossible())
    return () => leaving.dispose()
  }, [stageService])

  const hasGrid = stageService.getSlideIds().length > 1 && stageToolService.getPlayMode() !== StagePlayMode.gridPicture
  const returnToGrid = async () => {
    await keepInkIfPossible()
    stageToolService.updateStagePlayMode(StagePlayMode.gridPicture)
    eventService.emit('image.return')
  }
  return (
    <DisplayTool
      id="return"
      icon={<FontIcon name="return" />}
      title={hasGrid ? '返回' : '关闭'}
      onClick={() => (hasGrid ? void returnToGrid() : eventService.emit('exitDisplay'))}
    />
  )
}

/** Without its ink a picture can still be seen in the grid. */
async function keepInkIfPossible() {
  try {
    await keepInk()
  } catch (error) {
    orvuDepsContainer.get(ILogService).warn('The grid shows a picture without its latest ink.', error)
  }
}

export function PictureMinimizeTool() {
  const eventService = useService(IEventService)
  return (
    <DisplayTool
      id="minimize"
      icon={<FontIcon name="tool-menumini-32" />}
      title="最小化"
      onClick={() => eventService.emit('minimize')}
    />
  )
}

/** Where a host puts a picture on a slide of its courseware. */
export interface InsertedPictureLayout extends Rect {
  /** Degrees. The box is that of the unturned picture. */
  rotation: number
  source: string
}

const coursewareSlide = { width: 1280, height: 720 }

/** Hands what is shown to the host, which puts it into the courseware. */
export function PictureInsertTool() {
  const eventService = useService(IEventService)
  return (
    <DisplayTool
      id="insert"
      icon={<FontIcon name="tool-add-32" />}
      title="插入Vx"
      onClick={() => eventService.emit('insertVx', shownPictures())}
    />
  )
}

function shownPictures(): InsertedPictureLayout[] {
  const { stageService, slideService, modelService } = serviceAccessor
  const isGrid = orvuDepsContainer.get(IStageToolService).getPlayMode() === StagePlayMode.gridPicture
  const pictures = (isGrid ? stageService.getSlideIds() : [stageService.getCurrSlideId()]).map((slideId) => {
    const [elementId] = slideService.getElementIds(slideId)
    const model = elementId ? modelService.getModelSync(elementId) : undefined
    if (!model) return undefined
    const { width, height } = model.ctrlElement.getPositionInfo()
    return { width, height, rotation: stageService.getSlideRotation(slideId), source: model.data.get('source')?.url }
  })
  return layOutPictures(pictures, coursewareSlide).flatMap((box, index) =>
    box ? { ...box, rotation: pictures[index]!.rotation, source: pictures[index]!.source } : [],
  )
}

export function PictureRotateTool() {
  return <DisplayTool id="rotate" icon={<FontIcon name="rotate" />} title="旋转" onClick={() => void turnSlide()} />
}

/** Shows each picture whole at first, when it was turned, and when the window changes its size. */
function useFittedSlides(isInCharge: boolean) {
  const stageService = useService(IStageService)
  useEffect(() => {
    if (!isInCharge) return undefined
    fitSlide()
    const subscriptions = [
      stageService.onSlideSwitch(fitSlide),
      stageService.onSlideRotate(fitSlide),
      stageService.onResize(fitSlide),
    ]
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [stageService, isInCharge])
}

/** "out" makes the picture larger, "in" smaller. */
export function PictureZoomTool({ zoomType }: { zoomType: 'in' | 'out' }) {
  const isLarger = zoomType === 'out'
  // Both tools are always there together.
  useFittedSlides(isLarger)
  return (
    <DisplayTool
      id="zoom"
      icon={<FontIcon name={isLarger ? 'zoom-in' : 'zoom-out'} />}
      title={isLarger ? '放大' : '缩小'}
      onClick={() => void zoomSlide(isLarger ? 1 : -1)}
    />
  )
}
