import type { ColorBrush } from '../../../model/brushes'
import type { RichText } from '../../../text-layer/RichText'

/** Characters of a line's plain text. */
export interface TextRange {
  startOffset: number
  length: number
}

export interface PoemMask extends TextRange {
  _type: 'MaskDataSaveInfo'
}

/** The text box of an annotation. */
export interface PoemAnnotationEditor {
  _type: 'AnnotationEditor'
  isVisible: boolean
  editorWidth: number
  richText: RichText
}

/** Explains the words in its range. */
export interface PoemAnnotation extends TextRange {
  _type: 'AnnotationDataSaveInfo'
  /** Missing only in files of other programs. */
  annotationEditor?: PoemAnnotationEditor
}

/** A verse of a poem or a paragraph of prose, with the text editor that shows it. Widths are px of the slide. */
export interface PoemLine {
  /** Spelled as files have it. */
  _type: 'ClasssiWorksEditorSaveInfo'
  editorWidth: number
  richText: RichText
  maskData: PoemMask[]
  annotationData: PoemAnnotation[]
  text?: string
}

export const originalEditorNames = ['editors', 'translationOriginalEditors'] as const
export const translationEditorNames = ['translationExpandEditors', 'translationPackUpEditors'] as const

export type PoemEditorName = (typeof originalEditorNames | typeof translationEditorNames)[number]

export const poemEditorNames = [...originalEditorNames, ...translationEditorNames] as const

/** The list that has the same lines for another view of the page. */
export const twinOf: Record<PoemEditorName, PoemEditorName> = {
  editors: 'translationOriginalEditors',
  translationOriginalEditors: 'editors',
  translationExpandEditors: 'translationPackUpEditors',
  translationPackUpEditors: 'translationExpandEditors',
}

export const isTranslation = (name: PoemEditorName) => (translationEditorNames as readonly string[]).includes(name)

/**
 * The original and the translation, each once by itself and once beside the other. Lines with the same index belong
 * together. The two copies of a line have the same words and marks; each has its own open annotations.
 */
export type PoemEditorLists = Record<PoemEditorName, PoemLine[]>

export enum ClassicalWorksState {
  OriginalText = 'OriginalText',
  /** Original and translation side by side. */
  TranslationExpand = 'TranslationExpand',
  /** The translation alone. */
  TranslationPackUp = 'TranslationPackUp',
}

/** Everything but `shi` is laid out as prose. */
export type PoemKind = 'shi' | 'ci' | 'wen' | 'other'

/** What a page about a poem adds to the fields that all elements have. */
export interface PoemPageRecord extends PoemEditorLists {
  _type: 'ClassicalWorkElement'
  id: string
  title: string
  author: string
  dynasty: string
  /** Empty in old pages. */
  kind: PoemKind | ''
  /** Lines end with a line feed, also in the translation. */
  content: string
  translation: string
  worksIntroduction: string
  authorIntroduction: string
  /** Addresses in an encyclopaedia. */
  wiki: string
  authorWiki: string
  classicalWorksState: ClassicalWorksState
  isTitleIntroductionShow: boolean
  /** Spelled as files have it. */
  isAnthorIntroductionShow: boolean
  /** Once told of a recording, which is an element of its own now. */
  audio: boolean
  themeBrush: ColorBrush
  keyPointBrush: ColorBrush
  backgroundId: string
  /** At the service of classical works. */
  workId?: string
  /** The teacher's own poem that the page came from. */
  componentId?: string
  componentName?: string
}
