/*
 * Works out which colour the words of a line have under a skin. Bold words get the key point
 * brush; the others get the theme colour in a translation and a fixed colour in the original.
 * recolorLine applies this to a stored line without touching its words or ranges.
 */
import { colorBrushCreator, type ColorBrush } from '../../../model/brushes'
import type { RichText } from '../../../text-layer/RichText'
import { changeAnnotationEditor } from '../records/annotationLists'
import { isTranslation, type PoemEditorName, type PoemLine } from '../records/PoemRecord'
import { recolorAnnotationRuns } from '../records/poemText'
import { originalTextColor } from '../records/poemTextColors'

/** Of a line's words that are not marked as important. */
export const plainColorOf = (name: PoemEditorName, themeBrush?: ColorBrush) =>
  isTranslation(name) && themeBrush ? themeBrush.color : originalTextColor

function recolorText(richText: RichText, plain: ColorBrush, keyPoint: ColorBrush): RichText {
  // The default run property is recoloured along with the runs, but only where the paragraph has
  // one.
  const textLines = richText.textLines.map((line) => ({
    ...line,
    ...(line.defaultRunProperty && { defaultRunProperty: { ...line.defaultRunProperty, foreground: plain } }),
    textRuns: line.textRuns.map((run) => ({ ...run, foreground: run.fontWeight === 'Bold' ? keyPoint : plain })),
  }))
  return { ...richText, textLines }
}

/** Gives the line and its annotations the colours of another skin. */
export function recolorLine(line: PoemLine, name: PoemEditorName, themeBrush: ColorBrush, keyPoint: ColorBrush) {
  // Annotations get the key point brush only, so the theme colour of a translation doesn't reach
  // their plain words.
  const annotationData = line.annotationData.map(
    changeAnnotationEditor(({ richText }) => ({ richText: recolorAnnotationRuns(richText, keyPoint) })),
  )
  const plain = colorBrushCreator(plainColorOf(name, themeBrush))
  return { ...line, annotationData, richText: recolorText(line.richText, plain, keyPoint) }
}
