/*
 * Draws the buttons below the fields of a card, in three kinds: for a single word, for a tone
 * offered beside it, and for one of several words. Each reads the model's data and leaves changes
 * of the text or of the visible tones to the controller. `onChange` is called before the
 * controller, while the old text is still in place. Drawing strokes changes no text and goes to
 * `onDraw` instead.
 */
import { Dropdown } from 'antd'
import { useService } from '../../../kernel/di/useService'
import { II18ner } from '../../../kernel/ids/II18ner'
import { mervikTracker } from '../../../kernel/monitor/mervikTracker'
import { ExpandIcon } from '../../word-card/wordCardIcons'
import type { CardItem } from '../cardLayout'
import type { PinyinCardModel } from '../PinyinCardModel'
import { isToneSyllable } from '../pinyinRecordings'
import { hasToneMark, stripToneMarks } from '../pinyinText'
import { CardButton } from './CardButton'

interface ItemButtonsProps {
  model: PinyinCardModel
  item: CardItem
  index: number
  /** The text is about to change. */
  onChange(): void
}

const useTexts = () => {
  const texts = useService(II18ner)
  // Adds the namespace under which the card's locale is kept.
  return (key: string) => texts.formatMessage(`pinyin:${key}`)
}

/** Below a single syllable or letter: shows how it is written, and its tones. */
export function SingleWordButtons({ model, item, onChange, onDraw }: ItemButtonsProps & { onDraw(): void }) {
  const text = useTexts()
  const { isTonePinyinsVisible, pronounceList } = model.data.getSome(['isTonePinyinsVisible', 'pronounceList'])
  const draw = () => {
    mervikTracker.report('pinyin_clk_strokes')
    onDraw()
  }
  const toggleTones = () => {
    onChange()
    model.ctrlElement.toggleTones()
  }
  // Only one letter without a mark can be drawn: "a" can, "ā" and "ma" can't.
  const canDraw = item.letters.length === 1 && !hasToneMark(item.word)
  // More than one recording is needed to have a choice; "b" has a single one, so its button is
  // disabled. `preparePinyinInitData` sets the same conditions before it shows tones.
  const hasTones = pronounceList.length > 1 && isToneSyllable(item.word)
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

/** Below one of the tones that are offered for a single syllable. */
export function ToneButton({ model, item, onChange }: ItemButtonsProps) {
  const text = useTexts()
  const choose = () => {
    mervikTracker.report('pinyin_single_clk_tone_notation')
    onChange()
    // The word of an offered field is the marked syllable itself, such as "hǎo".
    model.ctrlElement.chooseTone(item.word)
  }
  return (
    <CardButton aria-pressed={item.word === model.data.get('tonePinyin')} onClick={choose}>
      {text('zhuyin')}
    </CardButton>
  )
}

/** Below one of several words. */
export function WordToneChoice({ model, item, index, onChange }: ItemButtonsProps) {
  const text = useTexts()
  const { data, ctrlElement } = model
  // The list holds the recordings of all words together. For "lü si" it has six, of which the word
  // "si" keeps "sī", "sǐ" and "sì".
  const tones = data.get('pronounceList').flatMap(({ toneName }) => (isToneOf(item.word, toneName) ? toneName : []))
  const choose = (toneName: string) => {
    mervikTracker.report('pinyin_multi_choose_tone')
    onChange()
    // The index says which word is meant, as the same syllable may occur twice in a text.
    ctrlElement.chooseToneOfWord(index, toneName)
  }
  const menu = {
    items: tones.map((tone) => ({ key: tone, label: tone })),
    selectable: true,
    selectedKeys: [item.word],
    // The tone name serves as the key of its entry, so the key that comes back is the tone to set.
    // A word without a mark has no entry selected.
    onClick: ({ key }: { key: string }) => choose(key),
  }
  // The dropdown needs an element to hold on to, and `CardButton` passes no ref on, hence the span
  // around it. With fewer than two tones there is nothing to choose.
  return (
    <Dropdown menu={menu} trigger={['click']} disabled={tones.length < 2} rootClassName="orvu__pinyin-tones">
      <span>
        <CardButton disabled={tones.length < 2}>
          {text('tone')}
          <ExpandIcon />
        </CardButton>
      </span>
    </Dropdown>
  )
}

/**
 * Compared without marks, so a word that already has a tone still finds the others: "sī" and "sǐ"
 * are both "si".
 */
const isToneOf = (word: string, toneName: string) => stripToneMarks(toneName) === stripToneMarks(word)
