import { create } from 'qrcode'

const sizePx = 124

/** Nothing is drawn without a text. */
export function QrPicture({ text }: { text?: string }) {
  const modules = text ? create(text, { errorCorrectionLevel: 'L' }).modules : undefined
  const size = modules?.size ?? 1
  return (
    <svg width={sizePx} height={sizePx} viewBox={`0 0 ${size} ${size}`} shapeRendering="crispEdges">
      {modules && <path d={outline(modules)} fill="currentColor" />}
    </svg>
  )
}

/** A stroke through each run of dark modules in a row. */
function outline({ size, get }: { size: number; get: (row: number, column: number) => number }) {
  let path = ''
  for (let row = 0; row < size; row++)
    for (let column = 0; column < size; column++) if (get(row, column)) path += `M${column} ${row}h1v1h-1z`
  return path
}
