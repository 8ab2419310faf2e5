import type { Event } from '../base/Emitter'
import type { Size } from '../base/PositionInfo'
import type { ServiceId } from '../di/container'

export enum ScreenshotFormat {
  BASE64 = 'base64',
  PNG = 'png',
  JPEG = 'jpeg',
}

export enum ThumbnailOutput {
  blob = 'blob',
  base64 = 'base64',
  html = 'html',
}

export interface RasterizeOptions {
  /** "svg", or the subtype of a picture such as "png". */
  type?: string
  quality?: number
  useTimeout?: boolean
}

export interface HtmlScreenshotRequest {
  htmlStringList: string[]
  imageType?: string
  quality?: number
}

/** Pictures of slides: made by the host when it can, else in the page. */
export interface IScreenshotService {
  getCoursewareScreenshot(options?: {
    imageType?: `${ScreenshotFormat}`
    quality?: number
    needAnimation?: boolean
  }): Promise<unknown[]>
  getHtmlScreenshot(request: HtmlScreenshotRequest): Promise<{ image?: string }[] | undefined>
  getBlobByRasterizeHTML(html: string, options?: RasterizeOptions): Promise<Blob | undefined>
  useRasterizeHTMLDraw(html: string, canvas: HTMLCanvasElement, size: Size): Promise<unknown>
  getScreenshotOfNode(
    node: HTMLElement,
    output: `${ThumbnailOutput}`,
    options?: RasterizeOptions,
    cleanUp?: () => void,
  ): Promise<Blob | string | undefined>
  handleCaptureSlideIndexChange(slideIndex: number): void
  onCoursewareCaptureIndexChange: Event<number>
}
export const IScreenshotService: ServiceId<IScreenshotService> = Symbol.for('IScreenshotService')
