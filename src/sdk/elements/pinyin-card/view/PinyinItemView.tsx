/*
 * Draws one item of the card on writing lines, with the caret, the speaker sign and whatever the
 * caller lays over the word. The cursor is a place in the text of the whole card, and each item
 * works out from its own start whether the caret falls into it. An item without a start isn't part
 * of that text: it can be played, but takes no caret and no brushes. While somebody types, a click
 * moves the cursor instead of playing.
 */
import { minBy, range } from 'lodash-es'
import { useRef, type MouseEvent, type ReactNode } from 'react'
import { convertToRgba } from '../../../kernel/utils/colors'
import { usePressShield } from '../../../ui/usePressShield'
import { brushColor } from '../../brushColor'
import { SpeakerIcon } from '../../elementIcons'
import { caretPlaces, type CardItem, type PlacedLetter } from '../cardLayout'
import { LINE_SPACE, PEN_WIDTH } from '../letters'
import type { PinyinCardData } from '../PinyinCardModel'
import { useSingleClick } from './useSingleClick'

const HEIGHT = 102
/** From the top to the line on which letters stand. */
const BASELINE = 70

interface PinyinItemViewProps {
  item: CardItem
  data: PinyinCardData
  /** Place of the caret in the text of the card, while somebody types. */
  cursor?: number
  isPlaying: boolean
  onPlay?(): void
  /**
   * Gets a place in the text of the card, not in the word.
   */
  onPlaceCursor(cursor: number): void
  /** Drawn over the word. */
  children?: ReactNode
}

/** A word on writing lines. */
export function PinyinItemView(props: PinyinItemViewProps) {
  const { item, data, cursor, isPlaying, onPlay, onPlaceCursor, children } = props
  const { lineColor, background, opacity, brushes } = data.getSome(['lineColor', 'background', 'opacity', 'brushes'])
  // Of a card that can be seen through entirely, the field stays.
  const fieldColor = brushColor(background) ?? 'rgb(255, 255, 255)'
  const { width, wordWidth, letters, start } = item
  const isTyping = cursor !== undefined
  const field = useRef<HTMLDivElement>(null)
  usePressShield(field, isTyping)
  // Without an action the listeners start no timer, so a click that places the cursor makes no
  // sound.
  const clicks = useSingleClick(isTyping ? undefined : onPlay)
  const left = (width - wordWidth) / 2
  const places = caretPlaces(item)
  // For cursor 5, a word that starts at 3 gets 2. Other words get a negative number or one past
  // their last place, and like -1 these aren't indexes of places, so the caret is drawn in none of
  // them.
  const caretAfter = isTyping && start !== undefined ? cursor - start : -1
  // Brushes are listed by place in the text; after the slice, index 0 is the word's first letter.
  // Where a brush is lacking, the letter is black.
  const wordBrushes = start === undefined ? [] : brushes?.slice(start)
  const colorAt = (index: number) => brushColor(wordBrushes?.[index]?.colorBrush) ?? '#000'

  const placeCursor = ({ clientX }: MouseEvent) => {
    // Without a start, the sum below would be NaN.
    if (start === undefined) return
    const box = field.current!.getBoundingClientRect()
    // Dividing by the box's width on screen undoes the scale of the card; subtracting left then
    // counts from the edge of the word. A click in the middle of an item 100 wide, with left at
    // 20, gives 30 at any scale.
    const x = ((clientX - box.left) / box.width) * width - left
    onPlaceCursor(start + minBy(range(places.length), (index) => Math.abs(places[index] - x))!)
  }
  return (
    <div
      ref={field}
      className="orvu__pinyin-field"
      style={{ background: opacity ? convertToRgba(fieldColor, opacity) : fieldColor }}
      onClick={isTyping ? placeCursor : undefined}
      onDoubleClick={placeCursor}
    >
      <svg width={width} height={HEIGHT} viewBox={`0 ${-BASELINE} ${width} ${HEIGHT}`}>
        <PinyinWritingLines width={width} color={brushColor(lineColor) ?? '#3FC87D'} />
        <g transform={`translate(${left})`} strokeWidth={PEN_WIDTH}>
          <g
            className={['word', onPlay && !isTyping && 'playable', isPlaying && 'playing'].filter(Boolean).join(' ')}
            data-orvu-cursor={onPlay && 'pointer'}
            {...clicks}
          >
            <rect y={-2 * LINE_SPACE} width={wordWidth} height={3 * LINE_SPACE} />
            <PinyinGlyphRow letters={letters} colorAt={colorAt} />
          </g>
          {isPlaying && <SpeakerIcon x={wordWidth / 2 - 7} y={-BASELINE} width={14} height={14} />}
          {children}
          {caretAfter in places && (
            <path className="caret" d={`M${places[caretAfter]}-58v70`} stroke={colorAt(caretAfter - 1)} />
          )}
        </g>
      </svg>
    </div>
  )
}

function PinyinWritingLines({ width, color }: { width: number; color: string }) {
  return (
    <g stroke={color}>
      {[-2, -1, 0, 1].map((line) => (
        <line key={line} x2={width} y1={line * LINE_SPACE} y2={line * LINE_SPACE} />
      ))}
    </g>
  )
}

interface PinyinGlyphRowProps {
  letters: PlacedLetter[]
  colorAt(index: number): string
}

function PinyinGlyphRow({ letters, colorAt }: PinyinGlyphRowProps) {
  // A letter with x 30 and left 4 is moved by 26, so that what its strokes draw at 4 lands at 30.
  // Strokes are keyed by their path data, which therefore has to differ within a letter.
  return letters.map(({ x, left, strokes }, index) => (
    <g key={index} transform={`translate(${x - left})`} stroke={colorAt(index)}>
      {strokes.map((stroke) => (
        <path key={stroke} d={stroke} />
      ))}
    </g>
  ))
}
