import { useEffect, useRef } from 'react'
import { useService } from '../../../kernel/di/useService'
import { II18ner } from '../../../kernel/ids/II18ner'
import { useIsCopy } from '../../../core/element-view/useIsCopy'
import { useHanziWriting } from '../editing/useHanziWriting'
import type { HanziCardModel } from '../HanziCardModel'
import { recordingOf } from '../lookup/readings'
import { HanziCardFrame } from './HanziCardFrame'
import { HanziCardPureRenderer } from './HanziCardPureRenderer'
import { HanziCell } from './HanziCell'
import { SoundButton } from '../../pinyin/SoundButton'
import { useHanziToast } from './useHanziToast'
import { useReadAloud } from '../../pinyin/useReadAloud'

export function HanziCardRenderer({ model }: { model: HanziCardModel }) {
  return useIsCopy() ? <HanziCardPureRenderer model={model} /> : <LiveHanziCard model={model} />
}

function LiveHanziCard({ model }: { model: HanziCardModel }) {
  const { data, ctrlElement } = model
  const texts = useService(II18ner)
  const card = useRef<HTMLDivElement>(null)
  const { toast, showToast } = useHanziToast(model)
  const { playing, play, stop } = useReadAloud()
  const input = useHanziWriting({ model, card, showToast, onRewrite: stop })
  const cells = data.get('hanziList')
  useEffect(() => void ctrlElement.initHanziList(), [ctrlElement, cells])

  const playCell = (index: number, reading?: string) => {
    const recording = recordingOf(cells[index], reading)
    if (!reading) showToast('audio_miss')
    else if (recording) play(index, [recording])
  }
  const characters = cells.filter(({ hanzi }) => hanzi)
  const recordings = characters.flatMap((cell) => recordingOf(cell) ?? [])
  const playAll = () => {
    if (recordings.length < characters.length) showToast('audio_miss')
    if (recordings.length > 0 && playing !== 'all') play('all', recordings)
  }
  return (
    <HanziCardFrame ref={card} model={model}>
      {cells.map((cell, index) => (
        <HanziCell
          key={`${cell.hanzi}${index}`}
          cell={cell}
          isWriting={Boolean(input)}
          input={input?.caret.cursor[0] === index ? input : undefined}
          isPlaying={playing === index}
          onPlay={(reading) => playCell(index, reading)}
          onChoose={(reading) => ctrlElement.updatePinyin(index, reading)}
        />
      ))}
      {characters.length > 1 && (
        <SoundButton
          className="play-all"
          label="全部播放"
          isDim={recordings.length === 0}
          isPlaying={playing === 'all'}
          onClick={playAll}
        />
      )}
      {toast && (
        <p role="status" className={toast.isOverCard ? 'toast over' : 'toast'}>
          {texts.formatMessage(`hanzi:${toast.key}`)}
        </p>
      )}
    </HanziCardFrame>
  )
}
