/*
 * Puts up and takes down the layer that covers the stage while something is drawn. The service
 * keeps the handle of at most one layer, and adding a layer first removes the one before. An event
 * that ends a drawing removes its layer one task later, while cancelling, a slide switch, a reset
 * or the start of a display removes it at once.
 */
import { drawLayerTexts } from '../../kernel/constants/drawLayerConstants'
import { inject, injectable } from '../../kernel/di/container'
import type {
  CustomCurveOptions,
  DrawLayerEndType,
  DrawLayerOperator,
  DrawLayerOptions,
  IDrawLayerService,
} from '../../kernel/ids/IDrawLayerService'
import { II18ner } from '../../kernel/ids/II18ner'
import { ILogService } from '../../kernel/ids/ILogService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { SlotComponent, UtilSlotHandle } from '../../kernel/ids/slots'
import { CustomCurvePainter } from './CustomCurvePainter'
import { ShapeDrawLayer, type EndCallback } from './ShapeDrawLayer'

const endCallbackNames = {
  DbClick: 'onDbClick',
  MouseUp: 'onMouseUp',
  RightClick: 'onRightClick',
  Shortcut: 'onShortcut',
} as const satisfies Record<DrawLayerEndType, keyof EndCallback>

/** A new layer takes the place of the one that is up. */
@injectable()
export class DrawLayerService implements IDrawLayerService {
  /** Of the layer that is up. */
  private operator?: UtilSlotHandle

  constructor(
    @inject(II18ner) i18ner: II18ner,
    // Part of what the service is made with, though it has nothing to tell.
    @inject(ILogService) _logService: ILogService,
    @inject(IStageService) private stageService: IStageService,
  ) {
    i18ner.addResources(drawLayerTexts)
    stageService.onSlideSwitch(this.removeDrawLayer)
    stageService.onReset(this.removeDrawLayer)
    stageService.registerStartDisplay(this.removeDrawLayer)
  }

  newDrawLayer(options: DrawLayerOptions) {
    const endCallback: EndCallback = {}
    // ['MouseUp'] gives an object with onMouseUp alone, so the other events end nothing. The layer
    // is named explicitly because onDrawingFinish runs before onMouseUp and may have put up the
    // next layer, which would otherwise be the one removed.
    for (const endType of options.endType)
      endCallback[endCallbackNames[endType]] = () => void this.removeDrawLayerAsync(layer)
    const layer = this.addLayer(ShapeDrawLayer, {
      ...options,
      endCallback,
      onPointerLeave: this.removeDrawLayer,
      onDrawingCancel: this.removeDrawLayer,
    })
  }

  newCustomCurve(options: CustomCurveOptions): DrawLayerOperator {
    const props: CustomCurveOptions = {
      ...options,
      onDrawingFinish: (result) => {
        // Comes before the caller's callback: the default argument takes the layer that is up now,
        // and the caller may put up another one.
        void this.removeDrawLayerAsync()
        options.onDrawingFinish(result)
      },
      onDrawingCancel: () => {
        options.onDrawingCancel?.()
        this.removeDrawLayer()
      },
    }
    const layer = this.addLayer(CustomCurvePainter, props)
    // Each change is laid over the first props, not over earlier changes.
    return { updateProps: (change) => layer.update({ ...props, ...change }) }
  }

  hasDrawLayer() {
    return this.operator !== undefined
  }

  /**
   * An arrow function, since it is handed out as a callback without its object. Does nothing when
   * no layer is up.
   */
  removeDrawLayer = () => {
    this.operator?.remove()
    this.operator = undefined
  }

  /** Lets the event that ends a drawing run its course on the layer. The next drawing may have begun by then. */
  removeDrawLayerAsync = async (ended = this.operator) => {
    await new Promise((resolve) => setTimeout(resolve))
    if (this.operator === ended) this.removeDrawLayer()
  }

  private addLayer(component: SlotComponent, props: object) {
    this.removeDrawLayer()
    return (this.operator = this.stageService.addUtilSlot(component, props))
  }
}
