import { useLayoutEffect, useState, type CSSProperties } from 'react'
import type { BusinessTextEditor } from '../../../../text-layer/BusinessTextEditor'
import type { PoemEditorName, PoemLine } from '../../records/PoemRecord'
import { getEditorMaxWidth } from '../../records/poemSizes'
import { annotationInset } from '../annotations/annotationRooms'
import type { ClassicalWorkElementModel } from '../PoemPageModel'
import type { PoemTextPlace } from '../poemTextPlace'
import { noMarks, placeMarks, type PlacedMarks } from './placeMarks'
import { PoetryMaskLayer } from './PoetryMaskLayer'
import { PoetryTextBox } from './PoetryTextBox'
import { typeBehindHead } from './typeBehindHead'

interface PoetryPartProps {
  model: ClassicalWorkElementModel
  /** As the page shows it; it may have changed since. */
  line: PoemLine
  editorName: PoemEditorName
  index: number
  /** The box is as wide as the words, so that a verse stands in the middle of the page. */
  isVerse?: boolean
}

/** Around the words of a line, px. */
export const TEXT_PADDING = 12

/** A line with its masks and annotations. */
export function PoetryPart({ model, line, editorName, index, isVerse = false }: PoetryPartProps) {
  const { ctrlElement, data } = model
  const place = { editorName, editorIndex: index }
  const width = getEditorMaxWidth(editorName)
  const [editor, setEditor] = useState<BusinessTextEditor>()
  const [marks, setMarks] = useState<PlacedMarks>(noMarks)

  // The text has been laid out just before.
  useLayoutEffect(() => {
    // oxlint-disable-next-line react/set-state-in-effect -- only the layout tells where the marks lie
    if (editor) setMarks(placeMarks(editor, line))
  }, [editor, line])

  const mount = (mounted: BusinessTextEditor) => {
    mounted.on('UnderlineAreaClick', ({ startOffset }) => ctrlElement.ctrlAnnotation.noteToggle(place, startOffset))
    setEditor(mounted)
  }
  const { clipRegion, outlines, bands } = marks
  const clip = clipRegion && { '--poem-text-clip': `path("${clipRegion}")` }
  return (
    <div className="orvu__poem-line" style={clip as CSSProperties}>
      <PoetryTextBox
        model={model}
        place={place}
        richText={line.richText}
        width={width}
        padding={TEXT_PADDING}
        isFitted={isVerse}
        canType={data.getIn('isEditing')}
        onMount={mount}
        onEdit={(richText, changes) => ctrlElement.ctrlEdit.updateText(place, richText, editor!.Width, changes)}
      />
      <PoetryMaskLayer outlines={outlines} onUncover={(mask) => ctrlElement.ctrlMask.hideMask(place, mask)} />
      {bands.map((band) => (
        <PoetryAnnotationBand key={band.indexes[0]} model={model} place={place} {...band} />
      ))}
    </div>
  )
}

type PoetryAnnotationBandProps = PlacedMarks['bands'][number] & {
  model: ClassicalWorkElementModel
  place: PoemTextPlace
}

/** The annotations of the words that end in one row. */
function PoetryAnnotationBand({ model, place, top, indexes }: PoetryAnnotationBandProps) {
  return (
    <div className="annotations" style={{ top: top + TEXT_PADDING }}>
      {indexes.map((annotationIndex) => (
        <PoetryAnnotation key={annotationIndex} model={model} place={{ ...place, annotationIndex }} />
      ))}
    </div>
  )
}

interface PoetryAnnotationProps {
  model: ClassicalWorkElementModel
  place: Required<PoemTextPlace>
}

function PoetryAnnotation({ model: { ctrlElement, data }, model, place }: PoetryAnnotationProps) {
  const annotation = ctrlElement.texts.getLine(place)?.annotationData[place.annotationIndex]
  // It has just been removed, and the line is about to be laid out without it.
  if (!annotation?.annotationEditor) return null
  return (
    <PoetryTextBox
      model={model}
      place={place}
      richText={annotation.annotationEditor.richText}
      width={getEditorMaxWidth(place.editorName) - annotationInset}
      isFitted
      canType={!data.getIn('isEditing')}
      onMount={typeBehindHead}
      onEdit={(richText) => ctrlElement.ctrlAnnotation.updateAnnotationEditor(place, richText)}
    />
  )
}
