/*
 * Makes changed copies of annotations and compares text ranges. Both list functions go through
 * changeAnnotationEditor, which hands an annotation without an editor back as the same object.
 */
import type { PoemAnnotation, PoemAnnotationEditor, TextRange } from './PoemRecord'
import { clearLayoutLines } from './poemText'

export const isSameRange = (a: TextRange, b: TextRange) => a.startOffset === b.startOffset && a.length === b.length

/** For annotations that have an editor. */
export const changeAnnotationEditor =
  (change: (editor: PoemAnnotationEditor) => Partial<PoemAnnotationEditor>) =>
  (annotation: PoemAnnotation): PoemAnnotation => {
    const { annotationEditor: editor } = annotation
    return editor ? { ...annotation, annotationEditor: { ...editor, ...change(editor) } } : annotation
  }

/**
 * The text lines keep their runs. Only the lines laid out for the old width are emptied.
 */
export const setAnnotationEditorWidth = (annotations: PoemAnnotation[], editorWidth: number) =>
  annotations.map(
    changeAnnotationEditor(({ richText }) => ({
      editorWidth,
      richText: { ...richText, textLines: clearLayoutLines(richText) },
    })),
  )

export const hideAllAnnotations = (annotations: PoemAnnotation[]) =>
  annotations.map(changeAnnotationEditor(() => ({ isVisible: false })))
