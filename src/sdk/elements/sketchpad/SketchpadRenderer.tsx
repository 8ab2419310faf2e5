/*
 * Puts one slide's ink canvas and the eraser's cursor into the page and builds what writes on
 * them. InkCanvas draws; WebInkChannel and, where contact sizes can be read, PalmEraser share it
 * along with the cursor and the model. The three are made in one layout effect and torn down
 * together. A second effect hands the layout to the ink, a third loads the brush, and the render
 * itself settles whether the canvas takes the pointer.
 */
import { useEffect, useLayoutEffect, useRef } from 'react'
import { sdkAssets } from '../../assets/sdkAssets'
import type { StageModel } from '../../core/stage/StageModel'
import { useService } from '../../kernel/di/useService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISketchpadService, SketchpadTool } from '../../kernel/ids/ISketchpadService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { InkCursor } from './erasing/InkCursor'
import { palmLimits } from './erasing/palmContact'
import { PalmEraser } from './erasing/PalmEraser'
import { loadBrush } from './ink/brushStamps'
import { getToolType } from './ink/buildInkStyle'
import { InkCanvas } from './ink/InkCanvas'
import { WebInkChannel } from './ink/WebInkChannel'
import './Sketchpad.css'
import type { SketchpadModel } from './SketchpadModel'
import { useInkLayout } from './useInkLayout'

/** Its tip is at the lower left. */
const PEN_CURSOR = `url("${sdkAssets.orvu_images_sketchpad_pen}") 3 29, default`

/** The canvas on which the teacher writes. It takes the pointer only while pen or eraser is the active tool. */
export function SketchpadRenderer({ model }: { model: SketchpadModel }) {
  const sketchpadService = useService(ISketchpadService)
  const slideService = useService(ISlideService)
  const modelService = useService(IModelService)
  const canvas = useRef<HTMLCanvasElement>(null)
  const eraser = useRef<HTMLDivElement>(null)
  const ink = useRef<InkCanvas>()
  const { x, y, width, height, ratio } = useInkLayout()

  // Must stay above the layout effect that calls setLayout: React runs effects in the order they
  // are declared, and that one needs `ink.current` to be set.
  useLayoutEffect(() => {
    const node = canvas.current!
    // Passed as a function, so the stage's setting is read when the ink asks for it, not once at
    // mount.
    const getSketchpadPaintType = () =>
      modelService.getModelSync<StageModel>('stage')?.data.getIn('sketchpad')?.paintType ?? 'bezier'
    const services = { sketchpadService, slideService }
    const cursor = new InkCursor(eraser.current!)
    const inkCanvas = (ink.current = new InkCanvas(node, model, getSketchpadPaintType))
    const channel = new WebInkChannel({ canvas: node, ink: inkCanvas, cursor, model, ...services })
    const area = node.closest<HTMLElement>('#ScaleSlot')
    const limits = palmLimits(navigator.userAgent, window.devicePixelRatio || 1)
    // Stays empty without a `#ScaleSlot` around the canvas or without limits, as on Android, hence
    // the `?.` on cleanup.
    const palmEraser =
      area && limits && new PalmEraser({ area, limits, ink: inkCanvas, channel, cursor, model, ...services })

    model.ctrlElement.setCanvasHandler(inkCanvas)
    return () => {
      model.ctrlElement.setCanvasHandler()
      channel.dispose()
      palmEraser?.dispose()
    }
  }, [model, modelService, sketchpadService, slideService])

  // The model is a dependency because a new one gets a new InkCanvas, which needs its layout even
  // if no number has changed.
  useLayoutEffect(() => {
    ink.current!.setLayout({ x, y, width, height, ratio })
  }, [model, x, y, width, height, ratio])

  const brush = model.data.getIn('brushStyles')
  useEffect(() => {
    // A brush that can't be loaded paints nothing.
    if (brush) loadBrush(brush).catch(() => {})
  }, [brush])

  const tool = getToolType(model, sketchpadService)
  const isErasing = tool === SketchpadTool.eraser
  const isTaking = sketchpadService.getSketchpadData('needSketchpad') && (isErasing || tool === SketchpadTool.pen)
  return (
    <>
      <canvas
        ref={canvas}
        id={model.id}
        className={`orvu__sektchpad ${isTaking ? 'orvu-ink-taking' : ''}`}
        style={{ width, height, left: x, top: y }}
        data-orvu-cursor={isTaking && !isErasing ? PEN_CURSOR : 'default'}
      />
      <div ref={eraser} className="orvu__cursor-eraser" />
    </>
  )
}
