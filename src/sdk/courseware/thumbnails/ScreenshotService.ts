/*
 * Turns slides into pictures along two roads: functions that the host injects, and drawing in the
 * page itself. The host captures give an empty list or undefined when the function is absent or
 * fails, so callers can turn to the other road. In the page, getBlobByRasterizeHTML draws HTML
 * text on a canvas, while getScreenshotOfNode takes a picture of a mounted node through snapdom,
 * with html-to-image as the second try for blobs. An empty node, or a canvas that gives no blob at
 * that second try, makes the call reject.
 */
import { Emitter } from '../../kernel/base/Emitter'
import type { Size } from '../../kernel/base/PositionInfo'
import { inject, injectable, orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { ICoursewareService } from '../../kernel/ids/ICoursewareService'
import { ILogService, LoggerName, type Logger } from '../../kernel/ids/ILogService'
import type {
  HtmlScreenshotRequest,
  IScreenshotService,
  RasterizeOptions,
  ScreenshotFormat,
  ThumbnailOutput,
} from '../../kernel/ids/IScreenshotService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { uuid } from '../../kernel/utils/uuid'
import { canvasToDataUrl, dataUrlToBlob } from './dataUrls'
import { drawHtml, resizeSvgText, withoutSvgReferences, type Drawing } from './rasterizeHtml'

const PICTURE_SIZE: Size = { width: 1280, height: 720 }
const LONGEST_DRAWING_MS = 800
const DOM_QUALITY = 0.9

@injectable()
export class ScreenshotService implements IScreenshotService {
  private logger: Logger
  private configService = orvuDepsContainer.get(IConfigService)
  private slideService = orvuDepsContainer.get(ISlideService)
  private stageService = orvuDepsContainer.get(IStageService)
  private _captureSlideIndexChange = new Emitter<number>()
  onCoursewareCaptureIndexChange = this._captureSlideIndexChange.event

  constructor(@inject(ILogService) logService: ILogService) {
    this.logger = logService.getLogger(LoggerName.SCREENSHOT)
  }

  handleCaptureSlideIndexChange(slideIndex: number) {
    this._captureSlideIndexChange.fire(slideIndex)
  }

  async getCoursewareScreenshot({
    imageType = 'base64',
    quality = 100,
    needAnimation = false,
  }: { imageType?: `${ScreenshotFormat}`; quality?: number; needAnimation?: boolean } = {}): Promise<unknown[]> {
    const capture = this.configService.getInjectFunction('getCoursewareScreenshot')
    if (!capture) {
      this.logger.warn('该环境不支持对课件进行截图')
      return []
    }
    try {
      // Collected inside the try, so a failure while gathering the courseware's data also ends in
      // an empty list.
      const saveInfoData = orvuDepsContainer.get(ICoursewareService).getCoursewareSaveInfo({ needAnimation })
      return (await capture({ sid: uuid(), quality, saveInfoData, imageType })) as unknown[]
    } catch (error) {
      this.logger.error('getCoursewareScreenshot 课件截图出错：', error)
      return []
    }
  }

  async getHtmlScreenshot(request: HtmlScreenshotRequest) {
    const capture = this.configService.getInjectFunction('getHtmlScreenshot')
    if (!capture) {
      this.logger.warn('该环境不支持对html进行截图')
      return undefined
    }
    try {
      return (await capture(request)) as { image?: string }[] | undefined
    } catch (error) {
      this.logger.error('截取htmlString失败', error)
      return undefined
    }
  }

  async getBlobByRasterizeHTML(
    html: string,
    { type = 'svg', quality = 0.5, useTimeout = false }: RasterizeOptions = {},
  ): Promise<Blob | undefined> {
    const canvas = document.createElement('canvas')
    const slideSize = this.stageService.getSlideSize()
    // A width or height of 0 falls back too, as a canvas without area has no pixels to read.
    canvas.width = slideSize?.width || PICTURE_SIZE.width
    canvas.height = slideSize?.height || PICTURE_SIZE.height

    const content = withoutSvgReferences(html)
    const drawing = await (useTimeout
      ? this.useRasterizeHTMLDraw(content, canvas, PICTURE_SIZE)
      : drawHtml(content, canvas, PICTURE_SIZE))
    if (!drawing) return undefined
    // An SVG is built from the drawing's own text, so quality plays no part in it. Other types are
    // read from the canvas pixels, with 'jpeg' for example asking for 'image/jpeg'.
    const blob =
      type === 'svg'
        ? new Blob([resizeSvgText(drawing, PICTURE_SIZE)], { type: 'image/svg+xml' })
        : dataUrlToBlob(canvasToDataUrl(canvas, `image/${type}`, quality))
    this.logger.info('result', canvas, drawing, 'blob', blob)
    return blob
  }

  /** Nothing when the drawing takes too long. */
  useRasterizeHTMLDraw(html: string, canvas: HTMLCanvasElement, size: Size): Promise<Drawing | undefined> {
    // The clock starts before the drawing does. Losing the race only ends the waiting: drawHtml
    // isn't cancelled and may still paint on the canvas later. A drawing that fails within the 800
    // ms rejects the race.
    const patience = new Promise<undefined>((resolve) => setTimeout(resolve, LONGEST_DRAWING_MS))
    return Promise.race([drawHtml(html, canvas, size), patience])
  }

  async getScreenshotOfNode(
    node: HTMLElement,
    output: `${ThumbnailOutput}`,
    options?: RasterizeOptions,
    cleanUp?: () => void,
  ): Promise<Blob | string | undefined> {
    try {
      // Thrown inside the try, so cleanUp runs for an empty node as well.
      if (!node.firstElementChild) throw new Error('no element')
      // The await matters: without it the finally block would run cleanUp, and so unmount the
      // content, while the picture is still being taken.
      if (output === 'blob') return await this.nodeToImageBlob(node)
      if (output === 'base64') return await this.domToBase64(node, options)
      return undefined
    } finally {
      cleanUp?.()
    }
  }

  async nodeToImageBlob(node: HTMLElement): Promise<Blob | undefined> {
    try {
      const { snapdom } = await import('@zumer/snapdom')
      return await snapdom.toBlob(node, { ...this.slideService.getSize(), format: 'png', quality: DOM_QUALITY, dpr: 1 })
    } catch (error) {
      this.logger.error('snapdom could not draw the node', error)
      // A failed import of snapdom leads here as well. What canvasCaptureBlob throws is passed on
      // to the caller, for this catch doesn't cover it.
      return this.canvasCaptureBlob(node)
    }
  }

  async domToBase64(node: HTMLElement, { quality = DOM_QUALITY }: RasterizeOptions = {}): Promise<string | undefined> {
    try {
      const { snapdom } = await import('@zumer/snapdom')
      // The white ground is needed because the canvas becomes a JPEG, which has no transparency.
      const canvas = await snapdom.toCanvas(node, {
        ...this.slideService.getSize(),
        dpr: 1,
        backgroundColor: '#ffffff',
      })
      return canvasToDataUrl(canvas, 'image/jpeg', quality)
    } catch (error) {
      this.logger.error('snapdom could not draw the node', error)
      return undefined
    }
  }

  /** For nodes that the faster renderer can't draw. */
  async canvasCaptureBlob(node: HTMLElement): Promise<Blob | undefined> {
    const { toCanvas } = await import('html-to-image')
    // Only a failed drawing is turned into undefined here; a failed import or an empty blob
    // rejects.
    const canvas = await toCanvas(node, { ...this.slideService.getSize(), pixelRatio: 1 }).catch((error: unknown) => {
      this.logger.error('html-to-image could not draw the node', error)
      return undefined
    })
    if (!canvas) return undefined
    // The callback of toBlob receives null when the browser can't encode the canvas, hence the
    // check that follows.
    const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve))
    if (!blob) throw new Error('The drawn slide could not be turned into a picture.')
    return blob
  }
}
