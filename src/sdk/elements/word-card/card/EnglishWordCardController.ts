/*
 * Changes the texts and the size of an English word card. Each kind of content has two parallel
 * lists, the stored items and the rich texts, whose field names come from `cardTextKinds`; adding,
 * changing or removing a text writes both, so that an index means the same in each. While the card
 * is collapsed, its expanded size waits in `tempWidth` and `tempHeight`, free of `scaleRatio`, and
 * is multiplied by it again on expanding.
 */
import { omit } from 'lodash-es'
import { recordStep } from '../../../editing/history/recordStep'
import type { Size } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { RichText } from '../../../text-layer/RichText'
import { pronunciation } from '../dictionary/pronounceSources'
import { WordCardControllerBase } from '../WordCardControllerBase'
import {
  EnglishWordContentType,
  knownContentType,
  semanticInfo,
  type SynonymsInfo,
  type WordCardPayload,
} from '../wordContent'
import { chromeHeight, maxContentHeight, wordCardCollapsedHeight, wordCardWidth } from './cardSize'
import { cardText, cardTextKinds, sentenceInfo, withRichTexts } from './cardTexts'
import type { EnglishWordCardData } from './EnglishWordCardModel'
import { insertVocabularyPage } from './insertVocabularyPage'

const { SEMANTIC, SENTENCE, SYNONYM } = EnglishWordContentType

export class EnglishWordCardController extends WordCardControllerBase<EnglishWordCardData> {
  /**
   * True while a page is being inserted, so that a second call in the meantime does nothing.
   */
  private isOpeningPage = false

  getEditableProperty() {
    return omit(super.getEditableProperty(), 'ctrlRatioLocked')
  }

  updateInitData(record: SaveRecord) {
    super.updateInitData(withRichTexts(record))
  }

  // Content

  getContentType(): EnglishWordContentType {
    return knownContentType(this.data.getIn('currentContentType'))
  }

  protected setContentType(type: EnglishWordContentType) {
    this.data.set('currentContentType', type)
  }

  getSoundmark(): string {
    return this.data.getIn('soundmark')
  }

  getTexts(type: EnglishWordContentType): RichText[] {
    return this.data.getIn(cardTextKinds[type].texts)
  }

  setText(type: EnglishWordContentType, index: number, richText: RichText) {
    const { items, texts, write } = cardTextKinds[type]
    const list = this.getTexts(type)
    if (!list[index]) return
    const stored: SaveRecord[] = this.data.getIn(items) ?? []
    // `toSpliced` returns a new list and leaves the old one as it was: index 1 of `[a, b, c]`
    // gives `[a, b2, c]`. A rich text without `text` is stored as an empty string.
    this.data.set(items, stored.toSpliced(index, 1, write(stored[index], richText.text ?? '')))
    this.data.set(texts, list.toSpliced(index, 1, richText))
  }

  private addText(type: EnglishWordContentType, item: SaveRecord) {
    const { items, texts, read } = cardTextKinds[type]
    this.data.set(items, [...(this.data.getIn(items) ?? []), item])
    this.data.set(texts, [...this.getTexts(type), cardText(type, read(item))])
    // Comes last because it finds the new text by the length of the list. It looks at the kind
    // that is currently shown, so `type` should be that kind.
    this.editLastText()
  }

  addSentence() {
    this.addText(SENTENCE, sentenceInfo())
  }

  /**
   * Only the first meaning of a synonym is kept; a word without meanings gives an empty list.
   */
  addSynonym({ word, soundmark, pronounceSource, semantics }: WordCardPayload) {
    const synonym: SynonymsInfo = {
      _type: 'SynonymsInfo',
      word,
      soundmark,
      ...pronunciation(pronounceSource),
      semantics: semantics.slice(0, 1),
    }
    this.addText(SYNONYM, synonym)
  }

  /**
   * `deleteText` calls this within a recorded step, after editing has ended.
   */
  protected removeText(type: EnglishWordContentType, index: number) {
    const { items, texts } = cardTextKinds[type]
    this.data.set(items, this.data.getIn(items).toSpliced(index, 1))
    this.data.set(texts, this.getTexts(type).toSpliced(index, 1))
  }

  setWord(word?: WordCardPayload) {
    // Taking the word away leaves one empty meaning with its rich text, not empty lists, so there
    // is still a text at index 0.
    const semantic = word?.semantics[0]?.semantic ?? ''
    this.mergeWord({
      word: word?.word ?? '',
      soundmark: word?.soundmark ?? '',
      ...pronunciation(word?.pronounceSource),
      semantics: [semanticInfo(semantic)],
      semanticRichText: [cardText(SEMANTIC, semantic)],
    })
    // The texts must be in place before the last one is edited. Nothing is edited when the word
    // was taken away.
    if (word) this.editLastText()
  }

  protected highlightTexts(type: EnglishWordContentType) {
    const { texts } = cardTextKinds[type]
    // `withRichTexts` is given all the data, but only the list of this kind is written back; the
    // other kinds keep their rich texts.
    this.data.set(texts, withRichTexts(this.data.getData())[texts])
  }

  // Size

  /** Has the card follow what it shows. */
  setSize({ width, height }: Size, headerWidth: number) {
    // The height is capped before the chrome is added, so the card can exceed `maxContentHeight`
    // by that much. A collapsed card keeps its visible size and only remembers the new one,
    // unscaled; an expanded one takes it at once, so 300 becomes 600 at a ratio of 2.
    const { isCollapsed, scaleRatio } = this.data.getSome(['isCollapsed', 'scaleRatio'])
    const chrome = chromeHeight[serviceAccessor.configService.isEditMode() ? 'edit' : 'play']
    const tempWidth = Math.max(width, headerWidth, wordCardWidth)
    const tempHeight = Math.min(height, maxContentHeight) + chrome
    if (isCollapsed) this.data.merge({ tempWidth, tempHeight })
    else this.data.merge({ width: tempWidth * scaleRatio, height: tempHeight * scaleRatio })
  }

  /** A header that has changed takes the collapsed card with it. */
  resetCollapsedSize(headerWidth: number) {
    const { isCollapsed, scaleRatio } = this.data.getSome(['isCollapsed', 'scaleRatio'])
    const height = wordCardCollapsedHeight * scaleRatio
    if (isCollapsed && this.data.get('height') !== height)
      this.data.merge({ width: Math.max(headerWidth, wordCardWidth) * scaleRatio, height })
  }

  toggleCollapse(headerWidth: number) {
    const { isCollapsed, scaleRatio, tempWidth, tempHeight, width, height } = this.data.getSome([
      'isCollapsed',
      'scaleRatio',
      'tempWidth',
      'tempHeight',
      'width',
      'height',
    ])
    // The remembered size is divided by the ratio, so that a card resized while collapsed expands
    // to fit. A width of 400 at ratio 2 is kept as 200; if the ratio has become 3 by then, the
    // card expands to 600.
    const collapsed = {
      isCollapsed: true,
      width: Math.max(headerWidth, wordCardWidth) * scaleRatio,
      height: wordCardCollapsedHeight * scaleRatio,
      tempWidth: width / scaleRatio,
      tempHeight: height / scaleRatio,
    }
    const expanded = { isCollapsed: false, width: tempWidth * scaleRatio, height: tempHeight * scaleRatio }
    // Editing ends outside the recorded step, which then holds nothing but the change of size.
    this.updateEditingStatus(false)
    recordStep(() => void this.data.merge(isCollapsed ? expanded : collapsed))
  }

  /** The card is drawn larger or smaller as a whole. */
  resize(width: number, height: number) {
    const { width: oldWidth, scaleRatio } = this.data.getSome(['width', 'scaleRatio'])
    // The ratio grows with the width alone: from 300 to 400 at 1.5 it becomes 2. The height is
    // stored as given, so the caller has to keep the proportions, and the old width must not be 0.
    this.data.merge({ width, height, scaleRatio: (width / oldWidth) * scaleRatio })
  }

  // Detail page

  /** Shows a new slide with all about the word. */
  async addVocabularyPage() {
    if (this.isOpeningPage) return
    this.isOpeningPage = true
    try {
      // Ending the edit first stores text that is still being composed, before the page is made
      // from the data.
      this.updateEditingStatus(false)
      await insertVocabularyPage(this.data)
    } finally {
      // Runs after a failure as well; otherwise no further page could be opened from this card.
      this.isOpeningPage = false
    }
  }
}
