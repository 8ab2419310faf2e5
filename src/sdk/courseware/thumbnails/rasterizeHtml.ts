import type { Size } from '../../kernel/base/PositionInfo'

export interface Drawing {
  image: Size
  svg: string
}

const LONGEST_VIDEO_LOAD_MS = 500

/** What must not be seen in a picture: media controls that overflow, and tools around elements. */
const pictureStyle = `<style>
.orvu__audio { overflow: hidden; height: 100%; }
body { overflow: hidden; }
.orvu__selector-container, .orvu-widget { display: none; }
</style>`

/**
 * Takes out references that a picture can't follow. From the first reference of a line to the last one everything goes.
 */
export function withoutSvgReferences(html: string): string {
  return html.replace(/<(use|image).+xlink.+><\/(use|image)>/g, '')
}

/** Draws markup with its own styles, which the page doesn't get, and puts it on the canvas. */
export async function drawHtml(html: string, canvas: HTMLCanvasElement, { width, height }: Size): Promise<Drawing> {
  const { snapdom } = await import('@zumer/snapdom')
  const host = document.createElement('div')
  host.style.cssText = `position:fixed;left:${-2 * width}px;top:0;pointer-events:none`
  const page = document.createElement('div')
  page.className = 'orvu-picture'
  page.style.cssText = `width:${width}px;height:${height}px;overflow:hidden`
  page.innerHTML = html + pictureStyle
  // In a shadow root snapdom gives all text the default colour and size.
  for (const style of page.querySelectorAll('style'))
    style.textContent = `@scope (.orvu-picture) {${style.textContent}}`
  host.append(page)
  document.body.append(host)
  try {
    await Promise.all([...page.querySelectorAll('video')].map(firstFrame))
    // The picture gets computed styles. The rules themselves would look for variables of the page there.
    const capture = await snapdom(page, { dpr: 1, exclude: ['style'], excludeMode: 'remove' })
    const picture = await capture.toCanvas({ width: canvas.width, height: canvas.height })
    canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height)
    const svg = decodeURIComponent(capture.url.slice(capture.url.indexOf(',') + 1))
    return { image: { width: capture.meta.targetW, height: capture.meta.targetH }, svg }
  } finally {
    host.remove()
  }
}

/** A video that doesn't load in time stays black. */
const firstFrame = (video: HTMLVideoElement) =>
  new Promise<void>((resolve) => {
    if (video.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA) resolve()
    video.onloadeddata = video.onerror = () => resolve()
    setTimeout(resolve, LONGEST_VIDEO_LOAD_MS)
  })

/** Gives the picture the wanted size by its text: every number like its width or height is replaced. */
export function resizeSvgText({ image, svg }: Drawing, { width, height }: Size): string {
  const sizes = new Map([
    [String(image.height), String(height)],
    [String(image.width), String(width)],
  ])
  return svg.replace(/\b\d+\b/g, (number) => sizes.get(number) ?? number)
}
