import { useEffect, useRef, useState } from 'react'
import { usePressShield } from '../../../ui/usePressShield'
import { toTyped } from '../../pinyin/pinyinText'
import { CollapseIcon, ExpandIcon } from '../../elementIcons'
import { hanziEventBus } from '../hanziEventBus'
import { recordingOf } from '../lookup/readings'
import type { HanziInfo } from '../records/HanziInfo'
import { SoundButton } from '../../pinyin/SoundButton'

interface CellHeadProps {
  cell: HanziInfo
  isPlaying: boolean
  onPlay(reading?: string): void
  onChoose(reading: string): void
}

/** The reading of the character, which can be heard and exchanged for another one. */
export function HanziCellHead({ cell, isPlaying, onPlay, onChoose }: CellHeadProps) {
  const { hanzi, pinyin = '', pinyinList } = cell
  return (
    <header>
      {pinyinList.length > 1 ? (
        <ReadingChoice cell={cell} onPlay={onPlay} onChoose={onChoose} />
      ) : (
        <span className="reading">{toTyped(pinyin)}</span>
      )}
      <SoundButton
        isDim={!recordingOf(cell)}
        isPlaying={isPlaying}
        onClick={hanzi ? () => onPlay(pinyin) : undefined}
      />
    </header>
  )
}

/** The list stays for a moment, so that the choice is seen. */
const CLOSE_AFTER_MS = 300

function ReadingChoice({ cell: { pinyin = '', pinyinList }, onPlay, onChoose }: Omit<CellHeadProps, 'isPlaying'>) {
  const [isOpen, setOpen] = useState(false)
  const box = useRef<HTMLDivElement>(null)
  usePressShield(box)
  useEffect(() => {
    if (!isOpen) return undefined
    const close = () => setOpen(false)
    const onPress = ({ target }: PointerEvent) => {
      if (!box.current!.contains(target as Node)) close()
    }
    document.addEventListener('pointerdown', onPress, true)
    const others = hanziEventBus.onShowPinyinList(close)
    return () => {
      document.removeEventListener('pointerdown', onPress, true)
      others.dispose()
    }
  }, [isOpen])

  const toggle = () => {
    if (!isOpen) hanziEventBus.showPinyinListEvent.fire()
    setOpen(!isOpen)
  }
  const choose = (reading: string) => {
    setTimeout(() => setOpen(false), CLOSE_AFTER_MS)
    if (reading === pinyin) return
    onChoose(reading)
    onPlay(reading)
  }
  const Arrow = isOpen ? CollapseIcon : ExpandIcon
  return (
    <div ref={box} className="reading">
      <button type="button" data-orvu-cursor="pointer" aria-expanded={isOpen} onClick={toggle}>
        {toTyped(pinyin)}
        <Arrow />
      </button>
      {isOpen && (
        <ul className={pinyinList.length > 4 ? 'many' : ''} role="listbox">
          {pinyinList.map((reading) => (
            <li key={reading} role="option" aria-selected={reading === pinyin} onClick={() => choose(reading)}>
              {toTyped(reading)}
            </li>
          ))}
        </ul>
      )}
    </div>
  )
}
