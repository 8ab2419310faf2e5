import { Emitter } from '../../kernel/base/Emitter'
import type { BusinessTextEditor } from '../../text-layer/BusinessTextEditor'
import type { PoemAnnotation, PoemMask } from './records/PoemRecord'

/** The text editor of a line with its id, as `textEditorManager` knows it. */
interface LineEditor {
  textEditorId: string
  textEditor: BusinessTextEditor
}

const poetryEditModeChanged = new Emitter<boolean>()
const hidePoetryAnnotation = new Emitter<PoemAnnotation>()
const titleContextMenu = new Emitter<'copy' | 'paste' | 'cut'>()
const triggerMaskUpdate = new Emitter<LineEditor & { maskData?: PoemMask[] }>()
const triggerAnnotationUpdate = new Emitter<LineEditor & { annotationData: PoemAnnotation[] }>()

/** Between the poem pages, their views and the host. */
export const poetryEvents = {
  poetryEditModeChanged,
  /** The texts of a page are about to be edited, or no longer. */
  onPoetryEditModeChanged: poetryEditModeChanged.event,
  hidePoetryAnnotation,
  /** The last annotation below a line is being folded away. */
  onPoetryAnnotationDisappear: hidePoetryAnnotation.event,
  titleContextMenu,
  /** For the introduction that has the focus. */
  onTitleContextMenu: titleContextMenu.event,
  triggerMaskUpdate,
  /** The masks of a line have moved. Without a list, the line's own are drawn again. */
  onMaskUpdate: triggerMaskUpdate.event,
  triggerAnnotationUpdate,
  /** An annotation of a line was shown or hidden. */
  onAnnotationUpdate: triggerAnnotationUpdate.event,
}
