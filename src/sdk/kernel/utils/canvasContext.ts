/**
 * Gives a canvas one dot for each dot of the screen. Call it after setting width and height: drawing goes on in the
 * units just set.
 */
export function adaptContext(canvas: HTMLCanvasElement) {
  const ratio = window.devicePixelRatio || 1
  if (ratio === 1) return
  const { width, height } = canvas
  canvas.style.width ||= `${width}px`
  canvas.style.height ||= `${height}px`
  canvas.width = Math.round(width * ratio)
  canvas.height = Math.round(height * ratio)
  canvas.getContext('2d')?.scale(ratio, ratio)
}

export function isSupportWebgl2(): boolean {
  try {
    return Boolean(document.createElement('canvas').getContext('webgl2'))
  } catch {
    return false
  }
}
