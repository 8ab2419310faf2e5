/*
 * Surrounds a picture with eight elements whose drawings are chosen by CSS class. A single row of
 * `steps` gives the measures for bars and corners alike, so that they join.
 */
import type { CSSProperties } from 'react'
import type { PictureFrameProps } from './PictureFrame'

/** By width step: how far the pieces reach into the picture, how large they are, and which drawings they take. */
const steps = [
  { inset: 11, size: 40, drawing: '01' },
  { inset: 11, size: 40, drawing: '01' },
  { inset: 16, size: 50, drawing: '02' },
  { inset: 16, size: 65, drawing: '03' },
]

type Side = 'left' | 'right' | 'top' | 'bottom'

const bars: Side[] = ['left', 'right', 'top', 'bottom']
const corners: [Side, Side][] = [
  ['left', 'top'],
  ['right', 'top'],
  ['left', 'bottom'],
  ['right', 'bottom'],
]

/** Frame of eight drawn pieces: four bars, whose drawing repeats, and four corners. */
export function TiledPictureFrame({
  width,
  height,
  imageRahmenWidthIndex = 0,
  prefix = 'orvu_images_picture_inner-shadow',
  children,
}: PictureFrameProps & { prefix?: string }) {
  // A step without a row falls back to the first one.
  const { inset, size, drawing } = steps[imageRahmenWidthIndex] ?? steps[0]
  // With an inset of 11 and a size of 40 this is -28, so a piece ends 12 pixels inside the
  // picture. Bars start at 11, so each corner overlaps them by one pixel and no gap shows.
  const outside = inset - size + 1
  const barStyle = (side: Side): CSSProperties =>
    side === 'left' || side === 'right'
      ? { width: size, height: height - 2 * inset, [side]: outside, top: inset }
      : { width: width - 2 * inset, height: size, [side]: outside, left: inset }

  // The class is put together at run time, for example `orvu_images_picture_flower_01_left-bar`,
  // so renaming a prefix, drawing or side here breaks the match with the style sheet.
  const piece = (name: string, style: CSSProperties) => (
    <div key={name} className={`${prefix}_${drawing}_${name} ${name}`} style={style} />
  )
  return (
    <div className="orvu__picture-frame-image" style={{ width, height }}>
      <div className="picture-frame">{children}</div>
      <div className="inner-shadow-item-wrapper">
        {bars.map((side) => piece(`${side}-bar`, barStyle(side)))}
        {corners.map(([side, end]) =>
          piece(`${side}-${end}-corner`, { width: size, height: size, [side]: outside, [end]: outside }),
        )}
      </div>
    </div>
  )
}
