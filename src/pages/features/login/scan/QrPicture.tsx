import { create } from 'qrcode'

const sizePx = 124

/** Nothing is drawn without a text. */
export function QrPicture({ text }: { text?: string }) {
  const { size, data } = text ? create(text, { errorCorrectionLevel: 'L' }).modules : { size: 1, data: [] }
  let path = ''
  data.forEach((isDark, index) => {
    if (isDark) path += `M${index % size} ${Math.floor(index / size)}h1v1h-1z`
  })
  return (
    <svg width={sizePx} height={sizePx} viewBox={`0 0 ${size} ${size}`} shapeRendering="crispEdges">
      <path d={path} fill="currentColor" />
    </svg>
  )
}
