import { RichTextView } from '../../../text-layer/RichTextView'
import type { GeometryElementModel } from '../GeometryElementModel'
import { GeometryMarkFrame } from './GeometryMarkFrame'
import { placedMarks } from './markPlace'
import { inColor, markColor } from './markText'

/** The written labels of a figure's points. */
export function GeometryMarks({ model }: { model: GeometryElementModel }) {
  const color = markColor(model.ctrlElement.getFill())
  return placedMarks(model).map(({ mark, place }, index) => {
    const { richText } = mark.markText ?? {}
    if (!richText?.text) return null
    return (
      <GeometryMarkFrame key={index} place={place} color={color}>
        <RichTextView richText={inColor(richText, color)} />
      </GeometryMarkFrame>
    )
  })
}
