/*
 * Turns actions on a word's page into changes of the page's data. The texts of a content type sit
 * in a list of items; `pageTextKinds` names the field of that list and writes a text into an item.
 * Reading goes from `getItems` to `getTexts`, and changes go back through `setItems`, or through
 * `mergeWord` for a whole new word. Lists are replaced by new ones, not altered in place. The flag
 * `isEditing` decides whether text can be edited, whether the page is interactive and whether its
 * text menu opens.
 */
import { omit } from 'lodash-es'
import type { ContextMenuConfiguration } from '../../editing/context-menu/ContextMenu'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { AFTER_UNDO_REDO } from '../../kernel/ids/IHistoryService'
import type { ElementEditableProperty } from '../../model/CtrlElement'
import type { TextPropertyChange } from '../../text-layer/formatting/TextEditableProperty'
import type { RichText } from '../../text-layer/RichText'
import { textEditorManager } from '../../text-layer/textEditorManager'
import { PageBackground } from '../PageBackground'
import { createContentRichText, highlightContent } from '../word-card/content/contentTexts'
import { getPageBackgroundUrl } from '../word-card/dictionary/pageBackgrounds'
import { pronunciation } from '../word-card/dictionary/pronounceSources'
import { vocabularyPageEvents } from '../word-card/vocabularyPageEvents'
import { WordCardControllerBase } from '../word-card/WordCardControllerBase'
import { EnglishWordContentType, isSingleText, knownContentType, type WordCardPayload } from '../word-card/wordContent'
import { pageTextKinds, readPageText } from '../word-card/content/pageTexts'
import { pageTextMenu } from './pageTextMenu'
import type { VocabularyPageData } from './VocabularyPageModel'

const { SEMANTIC, SENTENCE, SYNONYM } = EnglishWordContentType

type PageEditableProperty = Omit<ElementEditableProperty, 'ctrlRatioLocked'> &
  TextPropertyChange & { backgroundIndex?: number }

export class VocabularyPageController extends WordCardControllerBase<VocabularyPageData> {
  private readonly background = new PageBackground()

  canMove(): boolean {
    return false
  }

  getEditableProperty(): PageEditableProperty {
    return {
      ...omit(super.getEditableProperty(), 'ctrlRatioLocked'),
      ...this.getEditingEditableProperty(),
      backgroundIndex: this.data.get('backgroundIndex'),
    }
  }

  setEditableProperty(properties: PageEditableProperty) {
    const marker = super.setEditableProperty(properties)
    this.setEditingEditableProperty(properties)
    const { backgroundIndex } = properties
    // An undefined index means that the caller changes something else, and an equal one needs no
    // work. The new index is stored in the callback given to `change`, so don't count on it being
    // in the data when this method returns.
    if (backgroundIndex !== undefined && backgroundIndex !== this.data.getIn('backgroundIndex'))
      void this.background.change(getPageBackgroundUrl(backgroundIndex), this.getSlideId(), () =>
        this.updateBackgroundIndex(backgroundIndex),
      )
    return marker
  }

  updateBackgroundIndex(index: number) {
    this.data.set('backgroundIndex', index)
  }

  // Editing

  canEditText(): boolean {
    return this.data.getIn('isEditing')
  }

  /** The stage lets the pointer through to the page only while a text is being edited. */
  protected onEditingChanged() {
    const id = this.data.getId()
    const isEditing = this.data.getIn('isEditing')
    // Runs on both changes of `isEditing`, so that the flag is also taken back at the end of
    // editing. It comes before the selection below, because a page that can't be selected is left
    // out of it.
    this.updateInteractivity()
    if (!isEditing) return
    serviceAccessor.selectionService.setSelectedElementIds([id])
    vocabularyPageEvents.vocabularyPageFocusChanged.fire({ id })
  }

  private updateInteractivity() {
    const { selectionService } = serviceAccessor
    this.data.set('isCanInteractive', this.data.getIn('isEditing'))
    // Leaves the page out where it can't be selected any more.
    selectionService.setSelectedElementIds([...selectionService.getSelectedElementIds()])
  }

  [AFTER_UNDO_REDO]() {
    super[AFTER_UNDO_REDO]()
    // `isCanInteractive` is derived from `isEditing`, so it is worked out again once the base
    // class has done its part.
    this.updateInteractivity()
  }

  getContextMenuConfiguration(): ContextMenuConfiguration | undefined {
    return this.data.getIn('isEditing') ? pageTextMenu(this.getTextEditorId()) : undefined
  }

  /** Of the text that is being edited. */
  getCurrentRichText(): RichText[] {
    const editor = this.getTextEditor()
    // The clone lets a caller change the result without touching the editor's own text. Without an
    // editor the list is empty.
    return editor ? [structuredClone(editor.GetBusinessRichText())] : []
  }

  /**
   * Takes the list that `getCurrentRichText` gives and uses its first text. The editor's present
   * size is passed along with it.
   */
  setRichText([richText]: RichText[]) {
    const editor = this.getTextEditor()
    if (!editor) return
    const { Width: width, Height: height } = editor
    textEditorManager.updateTextProperty(this.getTextEditorId(), { richText, width, height })
  }

  // Content

  getContentType(): EnglishWordContentType {
    return knownContentType(this.data.getIn('englishWordContentType'))
  }

  protected setContentType(type: EnglishWordContentType) {
    this.data.set('englishWordContentType', type)
  }

  getSoundmark(): string {
    return this.data.getIn('pronounce')
  }

  private getItems(type: EnglishWordContentType): object[] {
    // The list fields have no default value, so one that was never set reads as an empty list.
    return this.data.getIn(pageTextKinds[type].list) ?? []
  }

  private setItems(type: EnglishWordContentType, items: object[]) {
    this.data.set(pageTextKinds[type].list, items)
  }

  /**
   * A text has the same index as its item. The exception is a type with a single text and an empty
   * list: it gets a blank text at index 0 that no item stands behind yet.
   */
  getTexts(type: EnglishWordContentType): RichText[] {
    const texts = this.getItems(type).map((item) => readPageText(type, item))
    // Stored pages may lack it.
    return isSingleText(type) && texts.length === 0
      ? [createContentRichText('', { lineSpace: 8, fontSize: 30 })]
      : texts
  }

  setText(type: EnglishWordContentType, index: number, richText: RichText) {
    if (!this.getTexts(type)[index]) return
    const items = this.getItems(type)
    // For that blank text `items` is empty and `items[0]` is undefined, so splicing at 0 adds the
    // first item. Otherwise the old item goes to `write` with the new text, since an item can hold
    // more than its text, as a synonym does.
    this.setItems(type, items.toSpliced(index, 1, pageTextKinds[type].write(richText, items[index])))
  }

  private addText(type: EnglishWordContentType, richText: RichText, item?: object) {
    this.setItems(type, [...this.getItems(type), pageTextKinds[type].write(richText, item)])
    // Relies on the new item being the last of the list.
    this.editLastText()
  }

  addSentence() {
    this.addText(SENTENCE, createContentRichText('', { lineSpace: 4, fontSize: 30 }))
  }

  addSynonym({ word, soundmark, pronounceSource, semantics }: WordCardPayload) {
    const richText = createContentRichText(semantics[0]?.semantic)
    // The word, its soundmark and its pronunciation form the item into which the meaning is
    // written.
    this.addText(SYNONYM, richText, { word, soundmark, ...pronunciation(pronounceSource) })
  }

  protected removeText(type: EnglishWordContentType, index: number) {
    this.setItems(type, this.getItems(type).toSpliced(index, 1))
  }

  /**
   * Without a word this clears the page: the strings become empty and one text stays as the
   * definition. Editing then doesn't start.
   */
  setWord(word?: WordCardPayload) {
    this.mergeWord({
      word: word?.word ?? '',
      pronounce: word?.soundmark ?? '',
      ...pronunciation(word?.pronounceSource),
      semantics: [pageTextKinds[SEMANTIC].write(createContentRichText(word?.semantics[0]?.semantic))],
    })
    if (word) this.editLastText()
  }

  protected highlightTexts(type: EnglishWordContentType) {
    const word = this.data.getIn('word')
    const items = this.getItems(type)
    const highlighted = items.map((item) =>
      pageTextKinds[type].write(highlightContent(type, readPageText(type, item), word), item),
    )
    this.setItems(type, highlighted)
  }
}
