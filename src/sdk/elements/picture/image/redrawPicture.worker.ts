import type { RedrawOrder, RedrawResult } from './redrawPicture'

async function draw({ image, part, size, clipPaths, isMirrored }: RedrawOrder): Promise<Blob> {
  const canvas = new OffscreenCanvas(size.width, size.height)
  const context = canvas.getContext('2d')
  if (!context) throw new Error('getCompressedPicture: 获取 canvas context 失败')
  context.imageSmoothingQuality = 'high'
  if (isMirrored) context.setTransform(-1, 0, 0, 1, size.width, 0)
  for (const path of clipPaths) context.clip(new Path2D(path))
  context.drawImage(image, part.x, part.y, part.width, part.height, 0, 0, size.width, size.height)
  return canvas.convertToBlob({ type: 'image/png' })
}

addEventListener('message', ({ data }: MessageEvent<RedrawOrder>) => {
  draw(data).then(
    (png) => postMessage({ png } satisfies RedrawResult),
    (error: unknown) => postMessage({ error: error instanceof Error ? error.message : String(error) }),
  )
})
