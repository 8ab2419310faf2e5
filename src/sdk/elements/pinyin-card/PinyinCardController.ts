import { omit } from 'lodash-es'
import { ContextMenuMergeStrategy, type ContextMenuConfiguration } from '../../editing/context-menu/ContextMenu'
import { recordStep } from '../../editing/history/recordStep'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { colorBrushCreator } from '../../model/brushes'
import { CtrlElement } from '../../model/CtrlElement'
import { CARD_HEIGHT, pinyinCardWidth, type CardText } from './cardLayout'
import { linkSharedRecordings } from '../pinyin/linkSharedRecordings'
import { preparePinyinInitData } from './pinyinCardCreator'
import type { PinyinCardData } from './PinyinCardModel'
import type { LetterBrush } from './pinyinCardParsers'
import { buildPronounceList, isToneSyllable } from '../pinyin/pinyinRecordings'
import { applyToneNumber, hasToneMark, isSyllable, stripToneMarks, type Pronounce } from '../pinyin/pinyinText'
import type { Typing } from './typing/typeKey'

const blackBrush: LetterBrush = { _type: 'Item', colorBrush: colorBrushCreator('#000') }

export class PinyinCardController extends CtrlElement<PinyinCardData> {
  getEditableProperty() {
    return omit(super.getEditableProperty(), 'ctrlRatioLocked')
  }

  updateInitData(record: SaveRecord) {
    super.updateInitData(preparePinyinInitData(record))
  }

  /** There is no menu while somebody types. */
  getContextMenuConfiguration(): ContextMenuConfiguration | undefined {
    return this.data.getIn('isEdit') ? { mergeStrategy: ContextMenuMergeStrategy.override, contextMenu: [] } : undefined
  }

  /** How much larger than it is laid out the card is drawn. */
  getScaleRatio(): number {
    return this.data.get('height') / CARD_HEIGHT
  }

  /**
   * Where the recording of a word is, or an empty text. A syllable without a mark sounds as in its first tone, and not at
   * all when nobody says it so.
   */
  getSourceFromPronounceList(word: string): string {
    const spoken = isSyllable(word) && !hasToneMark(word) ? applyToneNumber(`${word}1`) : word
    return this.data.get('pronounceList').find(({ toneName }) => toneName === spoken)?.source.url ?? ''
  }

  /** Takes over what became of the text by one key. */
  updateInputPinyin(before: Typing, after: Typing) {
    const { text } = after
    const pronounceList = buildPronounceList(text)
    recordStep(() =>
      this.change({
        pinyin: stripToneMarks(text),
        tonePinyin: text,
        isTonePinyinsVisible: this.data.getIn('isTonePinyinsVisible') && isToneSyllable(text),
        pronounceList,
        brushes: this.brushesAfter(before, after),
      }),
    )
    void this.linkRecordings(pronounceList)
  }

  /** A new letter takes over the colour of the one before it. */
  private brushesAfter(before: Typing, after: Typing): LetterBrush[] | undefined {
    const brushes = this.data.getIn('brushes')
    if (!brushes?.length) return brushes
    if (after.text.length < before.text.length) return brushes.toSpliced(after.cursor, 1).slice(0, after.text.length)
    return brushes.toSpliced(before.cursor, 0, brushes[before.cursor - 1] ?? blackBrush)
  }

  /** Shows the tones of a single syllable, or hides them. */
  toggleTones() {
    recordStep(() => this.change({ isTonePinyinsVisible: !this.data.getIn('isTonePinyinsVisible') }))
  }

  /** Writes a single syllable in one of its tones, or without a mark again. The other tones aren't needed any more. */
  chooseTone(toneName: string) {
    const { pinyin, tonePinyin } = this.data.getSome(['pinyin', 'tonePinyin'])
    recordStep(() =>
      this.change({ tonePinyin: toneName === tonePinyin ? pinyin : toneName, isTonePinyinsVisible: false }),
    )
  }

  chooseToneOfWord(index: number, toneName: string) {
    const words = this.data.get('tonePinyin').split(' ')
    recordStep(() => this.change({ tonePinyin: words.with(index, toneName).join(' ') }))
  }

  /** The card keeps its scale and grows with its text. */
  private change(changes: CardText & { pinyin?: string; brushes?: LetterBrush[] }) {
    const text = { ...this.data.getSome(['tonePinyin', 'isTonePinyinsVisible', 'pronounceList']), ...changes }
    const width = pinyinCardWidth(text) * this.getScaleRatio()
    serviceAccessor.elementService.updateSize(this.data.getId(), { width, height: this.data.get('height') })
    this.data.merge(changes)
  }

  private async linkRecordings(pronounceList: Pronounce[]) {
    const linked = await linkSharedRecordings(pronounceList)
    // Meanwhile the text may have changed again.
    if (this.data.getIn('pronounceList') === pronounceList)
      this.data.set('pronounceList', linked, { UNSAFE_STATE_REVERSIBLE: false })
  }
}
