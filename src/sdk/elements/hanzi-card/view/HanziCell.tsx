import { type CellInputProps, HanziCellInput } from '../editing/HanziCellInput'
import type { HanziInfo } from '../records/HanziInfo'
import { HanziStrokeAnimation } from '../strokes/HanziStrokeAnimation'
import type { AnimatedHanzi } from '../strokes/StrokePainter'
import { useStrokeRun } from '../strokes/useStrokeRun'
import { HanziCellFooter } from './HanziCellFooter'
import { HanziCellHead } from './HanziCellHead'
import { HanziGlyphSvg, useGlyphFit } from './HanziGlyphSvg'
import { HanziPrompt } from './HanziPrompt'

interface HanziCellProps {
  cell: HanziInfo
  /** In any of the card's cells. */
  isWriting: boolean
  /** In this cell. */
  input?: CellInputProps
  isPlaying: boolean
  onPlay(reading?: string): void
  onChoose(reading: string): void
}

const canAnimate = (cell: HanziInfo): cell is AnimatedHanzi =>
  Boolean(cell.order?.length && cell.strokeInfo?.strokesPath.length && cell.pathInfo?.path)

export function HanziCell({ cell, isWriting, input, isPlaying, onPlay, onChoose }: HanziCellProps) {
  const fit = useGlyphFit(cell.pathInfo)
  const { run, onEnd, ...strokes } = useStrokeRun(cell.strokeInfo?.strokesPath.length ?? 0, Boolean(input))
  const isAnimated = canAnimate(cell)
  return (
    <section>
      <HanziCellHead cell={cell} isPlaying={isPlaying} onPlay={onPlay} onChoose={onChoose} />
      <div className={isWriting ? 'character writing' : 'character'}>
        {input?.caret.isSelected && <mark />}
        <HanziGlyphSvg glyph={cell.pathInfo} fit={fit} />
        {run && isAnimated && fit && <HanziStrokeAnimation hanzi={cell} fit={fit} run={run} onEnd={onEnd} />}
        {!cell.hanzi && !isWriting && <HanziPrompt lines={['double_click', 'hanzi_or_word']} />}
        {!cell.hanzi && input && <HanziPrompt lines={['press_space', 'add_empty_hanzi']} />}
        {input && <HanziCellInput {...input} />}
      </div>
      <HanziCellFooter cell={cell} strokes={isAnimated ? strokes : undefined} />
    </section>
  )
}
