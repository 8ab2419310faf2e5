import { omit } from 'lodash-es'
import { ContextMenuMergeStrategy, type ContextMenuConfiguration } from '../../../editing/context-menu/ContextMenu'
import { recordStep } from '../../../editing/history/recordStep'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { AFTER_UNDO_REDO } from '../../../kernel/ids/IHistoryService'
import { CtrlElement, type ElementEditableProperty } from '../../../model/CtrlElement'
import { textEditorManager, type TextPasteItem } from '../../../text-layer/textEditorManager'
import { poetryEvents } from '../poetryEvents'
import { poetryLogger } from '../poetryLogger'
import { originalEditorNames, type ClassicalWorksState } from '../records/PoemRecord'
import { getSkinIndex } from '../records/poetrySkins'
import { PoetryAnnotationController } from './annotations/PoetryAnnotationController'
import { PoetryKeyPointHelper } from './marks/PoetryKeyPointHelper'
import { PoetryMaskController } from './marks/PoetryMaskController'
import type { PoemPageData } from './PoemPageModel'
import { uploadPoemItem } from './poemTextMenu'
import { joinCopies } from './joinCopies'
import { PoemTexts } from './PoemTexts'
import { PoetryEditController } from './PoetryEditController'
import { PoetryThemeController } from './PoetryThemeController'
import { openUploadDialog } from './upload/openUploadDialog'
import { uploadPoem } from './upload/uploadPoem'

type IntroductionField = 'worksIntroduction' | 'authorIntroduction'

/** What the views of a poem page, the SDK and the host do with it. */
export class ClassicalWorkElementController extends CtrlElement<PoemPageData> {
  readonly texts = new PoemTexts(this.data)
  readonly ctrlAnnotation = new PoetryAnnotationController(this.texts)
  readonly ctrlMask = new PoetryMaskController(this.texts)
  readonly ctrlKeyPoint = new PoetryKeyPointHelper(this.texts)
  readonly ctrlEdit = new PoetryEditController(this.texts, this.ctrlAnnotation)
  readonly ctrlTheme = new PoetryThemeController(this.data)

  constructor(init: { slideId: string; data: PoemPageData }) {
    super(init)
    this.data.onInitDataUpdate(() => {
      const { configService } = serviceAccessor
      if (!configService.isEditMode() && !configService.isLite())
        this.data.merge({ isTitleIntroductionShow: false, isAnthorIntroductionShow: false })
      this.prepare()
    })
  }

  canMove(): boolean {
    return false
  }

  get isEditing(): boolean {
    return this.data.getIn('isEditing')
  }

  /** Begins or ends the editing of the words, which is no step of the history. The host begins it. */
  changeEditStatus(isEditing: boolean) {
    poetryEvents.poetryEditModeChanged.fire(isEditing)
    if (isEditing === this.isEditing) return
    this.data.set('isEditing', isEditing, { UNSAFE_STATE_REVERSIBLE: false })
    if (isEditing) this.ctrlEdit.startEdit()
  }

  /** The step may have opened annotations, changed the view or taken the current text away. */
  [AFTER_UNDO_REDO]() {
    if (this.isEditing) this.ctrlEdit.startEdit()
    else if (!this.texts.selection && !this.texts.currentAnnotation) this.texts.setCurrent()
    poetryEvents.poetryEditModeChanged.fire(this.isEditing)
  }

  switchMode(state: ClassicalWorksState) {
    this.changeEditStatus(false)
    recordStep(() => this.data.set('classicalWorksState', state))
  }

  /** For a page that is shown from now on. A lesson begins without the explanations, which the class is to find. */
  prepare() {
    const { configService } = serviceAccessor
    if (configService.isLite()) return
    const isEditMode = configService.isEditMode()
    try {
      if (isEditMode) joinCopies(this.data)
      else originalEditorNames.forEach((name) => this.ctrlAnnotation.hideAll(name))
    } catch (error) {
      poetryLogger().error(isEditMode ? 'The marks of the poem were not joined.' : '授课隐藏注释出错：', error)
    }
  }

  // Introductions

  titleToggle() {
    recordStep(() => this.data.set('isTitleIntroductionShow', !this.data.getIn('isTitleIntroductionShow')))
  }

  authorToggle() {
    recordStep(() => this.data.set('isAnthorIntroductionShow', !this.data.getIn('isAnthorIntroductionShow')))
  }

  updateIntroduction(field: IntroductionField, text: string) {
    recordStep(() => this.data.set(field, text))
  }

  // Clipboard and menus

  /** False leaves the paste to the slide. */
  customPaste(items: TextPasteItem[]): boolean {
    if (!this.isEditing && !this.texts.isAnnotationCurrent) return false
    textEditorManager.tryToPasteInnerRichText(this.texts.currentId, items)
    return true
  }

  getContextMenuConfiguration(): ContextMenuConfiguration | undefined {
    const { slideService, stageService } = serviceAccessor
    if (!slideService.hasElementInSlide(this.data.getId(), stageService.getCurrSlideId())) return undefined
    return { mergeStrategy: ContextMenuMergeStrategy.merge, contextMenu: [uploadPoemItem(this)] }
  }

  /** Lets the teacher keep the page among the own poems. */
  handleUploadPoetry() {
    openUploadDialog({
      name: this.data.getIn('title') ?? '',
      isOwn: Boolean(this.data.getIn('componentId')),
      onUpload: (name, isOverriding) => uploadPoem(this.data, this.getSlideId(), name, isOverriding),
    })
  }

  // Property panel

  getEditableProperty() {
    return {
      ...omit(super.getEditableProperty(), 'ctrlRatioLocked'),
      backgroundIndex: this.getBackgroundIndex(),
      isEditing: this.isEditing,
    }
  }

  setEditableProperty(properties: ElementEditableProperty) {
    return recordStep(() => super.setEditableProperty(properties))
  }

  /** Place of the skin in the list of all, -1 for none of them. */
  getBackgroundIndex(): number {
    return getSkinIndex(this.data.getIn('backgroundId'))
  }

  /** Changes the colours only. The caller records the step, of which the slide's background is a part. */
  updatePoetryTheme(index: number) {
    this.ctrlTheme.handleThemeUpdate(index)
  }

  /** Changes the colours and the picture behind the poem in one step. */
  changeSkin(index: number): Promise<void> {
    return this.ctrlTheme.changeSkin(index, this.getSlideId())
  }
}
