export interface ScratchCanvas {
  canvas: HTMLCanvasElement
  ctx: CanvasRenderingContext2D | null
}

let scratch: ScratchCanvas | undefined

/** One canvas for all who cut shapes out of pictures. It is clear, and the next caller clears it again. */
export function getScratchCanvas(): ScratchCanvas {
  if (!scratch) {
    const canvas = document.createElement('canvas')
    return (scratch = { canvas, ctx: canvas.getContext('2d') })
  }
  scratch.ctx?.clearRect(0, 0, scratch.canvas.width, scratch.canvas.height)
  return scratch
}
