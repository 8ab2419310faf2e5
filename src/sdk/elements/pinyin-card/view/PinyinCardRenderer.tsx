/*
 * Draws the card: the text is laid out into items, and each becomes a section with a word on
 * writing lines and a footer that fits the item. What is being typed, read aloud or animated is
 * held here, while items and footers get values and callbacks. An item's index also names it to
 * the reader, beside "all" for the whole card. Footers call onChange before they change the text,
 * so that sound and animation of the old text end first.
 */
import { useRef, useState, type CSSProperties } from 'react'
import { useService } from '../../../kernel/di/useService'
import { II18ner } from '../../../kernel/ids/II18ner'
import { mervikTracker } from '../../../kernel/monitor/mervikTracker'
import { useIsCopy } from '../../../core/element-view/useIsCopy'
import { SoundButton } from '../../pinyin/SoundButton'
import { useReadAloud } from '../../pinyin/useReadAloud'
import { layOutCard } from '../cardLayout'
import type { PinyinCardModel } from '../PinyinCardModel'
import { PinyinSoftKeyboard } from '../typing/PinyinSoftKeyboard'
import { useTyping } from '../typing/useTyping'
import './pinyinCard.css'
import { PinyinItemView } from './PinyinItemView'
import { OfferedToneFooter, PinyinToneList, SingleWordFooter } from './PinyinItemFooter'
import { PinyinStrokeAnimation } from './PinyinStrokeAnimation'

export function PinyinCardRenderer({ model }: { model: PinyinCardModel }) {
  const { data, ctrlElement } = model
  const isCopy = useIsCopy()
  const card = useRef<HTMLDivElement>(null)
  const typing = useTyping(model, card)
  const { playing, play, stop } = useReadAloud()
  // The animation belongs to the first item only and assumes a letter there; SingleWordFooter
  // offers it just for a single unmarked letter.
  const [isShowStroke, setShowStroke] = useState(false)

  const { tonePinyin, opacity = 1 } = data.getSome(['tonePinyin', 'opacity'])
  // Splitting an empty text gives one empty word, so the length is at least 1.
  const words = tonePinyin.split(' ')
  // Words without a recording drop out. The button below needs at least one left: with an empty
  // list, play would set "all" and no recording's end would clear it.
  const recordings = words.map((word) => ctrlElement.getSourceFromPronounceList(word)).filter(Boolean)

  const playAll = () => {
    mervikTracker.report('pinyin_play_multi_pronunciation')
    // A press while the whole card is read doesn't start it again, but it is still reported.
    if (playing !== 'all') play('all', recordings)
  }
  const onChange = () => {
    // Dropped recordings call their end callbacks too, and that resets the playing part.
    stop()
    setShowStroke(false)
  }
  return (
    <div
      ref={card}
      className="orvu__pinyin-card"
      style={{ '--scale': ctrlElement.getScaleRatio(), '--opacity': opacity } as CSSProperties}
    >
      {layOutCard(data.getSome(['tonePinyin', 'isTonePinyinsVisible', 'pronounceList'])).map((item, index) => {
        // Without a recording onPlay stays undefined, and the word isn't shown as playable.
        const recording = ctrlElement.getSourceFromPronounceList(item.word)
        const footer = { model, item, onChange }
        return (
          <section key={index}>
            <PinyinItemView
              item={item}
              data={data}
              cursor={typing.cursor}
              isPlaying={playing === index}
              onPlay={recording ? () => play(index, [recording]) : undefined}
              onPlaceCursor={typing.begin}
            >
              {isShowStroke && index === 0 && (
                <PinyinStrokeAnimation letter={item.letters[0]} onEnd={() => setShowStroke(false)} />
              )}
            </PinyinItemView>
            {!tonePinyin && <PinyinInputHint isEdit={typing.cursor !== undefined} />}
            <footer>
              {item.start === undefined && <OfferedToneFooter {...footer} />}
              {item.start === 0 && words.length === 1 && (
                <SingleWordFooter {...footer} onDraw={() => setShowStroke(true)} />
              )}
              {item.word && words.length > 1 && <PinyinToneList {...footer} index={index} />}
            </footer>
          </section>
        )
      })}
      {words.length > 1 && recordings.length > 0 && !isCopy && (
        <SoundButton className="play-all" label="全部播放" isPlaying={playing === 'all'} onClick={playAll} />
      )}
      {typing.cursor !== undefined && (
        <PinyinSoftKeyboard data={data} onPress={typing.handleInputUpdate} onClose={typing.end} />
      )}
    </div>
  )
}

/** In place of the text. */
function PinyinInputHint({ isEdit }: { isEdit: boolean }) {
  const texts = useService(II18ner)
  return <p>{texts.formatMessage(`pinyin:${isEdit ? 'support_space_and_case' : 'double_click_to_enter'}`)}</p>
}
