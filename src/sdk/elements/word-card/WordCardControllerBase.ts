import { isEmpty } from 'lodash-es'
import { recordStep } from '../../editing/history/recordStep'
import { AFTER_UNDO_REDO } from '../../kernel/ids/IHistoryService'
import type { ElementData } from '../../model/ElementData'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { RichText } from '../../text-layer/RichText'
import { TextElementController } from '../../text-layer/TextElementController'
import { englishDictionaryApi, entriesOf, type ExactWordEntry } from './dictionary/englishDictionaryApi'
import { pronunciation, resolvePronounceSources } from './dictionary/pronounceSources'
import {
  EnglishWordContentType,
  type Pronunciation,
  type PronounceSource,
  type ResourcePattern,
  type WordCardPayload,
} from './wordContent'
import { wordCardLogger } from './wordCardLogger'

/** What word cards and vocabulary pages have in common. */
export interface WordElementFields {
  word: string
  pronounceSource: PronounceSource | undefined
  pronounceFileName: string
  resourcePattern: ResourcePattern
  synonym: (Pronunciation & SaveRecord)[]
  /** Whether a text is being edited, and which one. */
  isEditing: boolean
  currTextEditorId: string
}

/**
 * An element that tells about a word in rich texts, several of each kind. The text that is being edited answers for the
 * element where it has one text only: it is formatted, and takes what is pasted.
 */
export abstract class WordCardControllerBase<
  Data extends ElementData<WordElementFields> = ElementData<WordElementFields>,
> extends TextElementController<Data> {
  abstract getContentType(): EnglishWordContentType
  protected abstract setContentType(type: EnglishWordContentType): void
  abstract getSoundmark(): string

  abstract getTexts(type: EnglishWordContentType): RichText[]
  /** A place behind the last text does nothing. */
  abstract setText(type: EnglishWordContentType, index: number, richText: RichText): void
  abstract addSentence(): void
  abstract addSynonym(word: WordCardPayload): void
  protected abstract removeText(type: EnglishWordContentType, index: number): void
  /** Gives a Chinese element its English word, or takes it away. */
  abstract setWord(word?: WordCardPayload): void
  /** The word's own fields aren't drawn, so the history would leave them out. */
  protected mergeWord(fields: SaveRecord) {
    this.data.merge(fields, { UNSAFE_ATTR_REVERSIBLE: true })
  }

  /** Marks phrases and words again after the texts have changed. */
  protected abstract highlightTexts(type: EnglishWordContentType): void

  isChinese(): boolean {
    return this.data.getIn('resourcePattern')?.resourcePattern === 'Chinese'
  }

  /** The word, or the Chinese text that the element is about. */
  getHeading(): string {
    return this.isChinese() ? this.data.getIn('resourcePattern').relativeText : this.data.getIn('word')
  }

  showContent(type: EnglishWordContentType) {
    this.updateEditingStatus(false)
    recordStep(() => this.setContentType(type))
  }

  deleteText(type: EnglishWordContentType, index: number) {
    this.updateEditingStatus(false)
    recordStep(() => this.removeText(type, index))
  }

  // Editing

  getEditorId(type: EnglishWordContentType, index = 0): string {
    return `${this.data.get('id')}_${type}_${index}`
  }

  getTextEditorId(): string {
    return this.data.getIn('currTextEditorId')
  }

  /** Edits a text, by default the first one that is shown. */
  updateEditingStatus(isEditing: boolean, editorId = '') {
    const wasEditing = this.data.getIn('isEditing')
    const editor = this.getTextEditor()
    const currTextEditorId = isEditing ? editorId || this.getEditorId(this.getContentType()) : ''
    if (wasEditing === isEditing && this.getTextEditorId() === currTextEditorId) return
    this.data.set('isEditing', isEditing)
    this.data.set('currTextEditorId', currTextEditorId)
    if (wasEditing) {
      // Stores what an input method was composing.
      if (editor) editor.IsEditable = false
      this.highlightTexts(this.getContentType())
    }
    this.onEditingChanged()
  }

  protected onEditingChanged() {}

  /** Editing goes on behind the last text, where the new one is. */
  protected editLastText() {
    const type = this.getContentType()
    this.updateEditingStatus(true, this.getEditorId(type, this.getTexts(type).length - 1))
  }

  [AFTER_UNDO_REDO]() {
    const type = this.getContentType()
    if (!this.data.getIn('isEditing')) return this.highlightTexts(type)
    const isThere = this.getTexts(type).some((_, index) => this.getEditorId(type, index) === this.getTextEditorId())
    if (!isThere) this.updateEditingStatus(false)
  }

  // Recordings

  /** Adds the recordings that the element came without. */
  async initPronounceSource() {
    try {
      await this.initWordPronounceSource()
      await this.initSynonymPronounceSource()
    } catch (error) {
      wordCardLogger().error('initPronounceSource error: 拉取音频资源错误：', error)
    }
  }

  private async initWordPronounceSource() {
    if (this.data.getIn('pronounceSource') || !this.data.getIn('word')) return
    const [entry] = await lookUp([this.data.getIn('word')])
    const source = entry?.fileKey && (await resolvePronounceSources([entry.fileKey])).get(entry.fileKey)
    if (source) this.data.merge(pronunciation(source))
  }

  private async initSynonymPronounceSource() {
    const isSilent = ({ pronounceSource }: Pronunciation) => isEmpty(pronounceSource)
    const silent = (this.data.getIn('synonym') ?? []).filter(isSilent)
    if (silent.length === 0) return
    const entries = await lookUp(silent.map(({ word }) => word))
    const sources = await resolvePronounceSources(entries.map(({ fileKey }) => fileKey).filter(Boolean))
    const keys = new Map(entries.map(({ word, fileKey }) => [word, fileKey]))
    if (sources.size === 0) return
    // The list may have changed in the meantime.
    const synonym = this.data.getIn('synonym').map((item) => {
      const source = isSilent(item) && sources.get(keys.get(item.word) ?? '')
      return source ? { ...item, ...pronunciation(source) } : item
    })
    this.data.set('synonym', synonym)
  }
}

async function lookUp(words: string[]): Promise<ExactWordEntry[]> {
  const entries = entriesOf(await englishDictionaryApi.preciseSearchWords(words))
  if (!entries) throw new Error('The dictionary gave no answer.')
  return entries
}
