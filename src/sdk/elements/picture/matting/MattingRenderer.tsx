import { useEffect, useRef, useState, type PointerEvent, type RefObject } from 'react'
import { recordStep } from '../../../editing/history/recordStep'
import type { Rect } from '../../../kernel/base/PositionInfo'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { ILogService } from '../../../kernel/ids/ILogService'
import { IStageEventService } from '../../../kernel/ids/IStageEventService'
import { loadImage } from '../../../kernel/utils/pictures'
import { canvasToBlobUri } from '../image/compressPicture'
import { fullImageBox } from '../region/fullImageBox'
import { coverOfStage, pictureBelow } from '../tool/pictureTool'
import { AnswerButtons, PictureToolbar } from '../tool/PictureToolbar'
import type { PictureToolModel } from '../tool/PictureToolModel'
import './Matting.css'
import { MattingWorkspace } from './MattingWorkspace'

/** So long the new image takes to be drawn; until then the tool shows it. */
const CLOSED_AFTER_MS = 50

/**
 * The tool that makes a picture's background transparent. It shows the whole image upright over the dimmed stage, and
 * nothing reaches the picture before the user confirms.
 */
export function MattingRenderer({ model }: { model: PictureToolModel }) {
  const { data } = model
  const layer = useRef<HTMLDivElement>(null)
  const canvas = useRef<HTMLCanvasElement>(null)
  const [box] = useState(() => boxOf(model))
  const workspace = useWorkspace(model, canvas, box)
  const [isSaving, setIsSaving] = useState(false)

  const close = () => model.ctrlElement.deleteSelf(model.id)
  useStageAtRest(model)
  useClickBeside(layer, close)

  const confirm = async () => {
    if (!workspace) return
    setIsSaving(true)
    try {
      if (workspace.isChanged) await saveImage(model, canvas.current!)
      setTimeout(close, CLOSED_AFTER_MS)
    } catch (error) {
      orvuDepsContainer.get(ILogService).error('canvas到blob的转换过程中，获取url出错！', error)
      setIsSaving(false)
    }
  }

  const pointOf = (event: PointerEvent) => serviceAccessor.slideService.getEventPointInSlide(event.nativeEvent)
  const press = (event: PointerEvent) => {
    if (event.button !== 0) return
    event.currentTarget.setPointerCapture(event.pointerId)
    workspace?.press(pointOf(event))
  }
  const { width, height } = data.getIn('metaSize')
  return (
    <div
      id={model.id}
      ref={layer}
      className="matting-overlay"
      style={data.getIn('slideSize')}
      data-orvu-cursor="default"
      onDoubleClick={(event) => event.stopPropagation()}
    >
      <div className="matting-container__mask" style={coverOfStage(model)} />
      <div
        className="matting-container"
        style={{ width: box.width, height: box.height, transform: `translate(${box.x}px, ${box.y}px)` }}
      >
        <canvas
          ref={canvas}
          className="matting-canvas"
          width={width}
          height={height}
          style={{ opacity: data.get('alpha') }}
          onPointerDown={press}
          onPointerMove={(event) => workspace?.drag(pointOf(event))}
          onLostPointerCapture={() => workspace?.release()}
        />
      </div>
      <MattingPrompt box={box} isSaving={isSaving} onCancel={close} onConfirm={() => void confirm()} />
    </div>
  )
}

interface MattingPromptProps {
  box: Rect
  isSaving: boolean
  onCancel(): void
  onConfirm(): void
}

const answerClasses = { cancel: 'prompt-cancel prompt-button', confirm: 'prompt-confirm prompt-button' }

function MattingPrompt({ box, isSaving, onCancel, onConfirm }: MattingPromptProps) {
  return (
    <PictureToolbar className="prompt" box={box} rotation={0}>
      <div className="prompt__content">
        <span className="prompt__content-text">点击或拖动图片背景使相似颜色透明</span>
        <div className="prompt__content-group">
          <AnswerButtons classes={answerClasses} disabled={isSaving} onCancel={onCancel} onConfirm={onConfirm} />
        </div>
      </div>
    </PictureToolbar>
  )
}

/** Of the whole image on the slide. */
function boxOf({ data }: PictureToolModel): Rect {
  const picture = { ...data.get('coordinateInfo'), ...data.get('pictureSize') }
  const image = { metaSize: data.get('metaSize'), displayRegion: data.get('displayRegion') }
  return fullImageBox(picture, data.get('picRotation'), image)
}

async function saveImage(model: PictureToolModel, canvas: HTMLCanvasElement) {
  const source = await canvasToBlobUri(canvas)
  const { width, height } = canvas
  recordStep(() => pictureBelow(model)?.ctrlElement.replaceImage(source, { width, height }))
}

/** There is none until the image is on the canvas. From then on the picture itself is hidden. */
function useWorkspace(model: PictureToolModel, canvas: RefObject<HTMLCanvasElement>, box: Rect) {
  const [workspace, setWorkspace] = useState<MattingWorkspace>()
  useEffect(() => {
    let isOpen = true
    const open = async () => {
      const image = await loadImage(model.data.get('source'))
      if (!isOpen) return
      setWorkspace(new MattingWorkspace(canvas.current!, image, box))
      serviceAccessor.slideService.hideElementsByIds([model.data.get('pictureId')], model.ctrlElement.getSlideId())
    }
    open().catch((error: unknown) => orvuDepsContainer.get(ILogService).error('初始化图片去背景功能出错！', error))
    return () => {
      isOpen = false
    }
  }, [model, canvas, box])
  return workspace
}

/** Nothing on the stage can be chosen while the tool is open. */
function useStageAtRest(model: PictureToolModel) {
  const { ctrlElement } = model
  useEffect(() => {
    const { selectionService, slideService, modelService } = serviceAccessor
    const stageEvents = orvuDepsContainer.get(IStageEventService)
    const suspension = selectionService.suspendSelection()
    stageEvents.disableBlackDBClick()
    return () => {
      suspension.dispose()
      const picture = pictureBelow(model)
      if (picture) picture.ctrlElement.isMatting = false
      stageEvents.enableBlackDBClick()
      // The slide may have gone together with the tool.
      const slideId = ctrlElement.getSlideId()
      if (modelService.isModelExist(slideId)) slideService.showAllElements(slideId)
    }
  }, [model, ctrlElement])
}

/** Hosts mark what belongs to the stage by the class "note-container". */
function useClickBeside(layer: RefObject<HTMLElement>, onClickBeside: () => void) {
  const latest = useRef(onClickBeside)
  useEffect(() => {
    latest.current = onClickBeside
  })
  useEffect(() => {
    const handleClick = ({ target }: MouseEvent) => {
      const isOnStage = layer.current!.contains(target as Node) || (target as Element).closest('.note-container')
      if (!isOnStage) latest.current()
    }
    document.addEventListener('click', handleClick, true)
    return () => document.removeEventListener('click', handleClick, true)
  }, [layer])
}
