import { pictureAddress } from '../../../save-info/links/pictureAddress'
import type { Background } from '../SlideData'

/** Fills the slide's box. In thumbnails, `isPure`, small pictures will do. */
export function SlideBackground({ background, isPure = false }: { background: Background; isPure?: boolean }) {
  switch (background?._type) {
    case 'ImageBrush':
      return <img className="orvu-slide-background-image" src={pictureAddress(background.source, isPure)} alt="" />
    case 'ColorBrush':
      return <div className="orvu-slide-background" style={{ backgroundColor: background.color }} />
    case 'LinearGradientBrush':
      return <div className="orvu-slide-background" style={{ backgroundImage: gradient('linear', background) }} />
    case 'RadialGradientBrush':
      return <div className="orvu-slide-background" style={{ backgroundImage: gradient('radial', background) }} />
    default:
      return null
  }
}

function gradient(kind: 'linear' | 'radial', { gradientStops = [] }: Background) {
  const stops = gradientStops.map(({ color, offset }: { color: string; offset: number }) => `${color} ${offset * 100}%`)
  return `${kind}-gradient(${stops.join(',')})`
}
