/*
 * Gives the image its clip path and paints strokes and tints over it, both from path lists in the
 * picture's data. Paths inside the `clipPath` definition paint nothing themselves; they take
 * effect where an element refers to the id from `clipPathResourceKey`.
 */
import type { PictureModel } from '../PictureModel'

/** Holds the clip path of a picture that is cropped by shapes, and draws their outline and tint. */
export function ShapeCropOverlay({
  pictureWidth,
  pictureHeight,
  model: { data },
}: {
  pictureWidth: number
  pictureHeight: number
  model: PictureModel
}) {
  // The view box equals the size in pixels, so one path unit is one pixel of the picture. Path
  // data must already fit this width and height.
  return (
    <svg
      className="orvu-picture-shape-crop"
      width={pictureWidth}
      height={pictureHeight}
      viewBox={`0,0,${pictureWidth},${pictureHeight}`}
      preserveAspectRatio="xMinYMin slice"
    >
      <defs>
        <clipPath id={data.get('clipPathResourceKey')}>
          {data.getIn('clipShapePathDataList').map(({ id, renderPathData }) => (
            <path key={id} d={renderPathData} />
          ))}
        </clipPath>
      </defs>
      {data.getIn('clipStrokeShapePathDataList').map(({ id, renderPathData, strokeParams, fillColor }) => (
        <path
          key={id}
          d={renderPathData}
          stroke={strokeParams.strokeColor}
          fill={fillColor}
          strokeDasharray={strokeParams.strokeDashArray.join(' ')}
          strokeWidth={strokeParams.strokeWidth}
        />
      ))}
    </svg>
  )
}
