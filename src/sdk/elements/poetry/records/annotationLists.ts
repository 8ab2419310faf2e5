import type { PoemAnnotation, PoemAnnotationEditor, TextRange } from './PoemRecord'
import { clearLayoutLines } from './poemText'

export const isSameRange = (a: TextRange, b: TextRange) => a.startOffset === b.startOffset && a.length === b.length

const withEditors = (annotations: PoemAnnotation[], change: (editor: PoemAnnotationEditor) => PoemAnnotationEditor) =>
  annotations.map((annotation) => {
    const { annotationEditor } = annotation
    return annotationEditor ? { ...annotation, annotationEditor: change(annotationEditor) } : annotation
  })

export const setAnnotationEditorWidth = (annotations: PoemAnnotation[], editorWidth: number) =>
  withEditors(annotations, (editor) => ({
    ...editor,
    editorWidth,
    richText: { ...editor.richText, textLines: clearLayoutLines(editor.richText) },
  }))

export const hideAllAnnotations = (annotations: PoemAnnotation[]) =>
  withEditors(annotations, (editor) => ({ ...editor, isVisible: false }))
