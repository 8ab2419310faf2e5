import { ClassicalWorksState, type PoemEditorName } from '../records/PoemRecord'

/** A text of a poem page: a line of one of its lists, or one of the annotations of that line. */
export interface PoemTextPlace {
  editorName: PoemEditorName
  editorIndex: number
  annotationIndex?: number
}

/** The id under which `textEditorManager` knows the text. */
export const poemTextId = (modelId: string, { editorName, editorIndex, annotationIndex }: PoemTextPlace) =>
  [modelId, editorName, editorIndex, annotationIndex].filter((part) => part !== undefined).join('_')

/** The lists that each state of the page shows, the main one first. */
export const shownEditors: Record<ClassicalWorksState, readonly PoemEditorName[]> = {
  [ClassicalWorksState.OriginalText]: ['editors'],
  [ClassicalWorksState.TranslationExpand]: ['translationOriginalEditors', 'translationExpandEditors'],
  [ClassicalWorksState.TranslationPackUp]: ['translationPackUpEditors'],
}
