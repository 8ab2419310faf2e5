/** Nothing when the text isn't a data URL of base64. */
export function dataUrlToBlob(dataUrl: string): Blob | undefined {
  try {
    const [head, content] = dataUrl.split(',')
    const type = /:(.*?);/.exec(head)![1]
    const bytes = Uint8Array.from(atob(content), (sign) => sign.charCodeAt(0))
    return new Blob([bytes], { type })
  } catch {
    return undefined
  }
}

export function canvasToDataUrl(canvas: HTMLCanvasElement, type: string, quality?: number): string {
  return canvas.toDataURL(type, quality)
}
