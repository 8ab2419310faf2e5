import { useLayoutEffect, useState, type CSSProperties } from 'react'
import type { BusinessTextEditor } from '../../../../text-layer/BusinessTextEditor'
import type { PoemEditorName } from '../../records/PoemRecord'
import { getEditorMaxWidth } from '../../records/poemSizes'
import { annotationInset } from '../annotations/annotationRooms'
import type { ClassicalWorkElementModel } from '../PoemPageModel'
import { noMarks, placeMarks, type PlacedMarks } from './placeMarks'
import { PoetryMaskLayer } from './PoetryMaskLayer'
import { PoetryTextBox } from './PoetryTextBox'
import { typeBehindHead } from './typeBehindHead'

interface PoetryPartProps {
  model: ClassicalWorkElementModel
  editorName: PoemEditorName
  index: number
  /** The box is as wide as the words, so that a verse stands in the middle of the page. */
  isVerse?: boolean
}

const TEXT_PADDING = 12

/** A line with its masks and annotations. */
export function PoetryPart({ model, editorName, index, isVerse = false }: PoetryPartProps) {
  const { ctrlElement, data } = model
  const line = data.getIn(editorName)[index]
  const place = { editorName, editorIndex: index }
  const width = getEditorMaxWidth(editorName)
  const isEditing = data.getIn('isEditing')
  const [editor, setEditor] = useState<BusinessTextEditor>()
  const [marks, setMarks] = useState<PlacedMarks>(noMarks)

  // The text has been laid out just before.
  useLayoutEffect(() => {
    // oxlint-disable-next-line react/set-state-in-effect -- only the layout tells where the marks lie
    if (editor) setMarks(placeMarks(editor, line))
  }, [editor, line])

  const mount = (mounted: BusinessTextEditor) => {
    if (isVerse) mounted.MaxWidth = width
    mounted.on('UnderlineAreaClick', ({ startOffset }) => ctrlElement.ctrlAnnotation.toggleAt(place, startOffset))
    setEditor(mounted)
  }
  const { clipRegion, outlines, bands } = marks
  const clip = clipRegion && { '--poem-text-clip': `path("${clipRegion}")` }
  return (
    <div className="orvu__poem-line" style={clip as CSSProperties}>
      <PoetryTextBox
        model={model}
        place={place}
        richText={{ ...line.richText, sizeToContent: isVerse ? 'WidthAndHeight' : 'Height' }}
        width={isVerse ? undefined : width + 2 * TEXT_PADDING}
        padding={TEXT_PADDING}
        canType={isEditing}
        onMount={mount}
        onEdit={(richText, changes) => ctrlElement.ctrlEdit.updateText(place, richText, editor!.Width, changes)}
      />
      <PoetryMaskLayer outlines={outlines} onUncover={(mask) => ctrlElement.ctrlMask.hideMask(place, mask)} />
      {bands.map(({ top, indexes }) => (
        <div key={top} className="annotations" style={{ top: top + TEXT_PADDING, width }}>
          {indexes.map((annotationIndex) => (
            <PoetryTextBox
              key={annotationIndex}
              model={model}
              place={{ ...place, annotationIndex }}
              richText={line.annotationData[annotationIndex].annotationEditor!.richText}
              width={width - annotationInset}
              canType={!isEditing}
              onMount={typeBehindHead}
              onEdit={(richText) =>
                ctrlElement.ctrlAnnotation.updateAnnotationEditor({ ...place, annotationIndex }, richText)
              }
            />
          ))}
        </div>
      ))}
    </div>
  )
}
