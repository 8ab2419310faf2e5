import { useEffect, useRef, useState, type CSSProperties } from 'react'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { II18ner } from '../../../kernel/ids/II18ner'
import { mervikTracker } from '../../../kernel/monitor/mervikTracker'
import { SoundButton } from '../../hanzi-card/view/SoundButton'
import { useReadAloud } from '../../hanzi-card/view/useReadAloud'
import { KeyboardRenderer, type KeyboardHandle } from '../../keyboard/KeyboardRenderer'
import { showKeyboardBeside } from '../../keyboard/showKeyboardBeside'
import { layOutCard } from '../cardLayout'
import type { PinyinCardModel } from '../PinyinCardModel'
import { stripToneMarks } from '../pinyinText'
import { useTyping } from '../typing/useTyping'
import { SingleWordButtons, ToneButton, WordToneChoice } from './ItemButtons'
import './pinyinCard.css'
import { PinyinField } from './PinyinField'
import { StrokeDrawing } from './StrokeDrawing'

export function PinyinCardRenderer({ model }: { model: PinyinCardModel }) {
  const { data, ctrlElement } = model
  const texts = useService(II18ner)
  const card = useRef<HTMLDivElement>(null)
  const { cursor, begin, press, end } = useTyping(model, card)
  const isTyping = cursor !== undefined
  const { playing, play, stop } = useReadAloud()
  const [isDrawing, setDrawing] = useState(false)

  const { tonePinyin, pronounceList, opacity = 1 } = data.getSome(['tonePinyin', 'pronounceList', 'opacity'])
  const items = layOutCard(data.getSome(['tonePinyin', 'isTonePinyinsVisible', 'pronounceList']))
  const words = tonePinyin.split(' ')
  const isGroup = words.length > 1

  /** A syllable without a mark sounds as in the first tone. */
  const recordingOf = (word: string) =>
    pronounceList.find(({ toneName }) => toneName === word || stripToneMarks(toneName) === word)?.source.url
  const playAll = () => {
    mervikTracker.report('pinyin_play_multi_pronunciation')
    if (playing !== 'all') play('all', recordings)
  }
  const recordings = words.flatMap((word) => recordingOf(word) ?? [])
  const onChange = () => {
    stop()
    setDrawing(false)
  }

  return (
    <div
      ref={card}
      className="orvu__pinyin-card"
      style={{ '--scale': ctrlElement.getScaleRatio(), '--opacity': opacity } as CSSProperties}
    >
      {items.map((item, index) => {
        const isWord = index < words.length
        const recording = recordingOf(item.word)
        const buttons = { model, item, index, onChange }
        const hasCaret = isTyping && isWord && cursor >= item.start && cursor <= item.start + item.word.length
        return (
          <section key={index} style={{ width: item.width }}>
            <PinyinField
              item={item}
              data={data}
              caret={hasCaret ? cursor - item.start : undefined}
              isTyping={isTyping}
              isPlaying={playing === index}
              onPlay={recording && !isTyping ? () => play(index, [recording]) : undefined}
              onPlaceCaret={isWord ? begin : undefined}
            >
              {isDrawing && index === 0 && <StrokeDrawing letter={item.letters[0]} onEnd={() => setDrawing(false)} />}
            </PinyinField>
            {!tonePinyin && (
              <p>{texts.formatMessage(`pinyin:${isTyping ? 'support_space_and_case' : 'double_click_to_enter'}`)}</p>
            )}
            <footer>
              {!isWord && <ToneButton {...buttons} />}
              {isWord && isGroup && item.word && <WordToneChoice {...buttons} />}
              {isWord && !isGroup && <SingleWordButtons {...buttons} onDraw={() => setDrawing(true)} />}
            </footer>
          </section>
        )
      })}
      {isGroup && recordings.length > 0 && (
        <SoundButton className="play-all" label="全部播放" isPlaying={playing === 'all'} onClick={playAll} />
      )}
      {isTyping && <LessonKeyboard model={model} onPress={press} onClose={end} />}
    </div>
  )
}

interface LessonKeyboardProps {
  model: PinyinCardModel
  onPress(key: string): void
  onClose(): void
}

/** In lessons the teacher stands at the board. */
function LessonKeyboard({ model: { data }, onPress, onClose }: LessonKeyboardProps) {
  const isPlaying = !useService(IConfigService).isEditMode()
  const keyboard = useRef<KeyboardHandle>(null)
  useEffect(() => {
    const place = data.getSome(['x', 'y', 'width', 'height'])
    if (isPlaying)
      showKeyboardBeside(place, keyboard.current!, { capital: { enable: false }, punctuation: { enable: false } })
  }, [data, isPlaying])
  useEffect(() => {
    keyboard.current!.setClickCB(({ key }) => onPress(key))
    keyboard.current!.setCloseCB(onClose)
  })
  return <KeyboardRenderer ref={keyboard} />
}
