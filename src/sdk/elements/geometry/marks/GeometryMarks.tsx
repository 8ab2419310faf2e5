import { getGrayLevel } from '../../../kernel/utils/colors'
import { RichTextView } from '../../../text-layer/RichTextView'
import type { GeometryElementModel } from '../GeometryElementModel'
import { MARK_SIZE, placeOfMark } from './markPlace'
import { inColor } from './markText'
import './GeometryMarks.css'

/** The written labels of a figure's points. */
export function GeometryMarks({ model: { data, ctrlElement } }: { model: GeometryElementModel }) {
  const color = markColor(ctrlElement.getFill())
  const angles = ctrlElement.getGeoAngles()
  return ctrlElement.getGeoMarks().map((mark) => {
    const { richText } = mark.markText ?? {}
    if (!richText?.text) return null
    const { x, y } = placeOfMark(mark, data.getIn('geometries'), angles)
    return (
      <div key={`${mark.markPosition.x}-${mark.markPosition.y}`} className="orvu_mark" style={{ left: x, top: y }}>
        <RichTextView richText={inColor(richText, color)} width={MARK_SIZE} height={MARK_SIZE} />
      </div>
    )
  })
}

/** White on a dark fill. */
export const markColor = (fill: string) => (getGrayLevel(fill) < 0.5 ? '#ffffff' : '#333333')
