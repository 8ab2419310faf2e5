/*
 * Draws one word as SVG on four writing lines and tells the caller where a click wants the caret.
 * Vertically, zero is the line on which letters stand; horizontally, the inner group starts at the
 * word's left edge, so letters, caret and children share coordinates. The caret comes in as a
 * place within the word, but goes out as a place in the whole text.
 */
import { minBy, range } from 'lodash-es'
import { useRef, type MouseEvent, type ReactNode } from 'react'
import { usePressShield } from '../../../kernel/components/usePressShield'
import { convertToRgba } from '../../../kernel/utils/colors'
import { brushColor } from '../../brushColor'
import { caretPlaces, type CardItem } from '../cardLayout'
import { LINE_SPACE, PEN_WIDTH } from '../letters'
import type { PinyinCardData } from '../PinyinCardModel'
import { useSingleClick } from './useSingleClick'

/**
 * With the baseline at 70, 32 units remain below it.
 */
const HEIGHT = 102
/** From the top to the line on which letters stand. */
const BASELINE = 70
/**
 * Negative values lie above the baseline. The caret reaches from here down to 12, which makes it
 * 70 units long.
 */
const CARET_TOP = -58

interface PinyinFieldProps {
  item: CardItem
  data: PinyinCardData
  /** How many letters of the word are before it. */
  caret?: number
  /**
   * While true, a single click places the caret; otherwise it takes a double click.
   */
  isTyping: boolean
  isPlaying: boolean
  onPlay?(): void
  /** Wants the caret at this place of the text. */
  onPlaceCaret?(cursor: number): void
  /** In the coordinates of the word. */
  children?: ReactNode
}

/** A word on writing lines. */
export function PinyinField({
  item,
  data,
  caret,
  isTyping,
  isPlaying,
  onPlay,
  onPlaceCaret,
  children,
}: PinyinFieldProps) {
  const { lineColor, background, opacity, brushes } = data.getSome(['lineColor', 'background', 'opacity', 'brushes'])
  const field = useRef<HTMLDivElement>(null)
  usePressShield(field, isTyping)
  const clicks = useSingleClick(onPlay)
  const places = caretPlaces(item)
  // Centres the word: an item 120 wide with a word of 80 leaves 20 on each side.
  const left = (item.width - item.wordWidth) / 2

  const placeCaret = ({ clientX }: MouseEvent) => {
    const box = field.current!.getBoundingClientRect()
    // The box is measured on screen, where the card may be scaled, so the click is converted
    // first. With a box of 200 for an item 100 wide and left at 20, a click 80 from the edge gives
    // 40 - 20 = 20.
    const x = ((clientX - box.left) / box.width) * item.width - left
    // Between two places equally near, the one with the lower index wins.
    const nearest = minBy(range(places.length), (index) => Math.abs(places[index] - x))!
    onPlaceCaret?.(item.start + nearest)
  }
  return (
    <div
      ref={field}
      className="orvu__pinyin-field"
      style={{ background: convertToRgba(brushColor(background) ?? 'rgb(255, 255, 255)', opacity ?? 1) }}
      onClick={(event) => isTyping && placeCaret(event)}
      onDoubleClick={placeCaret}
    >
      <svg width={item.width} height={HEIGHT} viewBox={`0 ${-BASELINE} ${item.width} ${HEIGHT}`}>
        <g stroke={brushColor(lineColor) ?? '#3FC87D'}>
          {[-2, -1, 0, 1].map((line) => (
            <line key={line} x2={item.width} y1={line * LINE_SPACE} y2={line * LINE_SPACE} />
          ))}
        </g>
        <g transform={`translate(${left})`}>
          <g
            className={['word', onPlay && 'playable', isPlaying && 'playing'].filter(Boolean).join(' ')}
            strokeWidth={PEN_WIDTH}
            data-orvu-cursor={onPlay && 'pointer'}
            {...clicks}
          >
            <rect x={0} y={-2 * LINE_SPACE} width={item.wordWidth} height={3 * LINE_SPACE} />
            {item.letters.map((letter, index) => (
              <g
                key={index}
                transform={`translate(${letter.x - letter.left})`}
                stroke={brushColor(brushes?.[item.start + index]?.colorBrush) ?? '#000'}
              >
                {letter.strokes.map((stroke) => (
                  <path key={stroke} d={stroke} />
                ))}
              </g>
            ))}
          </g>
          {children}
          {caret !== undefined && (
            <line className="caret" x1={places[caret]} x2={places[caret]} y1={CARET_TOP} y2={12} />
          )}
        </g>
      </svg>
    </div>
  )
}
