/*
 * Footers of a card's items: one for a word that stands alone, one for a tone on offer, and one
 * for a word among several. They read the model's data while rendering and leave each change of
 * the text or of the visible tones to its ctrlElement. Before such a change they call onChange, so
 * that the card can end what still belongs to the old state.
 */
import { Dropdown } from 'antd'
import { useService } from '../../../kernel/di/useService'
import { II18ner } from '../../../kernel/ids/II18ner'
import { mervikTracker } from '../../../kernel/monitor/mervikTracker'
import { ExpandIcon } from '../../elementIcons'
import type { CardItem } from '../cardLayout'
import type { PinyinCardModel } from '../PinyinCardModel'
import { isToneSyllable } from '../../pinyin/pinyinRecordings'
import { hasToneMark, stripToneMarks } from '../../pinyin/pinyinText'
import { CardButton } from './CardButton'

interface FooterProps {
  model: PinyinCardModel
  item: CardItem
  /** The text is about to change. */
  onChange(): void
}

function usePinyinText() {
  const texts = useService(II18ner)
  return (key: string) => texts.formatMessage(`pinyin:${key}`)
}

/** Below a syllable or letter that has the card to itself: shows how it is written, and its tones. */
export function SingleWordFooter({ model, item, onChange, onDraw }: FooterProps & { onDraw(): void }) {
  const text = usePinyinText()
  const { isTonePinyinsVisible, pronounceList } = model.data.getSome(['isTonePinyinsVisible', 'pronounceList'])
  // "a" can be drawn, "ā" can't because of its mark, nor can a word of several letters.
  const canDraw = item.letters.length === 1 && !hasToneMark(item.word)
  // A lone initial such as "b" is no syllable, and a single recording leaves nothing to choose
  // from.
  const hasTones = pronounceList.length > 1 && isToneSyllable(item.word)
  const draw = () => {
    mervikTracker.report('pinyin_clk_strokes')
    onDraw()
  }
  const toggleTones = () => {
    onChange()
    model.ctrlElement.toggleTones()
  }
  return (
    <>
      <CardButton disabled={!canDraw} onClick={draw}>
        {text('stroke')}
      </CardButton>
      <CardButton disabled={!hasTones} aria-pressed={isTonePinyinsVisible} onClick={toggleTones}>
        {text('tone')}
      </CardButton>
    </>
  )
}

/** Below one of the tones that are offered for that syllable. */
export function OfferedToneFooter({ model, item, onChange }: FooterProps) {
  const text = usePinyinText()
  const choose = () => {
    mervikTracker.report('pinyin_single_clk_tone_notation')
    onChange()
    model.ctrlElement.chooseTone(item.word)
  }
  // Compared with the whole text of the card, so only the tone that the card now shows appears
  // pressed.
  return (
    <CardButton aria-pressed={item.word === model.data.get('tonePinyin')} onClick={choose}>
      {text('zhuyin')}
    </CardButton>
  )
}

/** Below one of several words: the list of its tones. */
export function PinyinToneList({ model, item, index, onChange }: FooterProps & { index: number }) {
  const text = usePinyinText()
  // The pronounce list covers all words of the card, so it is narrowed to this syllable: for
  // "hǎo", entries such as "háo" and "hào" stay, while "mā" falls out.
  const syllable = stripToneMarks(item.word)
  const tones = model.data
    .get('pronounceList')
    .map(({ toneName }) => toneName)
    .filter((toneName) => stripToneMarks(toneName) === syllable)
  // The index tells which word is meant, as the same syllable can occur twice, as in "ma ma".
  const choose = (toneName: string) => {
    mervikTracker.report('pinyin_multi_choose_tone')
    onChange()
    model.ctrlElement.chooseToneOfWord(index, toneName)
  }
  const menu = {
    items: tones.map((tone) => ({ key: tone, label: tone })),
    selectable: true,
    selectedKeys: [item.word],
    onClick: ({ key }: { key: string }) => choose(key),
  }
  // An initial matches at most its own entry, so its list can't be opened.
  const isDisabled = tones.length < 2
  return (
    <Dropdown menu={menu} trigger={['click']} disabled={isDisabled} rootClassName="orvu__pinyin-tones">
      <span>
        <CardButton disabled={isDisabled}>
          {text('tone')}
          <ExpandIcon />
        </CardButton>
      </span>
    </Dropdown>
  )
}
